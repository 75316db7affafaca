/*
 * Runs the contract mutation hooks against a fake service keyed by method and path, and checks
 * their result or error, the exact order of their writes and what stays in storage. Several tests
 * let a request go unanswered and expect the hook to look up the outcome with a GET instead of
 * sending the write again. In the renewal tests the fake keeps state, so a write changes what
 * later reads answer and a repeated call can show which steps are still missing.
 */
import { UserContract } from '@/models/userContract';
import { storage } from '@/platform/storage';
import { fakeService, lostConnection, noAnswer } from '@/testing/fakeService';
import { runMutationToEnd as runMutation } from '@/testing/runMutation';
import type { MutationHandle } from './defineMutation';
import * as hooks from './machineContractMutationHooks';
import { Unconfirmed } from './outcomeOf';

// Delayed work below is due after 5 or 30 seconds, which must not pass in real time.
jest.useFakeTimers();

/**
 * Looks the hook up by name, so that one table can hold hooks whose variables and results differ
 * in type; the cast gives them a common handle.
 */
const hookCalled = <Result = unknown>(name: keyof typeof hooks) =>
  new Map<string, unknown>(Object.entries(hooks)).get(name) as () => MutationHandle<Result, unknown>;

const BUY = 'POST contracts/purchase-with-creditcard/';
const BUY_LINE = 'POST contracts/purchase-with-line-pay/';
const TOP_UP_LINE = 'POST user-contracts/top-up-with-line-pay/';
const purchase = { contractId: 3 };
const topUp = { userContractId: 12, topUpMinutesId: 1 };
const trade = { rec_trade_id: 'T1', payment_url: 'https://pay' };

// A payment reply fails when it names an error, says `success: false` or is empty. The third row
// matters most: it carries a complete trade and must fail all the same.
test.each<[keyof typeof hooks, unknown, string, unknown]>([
  ['usePurchaseContract', purchase, BUY, { error: 'CARD_NOT_FOUND' }],
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, { error: 'X' }],
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, { success: false, ...trade }],
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, {}],
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, ''],
  ['usePurchaseContractTopUpMinutesByLinePay', topUp, TOP_UP_LINE, ''],
  ['usePurchaseContractTopUpMinutesByLinePay', topUp, TOP_UP_LINE, { success: false }],
  ['useEstimatePurchaseContract', purchase, 'POST contracts/estimate-purchase/', { error: 'X' }],
])('%s fails with the whole reply: %j %s %j', async (name, variables, call, reply) => {
  fakeService({ [call]: reply });
  const { error } = await runMutation(hookCalled(name), variables);
  expect(error?.data).toEqual(reply);
  // The reply is checked before the trade is opened, so even a refused reply that has a trade id
  // leaves none behind.
  expect(await storage.getItem('LINE_PAY_TRADE_ID')).toBeNull();
});

// The purchase has its trade at the top level of the reply, the top-up has it under `paymentUrl`.
// A success without a trade is no failure: it answers no address and stores no id.
test.each<[keyof typeof hooks, unknown, string, unknown, unknown, string | null]>([
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, trade, 'https://pay', 'T1'],
  ['usePurchaseContractByLinePay', purchase, BUY_LINE, { success: true }, undefined, null],
  ['usePurchaseContractTopUpMinutesByLinePay', topUp, TOP_UP_LINE, { paymentUrl: trade }, 'https://pay', 'T1'],
  ['usePurchaseContractTopUpMinutesByLinePay', topUp, TOP_UP_LINE, { success: true, paymentUrl: {} }, undefined, null],
])('%s answers the page to pay on and keeps the trade', async (name, variables, call, reply, paymentUrl, tradeId) => {
  fakeService({ [call]: reply });
  const { value, error } = await runMutation(hookCalled<{ paymentUrl?: string }>(name), variables);
  expect(error).toBeUndefined();
  expect(value?.paymentUrl).toBe(paymentUrl);
  expect(await storage.getItem('LINE_PAY_TRADE_ID')).toBe(tradeId);
});

describe('reserving the next monthly contract', () => {
  const NEXT = 'POST user-contracts/specify-auto-renew-contract-id';
  const COUPON = 'POST user-contracts/set-user-coupon-id-for-auto-renew';
  const END_PAUSE = 'DELETE user-meta/delete-self-by-key';
  // The end of this period, 2024-02-01, is where the reserved contract is expected to start.
  const details = { activateDatas: [{ isActivated: true, ridePlanDuration: ['2024-01-01', '2024-02-01'] }] };
  const currentUserContract = new UserContract({ id: 4, details: JSON.stringify(details) } as never);
  const plans = [{ id: 70, contracts: [{ id: 9 }] }] as never;
  const upgrade = { currentUserContract, upcomingContract: { id: 9, itemId: 70 }, opt: { billCost: 99 } };
  const PAUSE = { metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1}' };

  /** The running contract as the service has it, which both writes change. Beside it stands a pause. */
  const renewal = (known: object = {}) => {
    // One record per test, shared by the two writes and the GET, so that a look after a write sees
    // its effect.
    const now: Record<string, unknown> = { ...known };
    const rows: object[] = [PAUSE];
    const reserve = ({ autoRenewContractId }: { autoRenewContractId: number }) =>
      Object.assign(now, { autoRenewContractId, autoRenewCanceled: false });
    // A body without a coupon id sets null, which is how a coupon is taken back here.
    const setCoupon = ({ userCouponIdForAutoRenew = null }: { userCouponIdForAutoRenew?: number | null }) =>
      Object.assign(now, { userCouponIdForAutoRenew });
    // The GET handlers are functions so that each read gives the state of that moment. The rows
    // are copied, or ending the pause would also empty a reply handed out earlier.
    const service = fakeService({
      'GET user-contracts/self': () => [{ id: 4, contractId: 3, isActive: true, details: JSON.stringify(now) }],
      'GET contracts': [],
      'GET user-meta/get-self': () => [...rows],
      [END_PAUSE]: () => {
        rows.length = 0;
        return {};
      },
      [NEXT]: (body: never) => void reserve(body),
      [COUPON]: (body: never) => void setCoupon(body),
    });
    return { now, service, reserve, setCoupon };
  };
  const reserveWith = (opt: object = {}, others: object = {}) =>
    runMutation(() => hooks.useUpgradeMonthlyContract({ plans }), {
      ...upgrade,
      opt: { ...upgrade.opt, ...opt },
      ...others,
    });
  const COUPON_5 = { userCouponId: 5 };

  test('answers what a purchase would', async () => {
    const { service } = renewal({ userCouponIdForAutoRenew: 5 });
    const { createdUserContract } = (await reserveWith()).value ?? {};
    // The order counts: first the next contract, then the end of the pause, then the coupon. No
    // coupon was asked for, yet the last write is needed because the contract still carries coupon
    // 5.
    expect(service.writes()).toEqual([NEXT, END_PAUSE, COUPON]);
    // Null would not take a coupon back.
    expect(service.bodyOf(COUPON)).toEqual({ userContractId: 4 });
    expect(createdUserContract?.contractId).toBe(9);
    // The answer is put together from the input: plan 70, the `billCost` of 99 and the end of the
    // running period.
    expect(JSON.parse(createdUserContract?.details ?? '')).toEqual({
      activateDatas: [{ ridePlanId: 70, amount: 99 }],
      startTime: '2024-02-01',
    });
  });

  // Coupon 5 in the second row is already set, but alongside a next contract other than 9, so it
  // is written again. In the last row both match and only the pause is left to end.
  test.each([
    ['none of it is there', {}, COUPON_5, [NEXT, END_PAUSE, COUPON]],
    ['another contract has the coupon', { userCouponIdForAutoRenew: 5 }, COUPON_5, [NEXT, END_PAUSE, COUPON]],
    ['neither has one', {}, {}, [NEXT, END_PAUSE]],
    ['all is there', { autoRenewContractId: 9, userCouponIdForAutoRenew: 5 }, COUPON_5, [END_PAUSE]],
  ])('sends only what is missing: %s', async (_, known, opt, writes) => {
    const { service } = renewal(known);
    expect((await reserveWith(opt)).error).toBeUndefined();
    expect(service.writes()).toEqual(writes);
  });

  test.each([
    ['refused', { error: 'REFUSED' }],
    ['not answered', noAnswer()],
  ])('a change that is %s spends no coupon and ends no pause', async (_, answer) => {
    const { service } = renewal();
    // Replaces the handler that would change the record, so a later look finds no reservation
    // either.
    service.answers[NEXT] = answer;
    expect((await reserveWith(COUPON_5)).error).toBeDefined();
    expect(service.writes()).toEqual([NEXT]);
  });

  test('a refused coupon leaves the plan changed and the pause ended; a repeat sends only the coupon', async () => {
    // Contract 9 is already noted, but its renewal is cancelled, so the reservation has to be sent
    // all the same.
    const { service } = renewal({ autoRenewCanceled: true, autoRenewContractId: 9 });
    service.answers[COUPON] = { error: 'NOT_USABLE' };
    expect((await reserveWith(COUPON_5)).error?.data).toMatchObject({ error: 'NOT_USABLE', isCouponLeft: true });
    service.answers[COUPON] = {};
    expect((await reserveWith(COUPON_5)).error).toBeUndefined();
    // The first call sends three writes. By the second, the renewal is on and the pause is gone,
    // which leaves the coupon alone to send.
    expect(service.writes()).toEqual([NEXT, END_PAUSE, COUPON, COUPON]);
  });

  test.each([
    ['refused: the map sees to it', { error: 'BUSY' }, true],
    ['not answered: another press goes on from there', noAnswer(), false],
  ])('the change is made, with its coupon, where the end of the pause is %s', async (_, answer, isDone) => {
    const { service } = renewal();
    service.answers[END_PAUSE] = answer;
    // A refusal to end the pause still counts as success; a missing answer makes the whole call
    // `Unconfirmed`, though the coupon was sent in both cases.
    expect((await reserveWith(COUPON_5)).error instanceof Unconfirmed).toBe(!isDone);
    expect(service.writes()).toEqual([NEXT, END_PAUSE, COUPON]);
  });

  test.each([
    ['within the look', 5000, true],
    ['only after it', 30_000, false],
  ])('both changes done without an answer, %s', async (_, doneAfterMs, isDone) => {
    const { service, reserve, setCoupon } = renewal();
    // Loses the connection at once and does the work later, as a service would that got the
    // request but whose answer never arrived.
    const late = (work: (body: never) => unknown) => (body: never) => {
      setTimeout(work, doneAfterMs, body);
      return lostConnection();
    };
    Object.assign(service.answers, { [NEXT]: late(reserve), [COUPON]: late(setCoupon) });
    const { value, error } = await reserveWith(COUPON_5);
    expect(value?.createdUserContract.contractId).toBe(isDone ? 9 : undefined);
    expect(error instanceof Unconfirmed).toBe(!isDone);
    // With 5 seconds the look finds each change and the chain runs to its end. With 30 it gives up
    // on the first one, and nothing that builds on it may be sent.
    expect(service.writes()).toEqual(isDone ? [NEXT, END_PAUSE, COUPON] : [NEXT]);
  });

  // With `keepsNextContract` the call may only add a coupon. It neither reserves a contract nor
  // ends the pause, and it stops before writing if contract 9 no longer comes next.
  test.each([
    ['the plan that the page shows follows', { autoRenewContractId: 9 }, [COUPON]],
    ['another one was chosen meanwhile', { autoRenewContractId: 3 }, []],
    ['the renewal was cancelled meanwhile', { autoRenewContractId: 9, autoRenewCanceled: true }, []],
  ])('a coupon alone, where %s', async (_, known, writes) => {
    const { service } = renewal(known);
    const { error } = await reserveWith(COUPON_5, { keepsNextContract: true });
    expect(error?.data).toEqual(writes.length > 0 ? undefined : { error: 'OTHER_NEXT_PERIOD' });
    expect(service.writes()).toEqual(writes);
  });
});

test('a renewal that was cancelled without an answer is not cancelled again', async () => {
  const CANCEL = 'POST user-contracts/cancel-auto-renew';
  const SAVE = 'POST user-meta/save-self';
  const details = '{"autoRenewCanceled":true}';
  const service = fakeService({
    [CANCEL]: noAnswer(),
    'GET user-contracts/self': [{ id: 4, contractId: 9, isActive: true, details }],
    'GET contracts': [],
    'GET user-meta/get-self': [],
  });
  // No answer came, but the contract's details show the renewal as cancelled, so the call
  // succeeds.
  expect((await runMutation(hooks.useCancelUserContractAutoRenew, 4)).error).toBeUndefined();
  const pause = { userContactId: 4, pauseContractId: 9, nextRenewUserContractTime: '2026/06/01' };
  expect((await runMutation(hooks.usePauseUserContract, pause)).error).toBeUndefined();
  // Pausing normally cancels the renewal first. Here that is already done, so only the pause is
  // saved.
  expect(service.writes()).toEqual([CANCEL, SAVE]);
});

test.each([
  ['is noted', true],
  ['is not', false],
])('a pause that was saved without an answer: it %s', async (_, isNoted) => {
  // Equals what the pause below would save, contract and time alike; finding it in the list is
  // what confirms the save.
  const row = { metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1700000000000}' };
  fakeService({ 'POST user-meta/save-self': noAnswer(), 'GET user-meta/get-self': isNoted ? [row] : [] });
  const pause = { userContactId: 4, pauseContractId: 9, nextRenewUserContractTime: 1_700_000_000_000 };
  expect(!(await runMutation(hooks.usePauseUserContract, pause)).error).toBe(isNoted);
});

test('a pause that was ended meanwhile does not begin again for a coupon', async () => {
  const service = fakeService({ 'GET user-meta/get-self': [] });
  // Without a `userContactId` the call only adds a coupon to a pause that is already noted, and
  // the service lists none.
  const coupon = { pauseContractId: 9, userCouponId: 5, nextRenewUserContractTime: 1_700_000_000_000 };
  expect((await runMutation(hooks.usePauseUserContract, coupon)).error?.data).toEqual({ error: 'OTHER_NEXT_PERIOD' });
  expect(service.writes()).toEqual([]);
});

test('a pause with an unreadable date costs the rider nothing', async () => {
  const service = fakeService();
  const pause = { userContactId: 4, pauseContractId: 9 };
  const bad = await runMutation(hooks.usePauseUserContract, { ...pause, nextRenewUserContractTime: 'soon' });
  expect(bad.error?.message).toBe('Invalid input.');
  // The date must be checked before the first write. As the valid call below shows, that write
  // cancels the renewal, which would then be lost without a pause to show for it.
  expect(service.writes()).toEqual([]);
  await runMutation(hooks.usePauseUserContract, { ...pause, nextRenewUserContractTime: 1_700_000_000_000 });
  expect(service.writes()).toEqual(['POST user-contracts/cancel-auto-renew', 'POST user-meta/save-self']);
  expect(service.bodyOf('POST user-meta/save-self')).toEqual({
    metaKey: 'resume_contract',
    metaValue: '{"contractId":9,"ts":1700000000000}',
  });
});

test('the contract tasks pay open bills first when started, and only after their success when awaited', async () => {
  const TASKS = 'POST user-contracts/do-self-contract-tasks';
  const service = fakeService({ [TASKS]: { error: 'BUSY' } });
  expect((await runMutation(hooks.useDoSelfContractTasks, undefined)).error?.message).toBe('BUSY');
  // `mutateAsync` waits for the tasks before it pays, so their BUSY ends the call with no payment
  // sent.
  expect(service.writes()).toEqual([TASKS]);
});
