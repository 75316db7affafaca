/*
 * Checks how an old plan gives way to a new one: which requests are sent, what the press reports,
 * and what `usePlanLeftToBuy` then says is left to buy. `service` plays a plan that ends some time
 * after the request, whatever the reply to it was, and `end` presses and moves the clock on by
 * fifteen seconds. The tests then press again, follow the ending, or change the service's answers,
 * as a later visit would find them.
 */
import { usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { type Answers, fakeService, lostConnection, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { useEndOldPlan, useFollowOldPlanEnd, usePurchaseContract } from './machineContractMutationHooks';
import { Unconfirmed } from './outcomeOf';

// Time stands still until a call runs.
jest.useFakeTimers();
beforeEach(() => signIn());

const END = 'POST user-contracts/terminate/41';
const BILLS = 'POST user-contracts/pay-unpaid-bill-by-user';
const BUY = 'POST contracts/purchase-with-creditcard/112';
const SELF = 'GET user-contracts/self';
const EFFECT = 'GET user-contracts/take-self-effect';
const old = (isActive: boolean) => ({ id: 41, contractId: 3, isActive, details: '{}', activateLogs: '[]' });

/**
 * The period ends so far ahead that the note does not lapse during a test; the last test sets a
 * past date to make it lapse.
 */
const replacement = {
  endedUserContractId: 41,
  contractId: 112,
  ridePlanId: 12,
  opt: { userCouponId: 5 },
  periodEnd: '2999-01-01',
};

const bill = { id: '', name: '', amount: 299 };
/**
 * One unpaid bill is enough for the payment to be sent before the ending.
 */
const conversion = { isConversion: true, bills: { all: [], unpaidRidePlans: [bill], unpaidRentalLogs: [] } };

/** An old plan whose ending is done so much later; null: never. `reply`: what the press gets. */
function service(endsAfterMs: number | null, { reply = lostConnection, ...answers }: Answers = {}) {
  let isActive = true;
  return fakeService({
    // A function, so that each read sees whether the plan has ended by then.
    [SELF]: () => [old(isActive)],
    'GET contracts': [],
    'GET rental-logs/get-rental-logs-by-account': [],
    [EFFECT]: { runningUserContract: [] },
    'GET contracts/can-purchase/112': { canPurchase: true },
    [BILLS]: { payUnpaidActivateDataResult: [] },
    // The ending and its reply are independent: by default the connection is lost while the plan
    // still ends after the delay. With null no timer is set and the plan stays active.
    [END]: () => {
      if (endsAfterMs !== null) setTimeout(() => (isActive = false), endsAfterMs);
      return (reply as () => unknown)();
    },
    ...answers,
  });
}

async function end(others: Partial<Parameters<ReturnType<typeof useEndOldPlan>['mutateAsync']>[0]> = {}) {
  // Not awaited yet: the mutation may be waiting on timers that move only with the next line.
  const outcome = runMutation(useEndOldPlan, { ...replacement, ...others });
  await jest.advanceTimersByTimeAsync(15_000);
  return outcome;
}

test.each([
  ['an old plan gives way', {}, [END], { ignoreLiquidatedDamages: true }],
  // Its bills come first, and what is left of its period goes into the new one.
  ['it is converted', conversion, [BILLS, END], { ignoreLiquidatedDamages: true, terminateUserRidePlan: true }],
])('%s: once, free of damages; the purchase is left until it is made', async (_, others, writes, options) => {
  const sent = service(0, { reply: () => ({ terminatedUserContract: {} }) });
  expect((await end(others)).error).toBeUndefined();
  expect(sent.bodyOf(END)).toEqual(options);
  // By now the rider may have no plan that could be named, and the page lists no bills.
  const later = { ...others, endedUserContractId: null, periodEnd: null, bills: undefined };
  expect((await end(later)).error).toBeUndefined();
  // The list still holds the requests of the first press alone. The second found the plan's id in
  // the noted purchase and the plan itself over, so it sent neither bills nor ending again.
  expect(sent.writes()).toEqual(writes);
  expect(await usePlanLeftToBuy.fetchAfresh()).toMatchObject(replacement);

  sent.answers[BUY] = { success: true };
  await runMutation(usePurchaseContract, { contractId: 112 });
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
});

test('the bills of a plan that was given up before are paid with its conversion', async () => {
  // The plan is inactive from the start, so the delay doesn't matter: no ending is requested.
  const { writes } = service(null, { [SELF]: [old(false)] });
  expect((await end(conversion)).error).toBeUndefined();
  expect(writes()).toEqual([BILLS]);
});

test('a refused ending leaves nothing to buy', async () => {
  service(null, { reply: () => ({ error: 'NOT_ALLOWED' }) });
  // `isContractKept` is not in the service's reply; it is added on the way, and by it
  // `useEndOldPlan` knows to withdraw its note.
  expect((await end()).error?.data).toEqual({ error: 'NOT_ALLOWED', isContractKept: true });
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
});

test('bills that stay open stop a conversion', async () => {
  const refused = { payUnpaidActivateDataResult: [{ paymentSuccess: false, orderId: 'c-41_a-0' }] };
  const { writes } = service(0, { [BILLS]: refused });
  expect((await end(conversion)).error?.data).toEqual({ error: 'PAYMENT_FAILED' });
  // The bills come before the note and the ending, so a failure here leaves the old plan as it
  // was.
  expect(writes()).toEqual([BILLS]);
});

test('without an answer the old plan ends later than anybody waits: then only the purchase is left', async () => {
  // The press gives up within 15 seconds, while the plan ends at 20. The note is kept meanwhile
  // but shows nothing as long as the plan is active; 10 seconds later, at 25, it does.
  const { writes } = service(20_000);
  expect((await end()).error).toBeInstanceOf(Unconfirmed);
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
  await jest.advanceTimersByTimeAsync(10_000);
  // As after a closed app: the service tells.
  expect(await usePlanLeftToBuy.fetchAfresh()).toMatchObject({ endedUserContractId: 41, contractId: 112 });
  expect((await end()).error).toBeUndefined();
  expect(writes()).toEqual([END]);
});

test('it never ends: after a minute the page that waits is told so, and nothing is left to buy', async () => {
  const { answers } = service(null);
  await end();
  // Still unconfirmed, so the note stays. After the next minute the ending counts as failed, and
  // `onError` drops the note; that is why an ending on a later day brings nothing back.
  expect((await runMutation(useFollowOldPlanEnd, 41)).error).toBeInstanceOf(Unconfirmed);
  await jest.advanceTimersByTimeAsync(60_000);
  expect((await runMutation(useFollowOldPlanEnd, 41)).error?.data).toMatchObject({ isContractKept: true });
  // Also when it ends on some other day.
  answers[SELF] = [old(false)];
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
});

test('whoever has bought another plan meanwhile, on another phone, buys no second one', async () => {
  // The service would allow the purchase, so it is the running contract 50, beside the ended 41,
  // that stops the press.
  service(null, { [SELF]: [old(false)], [EFFECT]: { runningUserContract: [{ ...old(true), id: 50 }] } });
  expect((await end()).error?.data).toMatchObject({ error: 'HAS_OTHER_PLAN' });
});

test('what is left to buy lasts as long as the old period, and is nobody else’s', async () => {
  const { answers } = service(0, { reply: () => ({ terminatedUserContract: {} }) });
  await end({ periodEnd: '2020-01-01' });
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
  await end();
  answers[SELF] = refusal('BUSY', 500);
  // The expectation is attached before the clock moves, so that the rejection is handled when it
  // comes. A failed read must reject: null would claim that nothing is left to buy.
  const unread = expect(usePlanLeftToBuy.fetchAfresh()).rejects.toBeDefined();
  await jest.advanceTimersByTimeAsync(10_000);
  await unread;
  // The old plan reads as over again, so the other account is what makes the result null.
  answers[SELF] = [old(false)];
  await signIn({ id: ACCOUNT_ID + 1 });
  expect(await usePlanLeftToBuy.fetchAfresh()).toBeNull();
});
