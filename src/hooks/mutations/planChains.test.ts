/*
 * Checks writes that consist of several requests or repeat one, when a step is refused or stays
 * unanswered. The tests fake the service, run a mutation to its end, and look at its error and
 * mostly at the order of the requests sent. Several fakes keep state in a local variable that a
 * write changes, so that a later read or try meets the effect of the earlier one.
 */
import { UserContract } from '@/models/userContract';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { fakeService, noAnswer } from '@/testing/fakeService';
import { runMutationToEnd as runMutation } from '@/testing/runMutation';
import {
  useCancelPausingUserContract,
  useCancelUserContractAutoRenew,
  usePauseUserContract,
  useTakeStayCoupon,
} from './machineContractMutationHooks';

// Pauses between tries would otherwise pass in real time.
jest.useFakeTimers();

const CANCEL = 'POST user-contracts/cancel-auto-renew';
const SAVE = 'POST user-meta/save-self';
const DELETE = 'DELETE user-meta/delete-self-by-key';

describe('the coupon for riders who stay', () => {
  const TAKE = 'POST coupons/acquire-by-code/STAY';
  const NEXT = 'POST user-contracts/specify-auto-renew-contract-id';
  const COUPON = 'POST user-contracts/set-user-coupon-id-for-auto-renew';
  const offer = {
    couponId: 19,
    code: 'STAY',
    currentUserContract: new UserContract({ id: 4 }),
    upcomingContract: { id: 9, itemId: 70 },
  };
  type Held = { id: number; isApplied?: boolean };
  // One coupon is used up and two are free. With both free ones in the wallet, the test expects
  // `NEW`, id 2, to be set rather than `NEWER`.
  const [USED, NEW, NEWER]: [Held, Held, Held] = [{ id: 1, isApplied: true }, { id: 2 }, { id: 3 }];

  /** `comes`: what the wallet gets when the coupon is taken. */
  async function take(held: Held[], comes: Held[], reply: () => unknown = () => ({})) {
    // A copy, because the fake adds to it and the row of the table should stay as it is.
    const wallet = [...held];
    const service = fakeService({
      'GET user-contracts/self': [{ id: 4, contractId: 9, isActive: true, details: '{}' }],
      'GET contracts': [],
      'GET coupons': [{ id: 19, name: '', discount: '{}' }],
      'GET user-coupons/self': () => wallet.map((userCoupon) => ({ couponId: 19, ...userCoupon })),
      // The coupon arrives before the reply is made, so with `noAnswer` it is in the wallet
      // although the rider's request fails.
      [TAKE]: () => {
        wallet.push(...comes);
        return reply();
      },
    });
    const { value, error } = await runMutation(useTakeStayCoupon, offer);
    return { service, isApplied: value?.isApplied, error };
  }

  // The columns are the wallet before, what comes, the reply, the expected `isApplied` and the
  // writes. `undefined` stands for a failure; `false` is a success without a usable coupon, after
  // which the renewal is left alone. A free coupon that is already held makes `TAKE` needless.
  test.each([
    ['taken and set', [USED], [NEW], undefined, true, [TAKE, NEXT, COUPON]],
    ['taken without an answer', [], [NEW], noAnswer, true, [TAKE, NEXT, COUPON]],
    ['refused', [USED], [], () => ({ error: 'LIMIT' }), undefined, [TAKE]],
    ['taken, but it can not be used', [], [USED], undefined, false, [TAKE]],
    ['there from an earlier try', [USED, NEW, NEWER], [], undefined, true, [NEXT, COUPON]],
  ])('%s', async (_, held, comes, reply, expected, writes) => {
    const { service, isApplied, error } = await take(held, comes, reply);
    expect(isApplied).toBe(expected);
    expect(!!error).toBe(expected === undefined);
    expect(service.writes()).toEqual(writes);
    if (expected) expect(service.bodyOf(COUPON)).toEqual({ userContractId: 4, userCouponIdForAutoRenew: NEW.id });
  });
});

test('a pause that was not saved: the renewal shows as cancelled, so that only the saving is repeated', async () => {
  const running = new UserContract({ id: 4, details: '{"endTime":"2026-05-01"}' });
  useRidePlanStore.setState({ runningUserContract: running });
  const service = fakeService({ [SAVE]: noAnswer() });
  const pause = { userContactId: 4, pauseContractId: 9, nextRenewUserContractTime: '2026/06/01' };
  expect((await runMutation(usePauseUserContract, pause)).error).toBeDefined();
  expect(service.writes()).toEqual([CANCEL, SAVE]);
  // The instance put into the store is the one looked at, so the cancelling must show on it even
  // though the mutation as a whole failed.
  expect(running.isAutoRenewCanceled).toBe(true);
});

test.each([
  ['gone', false],
  ['still there', true],
])('a pause ends without an answer, and its note is %s', async (_, isThere) => {
  // The delete times out in both cases, so what the write reads afterwards decides: no note means
  // that the pause has ended, a note that is still there means failure.
  let rows = [{ metaKey: 'resume_contract', metaValue: '{"contractId":9}' }];
  const end = () => {
    if (!isThere) rows = [];
    return noAnswer();
  };
  fakeService({ [DELETE]: end, 'GET user-meta/get-self': () => rows });
  expect(!!(await runMutation(useCancelUserContractAutoRenew, null)).error).toBe(isThere);
});

test.each([
  ['at last', 2],
  ['never', 9],
])('a pause that stands after a purchase is ended again: %s; the purchase stands', async (_, failures) => {
  // With 2 failures the third try succeeds; with 9 the third fails as well and no fourth follows.
  // So both rows expect three deletes, and neither may report an error, since the purchase itself
  // stands.
  let left = failures;
  const service = fakeService({
    [DELETE]: () => (left-- > 0 ? { error: 'BUSY' } : { success: true }),
    'GET user-meta/get-self': [{ metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1}' }],
  });
  const { error } = await runMutation(useCancelPausingUserContract, undefined);
  expect(error).toBeUndefined();
  expect(service.writes()).toEqual(Array(3).fill(DELETE));
});
