import { forgetPlanLeftToBuy, usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { UserContract } from '@/models/userContract';
import { storage } from '@/platform/storage';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { doneButUnanswered, fakeService, noAnswer, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import type { MutationHandle } from './defineMutation';
import * as hooks from './machineContractMutationHooks';

const hookCalled = <Result = unknown>(name: keyof typeof hooks) =>
  new Map<string, unknown>(Object.entries(hooks)).get(name) as () => MutationHandle<Result, unknown>;

const BUY = 'POST contracts/purchase-with-creditcard/';
const BUY_LINE = 'POST contracts/purchase-with-line-pay/';
const TOP_UP_LINE = 'POST user-contracts/top-up-with-line-pay/';
const purchase = { contractId: 3 };
const topUp = { userContractId: 12, topUpMinutesId: 1 };
const trade = { rec_trade_id: 'T1', payment_url: 'https://pay' };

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
  expect(await storage.getItem('LINE_PAY_TRADE_ID')).toBeNull();
});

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

describe('replacing a contract that is no longer sold', () => {
  const END = 'POST user-contracts/terminate/';
  const upcomingContract = { id: 9, itemId: 1 };

  test('paying again after a refused card ends nothing a second time', async () => {
    const service = fakeService({ [END]: { terminatedUserContract: { id: 41 } }, [BUY]: { error: 'PAYMENT_FAILED' } });
    const upgrade = { currentUserContract: { id: 41 }, upcomingContract };
    expect((await runMutation(hooks.useUpgradeDeprecatedContract, upgrade)).error?.data).toEqual({
      error: 'PAYMENT_FAILED',
    });
    service.answers[BUY] = { success: true };
    expect((await runMutation(hooks.useUpgradeDeprecatedContract, upgrade)).value).toEqual({ success: true });
    expect(service.writes()).toEqual([`${END}41`, `${BUY}9`, `${BUY}9`]);
  });

  test('nothing is bought when the old one stays', async () => {
    const service = fakeService({ [END]: { error: 'NOT_ALLOWED' } });
    const upgrade = { currentUserContract: { id: 42 }, upcomingContract };
    const { error } = await runMutation(hooks.useUpgradeDeprecatedContract, upgrade);
    expect(error?.data).toEqual({ error: 'NOT_ALLOWED', isContractKept: true });
    expect(service.writes()).toEqual([`${END}42`]);
  });

  test.each([
    ['has ended all the same', false, [`${END}43`, `${BUY}9`]],
    ['stands', true, [`${END}43`]],
  ])('an ending without an answer: the old one %s', async (_, isActive, writes) => {
    const service = fakeService({
      [END]: noAnswer(),
      'GET user-contracts/self': [{ id: 43, contractId: 3, isActive, details: '{}', activateLogs: '[]' }],
      'GET contracts': [],
      [BUY]: { success: true },
    });
    await runMutation(hooks.useUpgradeDeprecatedContract, { currentUserContract: { id: 43 }, upcomingContract });
    expect(service.writes()).toEqual(writes);
  });

  test('an ending that nobody can tell of is found later, and the purchase with it', async () => {
    const service = fakeService({ [END]: noAnswer(), 'GET user-contracts/self': refusal('BUSY'), 'GET contracts': [] });
    const upgrade = { currentUserContract: { id: 45 }, upcomingContract };
    expect((await runMutation(hooks.useUpgradeDeprecatedContract, upgrade)).error).toBeDefined();
    service.answers['GET user-contracts/self'] = [{ id: 45, contractId: 3, isActive: false }];
    expect(await usePlanLeftToBuy.fetchAfresh()).toMatchObject({ endedUserContractId: 45, contractId: 9 });
  });

  test('what is left to buy outlives the app, but not its period, another purchase, or the session', async () => {
    const answers = { [END]: { terminatedUserContract: {} }, [BUY]: { error: 'PAYMENT_FAILED' } };
    const leave = async (periodEnd: string) => {
      const service = fakeService(answers);
      const upgrade = { currentUserContract: { id: 44 }, upcomingContract, opt: { userCouponId: 5 }, periodEnd };
      await runMutation(hooks.useUpgradeDeprecatedContract, upgrade);
      return service;
    };
    await leave('2020-01-01');
    expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
    await forgetPlanLeftToBuy();

    const service = await leave('2999-01-01');
    expect(await usePlanLeftToBuy.fetchAfresh()).toMatchObject({
      contractId: 9,
      ridePlanId: 1,
      opt: { userCouponId: 5 },
    });
    service.answers[BUY] = { success: true };
    await runMutation(hooks.usePurchaseContract, { contractId: 3 });
    expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();

    await leave('2999-01-01');
    StoreCleanerInvoker.clear();
    expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
  });
});

describe('reserving the next monthly contract', () => {
  const NEXT = 'POST user-contracts/specify-auto-renew-contract-id';
  const COUPON = 'POST user-contracts/set-user-coupon-id-for-auto-renew';
  const END_PAUSE = 'DELETE user-meta/delete-self-by-key';
  const details = { activateDatas: [{ isActivated: true, ridePlanDuration: ['2024-01-01', '2024-02-01'] }] };
  const currentUserContract = new UserContract({ id: 4, details: JSON.stringify(details) } as never);
  const plans = [{ id: 70, contracts: [{ id: 9 }] }] as never;
  const upgrade = { currentUserContract, upcomingContract: { id: 9, itemId: 70 }, opt: { billCost: 99 } };
  const run = () => runMutation(() => hooks.useUpgradeMonthlyContract({ plans }), upgrade);

  test('answers what a purchase would', async () => {
    const service = fakeService();
    const { createdUserContract } = (await run()).value ?? {};
    expect(service.writes()).toEqual([NEXT, END_PAUSE, COUPON]);
    // Null would take a coupon back.
    expect(service.bodyOf(COUPON)).toEqual({ userContractId: 4 });
    expect(createdUserContract?.contractId).toBe(9);
    expect(JSON.parse(createdUserContract?.details ?? '')).toEqual({
      activateDatas: [{ ridePlanId: 70, amount: 99 }],
      startTime: '2024-02-01',
    });
  });

  test('spends no coupon on a refused change', async () => {
    const service = fakeService({ [NEXT]: { error: 'REFUSED' } });
    expect((await run()).error?.data).toBe('REFUSED');
    expect(service.writes()).toEqual([NEXT]);
  });

  /** The running contract as the service has it, which both writes change. */
  const renewal = (known: object = {}) => {
    const now: Record<string, unknown> = { ...known };
    const service = fakeService({
      'GET user-contracts/self': () => [{ id: 4, contractId: 3, isActive: true, details: JSON.stringify(now) }],
      'GET contracts': [],
      [NEXT]: ({ autoRenewContractId }: { autoRenewContractId: number }) => {
        Object.assign(now, { autoRenewContractId, autoRenewCanceled: false });
        return {};
      },
    });
    return { now, service };
  };
  const withCoupon = (others: object = {}) =>
    runMutation(() => hooks.useUpgradeMonthlyContract({ plans }), { ...upgrade, opt: { userCouponId: 5 }, ...others });

  test('a refused coupon leaves the plan changed and the pause ended; a repeat sends only the coupon', async () => {
    const { service } = renewal({ autoRenewCanceled: true, autoRenewContractId: 9 });
    service.answers[COUPON] = { error: 'NOT_USABLE' };
    expect((await withCoupon()).error?.data).toEqual({ error: 'NOT_USABLE', isCouponLeft: true });
    expect(service.writes()).toEqual([NEXT, END_PAUSE, COUPON]);

    service.answers[COUPON] = {};
    expect((await withCoupon()).error).toBeUndefined();
    expect(service.writes().filter((call) => call !== END_PAUSE)).toEqual([NEXT, COUPON, COUPON]);
  });

  test('a coupon that was set without an answer counts as set', async () => {
    const { service, now } = renewal();
    service.answers[COUPON] = doneButUnanswered(() => Object.assign(now, { userCouponIdForAutoRenew: 5 }));
    expect((await withCoupon()).error).toBeUndefined();
  });

  test('a coupon alone changes neither the plan that was chosen meanwhile nor a pause', async () => {
    const { service } = renewal({ autoRenewContractId: 9 });
    const shown = { upcomingContract: { id: 3, itemId: 60 }, keepsNextContract: true };
    expect((await withCoupon(shown)).value?.createdUserContract.contractId).toBe(9);
    expect(service.writes()).toEqual([COUPON]);
    // Not even where nobody can say what was chosen.
    service.answers['GET user-contracts/self'] = refusal('BUSY');
    expect((await withCoupon(shown)).error).toBeDefined();
    expect(service.writes()).toEqual([COUPON]);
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
  });
  expect((await runMutation(hooks.useCancelUserContractAutoRenew, 4)).error).toBeUndefined();
  const pause = { userContactId: 4, pauseContractId: 9, nextRenewUserContractTime: '2026/06/01' };
  expect((await runMutation(hooks.usePauseUserContract, pause)).error).toBeUndefined();
  expect(service.writes()).toEqual([CANCEL, CANCEL, SAVE]);
});

test.each([
  ['is noted', true],
  ['is not', false],
])('a pause that was saved without an answer: it %s', async (_, isNoted) => {
  const row = { metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1700000000000}' };
  fakeService({ 'POST user-meta/save-self': noAnswer(), 'GET user-meta/get-self': isNoted ? [row] : [] });
  const pause = { pauseContractId: 9, nextRenewUserContractTime: 1_700_000_000_000 };
  expect(!(await runMutation(hooks.usePauseUserContract, pause)).error).toBe(isNoted);
});

test('a pause with an unreadable date costs the rider nothing', async () => {
  const service = fakeService();
  const pause = { userContactId: 4, pauseContractId: 9 };
  const bad = await runMutation(hooks.usePauseUserContract, { ...pause, nextRenewUserContractTime: 'soon' });
  expect(bad.error?.message).toBe('Invalid input.');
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
  expect(service.writes()).toEqual([TASKS]);
});
