/*
 * Checks what a rider is told, and what is sent, when contracts are ended, refunded or paused and
 * old bills are paid while answers are lost, late or refusals. `run` moves the fake clock 25
 * seconds per call, so a delay of 26 or 55 seconds decides which call sees the change. Calls
 * within a test build on what earlier ones left, so their order matters.
 */
import { refusalCode } from '@/api/errorRecord';
import type { PayUnpaidContractReply } from '@/models/records/contract';
import { type Answers, fakeService, lostConnection, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import type { MutationHandle } from './defineMutation';
import { assertNothingEnds } from './endContract';
import {
  useCancelUserContractAutoRenew,
  useFinishRefund,
  usePauseUserContract,
  useRefundUserContracts,
  useTerminationUserContract,
} from './machineContractMutationHooks';
import { usePayOldPlanBills } from './oldPlanBills';
import { Unconfirmed } from './outcomeOf';
import { refundsLeft } from './refundLeft';

// Time stands still until a call runs.
jest.useFakeTimers();

const END = 'POST user-contracts/terminate/';
const TICKET = 'POST tickets.json';
const NOTICE = 'POST user-contracts/notify-refund';
const METAS = 'GET user-meta/get-self';
const SAVE_PAUSE = 'POST user-meta/save-self';
const END_PAUSE = 'DELETE user-meta/delete-self-by-key';
const BILLS = 'POST user-contracts/pay-unpaid-bill-by-user';
const SELF = 'GET user-contracts/self';
const RIDES = 'GET rental-logs/get-rental-logs-by-account';
const CATALOGUE = 'GET contracts';

const ended = { terminatedUserContract: { id: 1 } };
const owned = (id: number, isActive: boolean, details: object = {}) => ({
  id,
  contractId: 3,
  isActive,
  details: JSON.stringify(details),
  activateLogs: '[]',
});
const count = (writes: string[], call: string) => writes.filter((one) => one.startsWith(call)).length;

/** Runs a call to its end, which no rider waits longer for. */
async function run<Result, Variables>(useHook: () => MutationHandle<Result, Variables>, variables: NoInfer<Variables>) {
  // Not awaited yet: the call's own waits run on the fake clock, so awaiting here would hang. The
  // clock moves the full 25 seconds even if the call settles earlier, and the tests' timings count
  // on that.
  const outcome = runMutation(useHook, variables);
  await jest.advanceTimersByTimeAsync(25_000);
  return outcome;
}

/** Two contracts, and an ending whose connection breaks. `endsAfterMs`: then it is carried out; null: never. */
function service(endsAfterMs: number | null, answers: Answers = {}) {
  // The state behind the answers: the contract list reads it afresh at each request, and an ending
  // removes its id later, though its caller has already seen the connection break.
  const active = new Set([1, 2]);
  const end = (id: number) => () => {
    if (endsAfterMs !== null) setTimeout(() => active.delete(id), endsAfterMs);
    return lostConnection();
  };
  return fakeService({
    [SELF]: () => [1, 2].map((id) => owned(id, active.has(id))),
    [CATALOGUE]: [],
    [METAS]: [],
    [`${END}1`]: end(1),
    [`${END}2`]: end(2),
    ...answers,
  });
}

describe('an ending whose answer is lost', () => {
  const press = () => run(useTerminationUserContract, { userContractId: 1 });

  test.each([
    ['at once', 0],
    ['5 seconds later', 5000],
  ])('done %s: it has ended', async (_, ms) => {
    const { writes } = service(ms);
    expect((await press()).error).toBeUndefined();
    expect(count(writes(), END)).toBe(1);
  });

  // The contract ends at 26 seconds, one second after the first `run` is over. The second press
  // covers seconds 25 to 50, so it sees the end without sending another request.
  test('done later than anybody waits: open, and the next press only finds it', async () => {
    const { writes } = service(26_000);
    expect((await press()).error).toBeInstanceOf(Unconfirmed);
    // Nor is another plan sold beside it.
    await expect(assertNothingEnds()).rejects.toBeInstanceOf(Unconfirmed);
    expect((await press()).error).toBeUndefined();
    await assertNothingEnds();
    expect(count(writes(), END)).toBe(1);
  });

  // Two presses take 50 seconds, and 60 more carry the clock past the minute. Following then
  // reports the contract as kept but sends nothing, so the second request counted at the end is
  // the last press's.
  test('not done: for a minute a press only looks, then it ends the contract', async () => {
    const { writes, answers } = service(null);
    await press();
    expect((await press()).error).toBeInstanceOf(Unconfirmed);
    expect(count(writes(), END)).toBe(1);
    await jest.advanceTimersByTimeAsync(60_000);
    // A page that only follows tells that it stands, and that nobody has refused it.
    const { error } = await run(useTerminationUserContract, { userContractId: 1, isFollowed: true });
    expect(error?.data).toMatchObject({ isContractKept: true });
    expect(refusalCode(error)).toBeNull();
    answers[`${END}1`] = ended;
    expect((await press()).error).toBeUndefined();
    expect(count(writes(), END)).toBe(2);
  });

  test('ended on another phone: refused, and yet it has ended', async () => {
    service(null, { [SELF]: [owned(1, false)], [`${END}1`]: { error: 'ALREADY' } });
    expect((await press()).error).toBeUndefined();
  });
});

describe('money back', () => {
  // `id` has to match the first of `userContractIds`: the hook ends the contract of that number
  // first and takes only the rest from the list.
  const refund = {
    id: '1',
    userContractIds: [1, 2],
    ticket: { subject: '方案七日退款申請', description: '' },
    notice: { id: 1, contractTitle: '' },
  };
  const ask = () => run(useRefundUserContracts, refund);
  const atNextStart = () => run(useFinishRefund, undefined);

  // Each row: the answers that differ from full success, the outcome (undefined where the call
  // fails), the requests counted by prefix, and whether the refund stays noted for a later start.
  // It stays noted while an ending is unconfirmed or the ticket is undelivered after three tries;
  // a refused second contract or a standing pause alone doesn't keep it.
  test.each<[string, object, string | undefined, Record<string, number>, boolean]>([
    ['all of it', {}, 'SUCCESS', { [TICKET]: 1, [NOTICE]: 1, [END_PAUSE]: 1 }, false],
    [
      'the next contract is refused',
      { [`${END}2`]: { error: 'X' } },
      'INCOMPLETE',
      { [TICKET]: 1, [NOTICE]: 1 },
      false,
    ],
    [
      'the next contract may still be ending',
      { [`${END}2`]: lostConnection() },
      'UNKNOWN',
      { [TICKET]: 1, [NOTICE]: 1 },
      true,
    ],
    ['the ticket fails', { [TICKET]: refusal('X', 503) }, 'INCOMPLETE', { [TICKET]: 3, [NOTICE]: 1 }, true],
    ['it gets no answer', { [TICKET]: lostConnection() }, 'INCOMPLETE', { [TICKET]: 3, [NOTICE]: 1 }, true],
    ['only the pause stands', { [END_PAUSE]: { error: 'X' } }, 'PAUSE_STANDS', { [END_PAUSE]: 3, [TICKET]: 1 }, false],
    [
      'the running contract may still be ending: all else waits',
      { [`${END}1`]: lostConnection() },
      'UNKNOWN',
      { [`${END}2`]: 0, [TICKET]: 0 },
      true,
    ],
    [
      'the running contract is refused: nothing has happened',
      { [`${END}1`]: { error: 'X' } },
      undefined,
      { [`${END}2`]: 0, [TICKET]: 0 },
      false,
    ],
  ])('%s', async (_, answers, outcome, sent, isLeft) => {
    const pause = [{ metaKey: 'resume_contract', metaValue: '{"contractId":3}' }];
    const { writes, bodyOf } = service(null, { [`${END}1`]: ended, [`${END}2`]: ended, [METAS]: pause, ...answers });
    const { value, error } = await ask();
    expect(value).toBe(outcome);
    expect(!!error).toBe(outcome === undefined);
    for (const [call, times] of Object.entries(sent)) expect(count(writes(), call)).toBe(times);
    expect(bodyOf(`${END}1`)).toEqual({ terminateUserRidePlan: true, ignoreLiquidatedDamages: true });
    expect((await refundsLeft.find()).length > 0).toBe(isLeft);
  });

  // The first try ends both contracts, sends the ticket three times in vain and delivers the
  // notice. Only contract 1 and the ticket stay noted, so the next start adds just a fourth
  // ticket: 2 endings, 4 tickets, 1 notice.
  test('what staff have not been told is told at a later start, and the service is not told twice', async () => {
    const { writes, answers } = service(0, { [TICKET]: refusal('X', 503) });
    expect((await ask()).value).toBe('INCOMPLETE');
    answers[TICKET] = {};
    expect((await atNextStart()).value).toBe('SUCCESS');
    expect([END, TICKET, NOTICE].map((call) => count(writes(), call))).toEqual([2, 4, 1]);
    expect((await atNextStart()).value).toBeNull();
  });

  // After 25 seconds contract 1 may still be ending, so contract 2 and the ticket wait. The 5
  // extra seconds pass its end at 26, and the start then sends both.
  test('the plan ends later than anybody waits: the next start asks for the money', async () => {
    const { writes } = service(26_000, { [`${END}2`]: ended });
    expect((await ask()).value).toBe('UNKNOWN');
    expect(count(writes(), TICKET)).toBe(0);
    await jest.advanceTimersByTimeAsync(5000);
    expect((await atNextStart()).value).toBe('SUCCESS');
    expect([END, TICKET].map((call) => count(writes(), call))).toEqual([2, 1]);
  });

  // The first start, up to second 50, can't tell yet. The second, past the minute, finds that the
  // plan stands: it fails and drops the noted refund, so the last press begins afresh.
  test('the plan never ends: no start ends it, and the rider may ask again', async () => {
    const { writes, answers } = service(null);
    await ask();
    expect((await atNextStart()).value).toBe('UNKNOWN');
    await jest.advanceTimersByTimeAsync(60_000);
    expect((await atNextStart()).error).toBeDefined();
    expect(count(writes(), END)).toBe(1);
    Object.assign(answers, { [`${END}1`]: ended, [`${END}2`]: ended });
    expect((await ask()).value).toBe('SUCCESS');
  });
});

describe('whoever leaves keeps neither renewal nor pause', () => {
  const pause = { userContactId: 1, pauseContractId: 3, nextRenewUserContractTime: '2026/06/01' };

  /** A pause whose connection breaks and that is saved so much later. */
  const pausing = (savedAfterMs: number) => {
    // Holds at most one saved pause, as `splice` replaces the old row. Requests get a copy, so a
    // list already handed out doesn't change when a late save arrives.
    const rows: object[] = [];
    const save = (row: object) => rows.splice(0, 1, row);
    return service(null, {
      [METAS]: () => [...rows],
      [SAVE_PAUSE]: (row: object) => {
        setTimeout(save, savedAfterMs, row);
        return lostConnection();
      },
      [END_PAUSE]: () => {
        rows.length = 0;
        return {};
      },
    });
  };

  // The first pause is saved about 55 seconds after it was sent. By then the rider has left
  // (seconds 25 to 50) and paused again (from 50), so the row that turns up must not be deleted as
  // a leftover. The last 60 seconds give a belated deletion time to show.
  test('a pause that the rider sets after having left stays', async () => {
    const { writes, answers } = pausing(55_000);
    await run(usePauseUserContract, pause);
    await run(useCancelUserContractAutoRenew, 1);
    answers[SAVE_PAUSE] = {};
    await run(usePauseUserContract, pause);
    await jest.advanceTimersByTimeAsync(60_000);
    expect(count(writes(), END_PAUSE)).toBe(0);
  });
});

const MONTH_AGO = '2024-01-01T00:00:00+08:00';
/**
 * Instalment 0 of contract 1 is what the replies below call `c-1_a-0`. Its plan id 100 also stands
 * in the extra ride's bill, which ties that ride to this contract.
 */
const instalment = (idx: number, isPaid: boolean) => ({
  idx,
  isPaid,
  isActivated: true,
  date: MONTH_AGO,
  amount: 299,
  ridePlanDuration: [MONTH_AGO, '2024-02-01T00:00:00+08:00'],
  activatedUserRidePlanId: 100,
});
const owing = (isPaid = false) => [owned(1, true, { activateDatas: [instalment(0, isPaid)] })];
const extraRide = { id: 57, isPaid: false, bill: JSON.stringify({ userRidePlanId: 100, rentalCost: 30 }) };

// Each row: the reply, the contracts and rides that the service lists, and whether the payment
// counts as done. A refusal in the reply outweighs a list that says paid, and a success outweighs
// one that still says unpaid. Where the reply is silent the list decides: open ride 57 fails the
// payment unless the reply names it as charged.
test.each<[string, PayUnpaidContractReply, unknown[], unknown[], boolean]>([
  ['all are paid', { payUnpaidActivateDataResult: [] }, owing(true), [], true],
  ['the reply is empty, but they are paid', {}, owing(true), [], true],
  [
    'the reply names a refused one',
    { payUnpaidActivateDataResult: [{ paymentSuccess: false, orderId: 'c-1_a-0' }] },
    owing(true),
    [],
    false,
  ],
  [
    'a paid one is booked late',
    { payUnpaidActivateDataResult: [{ paymentSuccess: true, orderId: 'c-1_a-0' }] },
    owing(),
    [],
    true,
  ],
  ['an open one that the reply does not name', { payUnpaidActivateDataResult: [] }, owing(), [], false],
  ['rides that were not charged', { payUnpaidActivateDataResult: [] }, owing(true), [extraRide], false],
  [
    'rides that were',
    { payUnpaidRentalLogResult: [{ payUnpaidContractRentalBill: { rentalLogCheckoutSuccess: [57] } }] },
    owing(true),
    [extraRide],
    true,
  ],
])('old bills: %s', async (_, reply, contracts, rides, isPaid) => {
  await signIn();
  fakeService({ [BILLS]: reply, [SELF]: contracts, [CATALOGUE]: [], [RIDES]: rides });
  const { value, error } = await run(usePayOldPlanBills, undefined);
  expect(value?.success ?? false).toBe(isPaid);
  // The card is to blame.
  if (!isPaid) expect(refusalCode(error)).toBe('PAYMENT_FAILED');
});

// Unlike `{}` in the table above, this reply leaves the payment unconfirmed. The second run,
// seconds 25 to 50, therefore sends nothing; after 60 more seconds the third sends the bills
// again.
test('old bills: an empty reply is no answer, and while they may still be charged nothing is sent', async () => {
  await signIn();
  const { writes } = fakeService({ [BILLS]: '', [SELF]: owing(), [CATALOGUE]: [], [RIDES]: [] });
  expect((await run(usePayOldPlanBills, undefined)).error).toBeInstanceOf(Unconfirmed);
  await run(usePayOldPlanBills, undefined);
  expect(writes()).toEqual([BILLS]);
  await jest.advanceTimersByTimeAsync(60_000);
  await run(usePayOldPlanBills, undefined);
  expect(writes()).toEqual([BILLS, BILLS]);
});
