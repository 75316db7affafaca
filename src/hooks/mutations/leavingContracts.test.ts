import { refusalCode } from '@/api/errorRecord';
import { usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import type { PayUnpaidContractReply } from '@/models/records/contract';
import { doneButUnanswered, fakeService, noAnswer, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { useConvertContract } from './convertContract';
import { useRefundUserContracts, useTerminationUserContract } from './leavingContracts';
import { usePayOldPlanBills } from './oldPlanBills';
import { findRefundLeft } from './refundLeft';

// The pauses between the tries pass at once.
beforeEach(() => {
  jest.spyOn(globalThis, 'setTimeout').mockImplementation((run) => {
    queueMicrotask(run as () => void);
    return 0 as never;
  });
});
afterEach(() => jest.restoreAllMocks());

const END = 'POST user-contracts/terminate/';
const TICKET = 'POST tickets.json';
const NOTICE = 'POST user-contracts/notify-refund';
const PAUSE = 'DELETE user-meta/delete-self-by-key';
const BILLS = 'POST user-contracts/pay-unpaid-bill-by-user';
const BUY = 'POST contracts/purchase-with-creditcard/112';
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

describe('money back', () => {
  const refund = {
    userContractIds: [1, 2],
    hasPause: true,
    ticket: { subject: '方案七日退款申請', description: '' },
    notice: { id: 1, contractTitle: '' },
  };
  const standing = [owned(1, true), owned(2, true)];
  const over = [owned(1, false), owned(2, false)];
  const count = (writes: string[], call: string) => writes.filter((one) => one === call).length;

  test.each<[string, object, string | undefined, Record<string, number>]>([
    ['all of it', {}, 'SUCCESS', { [TICKET]: 1, [NOTICE]: 1, [PAUSE]: 1 }],
    [
      'one contract is refused, the other has ended',
      { [`${END}2`]: { error: 'X' } },
      'INCOMPLETE',
      { [TICKET]: 1, [NOTICE]: 1 },
    ],
    [
      'a refused ticket is sent again',
      { [TICKET]: refusal('X') },
      'INCOMPLETE',
      { [TICKET]: 3, [NOTICE]: 1, [PAUSE]: 1 },
    ],
    ['one without an answer is not: staff might pay twice', { [TICKET]: noAnswer() }, 'INCOMPLETE', { [TICKET]: 1 }],
    ['only the pause stands', { [PAUSE]: { error: 'X' } }, 'PAUSE_STANDS', { [PAUSE]: 3, [TICKET]: 1 }],
    [
      'both are refused: nothing has happened',
      { [`${END}1`]: { error: 'X' }, [`${END}2`]: { error: 'X' } },
      undefined,
      { [TICKET]: 0 },
    ],
  ])('%s', async (_, answers, outcome, sent) => {
    const service = fakeService({ [END]: ended, [SELF]: standing, [CATALOGUE]: [], ...answers });
    const { value, error } = await runMutation(useRefundUserContracts, refund);
    expect(value).toBe(outcome);
    expect(!!error).toBe(outcome === undefined);
    for (const [call, times] of Object.entries(sent)) expect(count(service.writes(), call)).toBe(times);
    expect(service.bodyOf(`${END}1`)).toEqual({ terminateUserRidePlan: true, ignoreLiquidatedDamages: true });
    expect((await findRefundLeft()) !== null).toBe(outcome === 'INCOMPLETE');
  });

  test.each([
    ['has ended: the money is asked for', over, 'SUCCESS', 1],
    ['stands: it is left alone', standing, null, 0],
  ])('the app was closed on an ending without an answer, and the plan %s', async (_, contracts, outcome, tickets) => {
    const service = fakeService({ [END]: noAnswer(), [SELF]: refusal('X', 500), [CATALOGUE]: [] });
    expect((await runMutation(useRefundUserContracts, refund)).value).toBe('UNKNOWN');
    expect((await runMutation(useRefundUserContracts, null)).value).toBe('UNKNOWN');
    service.answers[SELF] = contracts;
    expect((await runMutation(useRefundUserContracts, null)).value).toBe(outcome);
    expect(service.writes().filter((call) => call.startsWith(END))).toHaveLength(2);
    expect(count(service.writes(), TICKET)).toBe(tickets);
    expect(await findRefundLeft()).toBeNull();
  });

  test('a ticket that got no answer is not sent by a later visit either', async () => {
    const service = fakeService({ [END]: ended, [SELF]: over, [CATALOGUE]: [], [TICKET]: noAnswer() });
    await runMutation(useRefundUserContracts, refund);
    service.answers[TICKET] = {};
    expect((await runMutation(useRefundUserContracts, null)).value).toBe('INCOMPLETE');
    expect([TICKET, NOTICE].map((call) => count(service.writes(), call))).toEqual([1, 1]);
  });
});

test('an ending without an answer is looked up before it is sent again', async () => {
  const service = fakeService({ [END]: noAnswer(), [SELF]: new Error('BUSY'), [CATALOGUE]: [] });
  const first = await runMutation(useTerminationUserContract, { userContractId: 1 });
  expect(first.error).toBeDefined();
  service.answers[SELF] = [owned(1, false)];
  const second = await runMutation(useTerminationUserContract, { userContractId: 1, isRepeat: true });
  expect(second.error).toBeUndefined();
  expect(service.writes()).toEqual([`${END}1`]);
});

test('an ending without an answer, and the contract stands: a failure of the service, not a refusal', async () => {
  fakeService({ [END]: noAnswer(), [SELF]: [owned(1, true)], [CATALOGUE]: [] });
  const { error } = await runMutation(useTerminationUserContract, { userContractId: 1 });
  expect(error?.data).toMatchObject({ isContractKept: true });
  expect(refusalCode(error)).toBeNull();
});

const MONTH_AGO = '2024-01-01T00:00:00+08:00';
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

test.each<[string, PayUnpaidContractReply, unknown[], unknown[], boolean]>([
  ['all are paid', {}, owing(true), [], true],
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
  ['an open one that the reply does not name', {}, owing(), [], false],
  ['rides that were not charged', {}, owing(true), [extraRide], false],
  [
    'rides that were',
    { payUnpaidRentalLogResult: [{ payUnpaidContractRentalBill: { rentalLogCheckoutSuccess: [57] } }] },
    owing(true),
    [extraRide],
    true,
  ],
])('old bills: %s', async (_, reply, contracts, rides, isPaid) => {
  await signIn();
  fakeService({
    [BILLS]: reply,
    [SELF]: contracts,
    [CATALOGUE]: [],
    [RIDES]: rides,
  });
  const { value } = await runMutation(usePayOldPlanBills, undefined);
  expect(value?.success ?? false).toBe(isPaid);
});

describe('a conversion', () => {
  const conversion = { userContractId: 1, contractId: 112, ridePlanId: 12, userCouponId: 5, periodEnd: '2999-01-01' };
  const answers = () => ({
    [BILLS]: {},
    [SELF]: owing(true),
    [RIDES]: [],
    [CATALOGUE]: [],
    [END]: ended,
    [BUY]: { success: true },
  });
  const open = { payUnpaidActivateDataResult: [{ paymentSuccess: false, orderId: 'c-1_a-0' }] };

  test.each<[string, object, string[]]>([
    ['open bills that stay open stop it', { [BILLS]: open }, [BILLS, BILLS, `${END}1`, BUY]],
    ['an old plan that stays stops it', { [END]: { error: 'X' } }, [BILLS, `${END}1`, BILLS, `${END}1`, BUY]],
    [
      'after a refused card only the purchase is left',
      { [BUY]: { error: 'PAYMENT_FAILED' } },
      [BILLS, `${END}1`, BUY, BUY],
    ],
  ])('%s', async (_, fault, writes) => {
    await signIn();
    const service = fakeService({ ...answers(), ...fault });
    expect((await runMutation(useConvertContract, conversion)).error).toBeDefined();
    Object.assign(service.answers, answers());
    // By now the store may know of no old plan.
    const hasEnded = (await usePlanLeftToBuy.fetchAfresh()) !== null;
    const again = { ...conversion, userContractId: hasEnded ? null : 1 };
    expect((await runMutation(useConvertContract, again)).value).toEqual({ success: true });
    expect(service.writes()).toEqual(writes);
    expect(service.bodyOf(BUY)).toMatchObject({
      userCouponId: 5,
      startTimeMillis: new Date('2999-01-01T00:00:00+08:00').getTime(),
      retriveLatestRemainingMinutes: true,
    });
    // Converting is free of damages.
    expect(service.bodyOf(`${END}1`)).toEqual({ terminateUserRidePlan: true, ignoreLiquidatedDamages: true });
    expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
  });

  test('the open bills are paid without an answer', async () => {
    await signIn();
    const service = fakeService({ ...answers(), [SELF]: owing() });
    service.answers[BILLS] = doneButUnanswered(() => {
      service.answers[SELF] = owing(true);
    });
    expect((await runMutation(useConvertContract, conversion)).value).toEqual({ success: true });
    expect(service.writes()).toEqual([BILLS, `${END}1`, BUY]);
  });

  test('the old plan ends without an answer', async () => {
    await signIn();
    const service = fakeService(answers());
    service.answers[END] = doneButUnanswered(() => {
      service.answers[SELF] = [owned(1, false)];
    });
    expect((await runMutation(useConvertContract, conversion)).value).toEqual({ success: true });
    expect(service.writes()).toEqual([BILLS, `${END}1`, BUY]);
  });

  test.each([
    ['has ended: only the purchase is left', false, true],
    ['stands: there is nothing to buy', true, false],
  ])('the app was closed while the old plan was ending, and it %s', async (_, isActive, isLeft) => {
    await signIn();
    const service = fakeService({ ...answers(), [END]: noAnswer() });
    service.answers[END] = () => {
      service.answers[SELF] = refusal('X', 500);
      return noAnswer();
    };
    expect((await runMutation(useConvertContract, conversion)).error).toBeDefined();
    service.answers[SELF] = [owned(1, isActive)];
    const left = await usePlanLeftToBuy.fetchAfresh();
    expect(left !== null).toBe(isLeft);
    const { value } = await runMutation(useConvertContract, { ...conversion, userContractId: null });
    expect(value).toEqual(isLeft ? { success: true } : undefined);
    expect(service.writes()).toEqual([BILLS, `${END}1`, ...(isLeft ? [BUY] : [])]);
  });
});
