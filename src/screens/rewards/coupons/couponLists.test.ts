/*
 * Checks how coupons are sorted into wallet, history and the two checkout lists, and how a list is
 * cut to length. One set of nine coupons serves these tests, with ids that stand for the order of
 * creation. Their dates are relative to now, so the outcome doesn't depend on the day of the run.
 */
import type { CouponRecord } from '@/models/records/coupon';
import { UserCoupon } from '@/models/userCoupon';
import { couponsForBill, historyOf, shownOf, USABLE_TYPE_FILTERS, walletOf } from './couponLists';

const daysFromNow = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
/**
 * A higher id means created later: id 9 is 11 days old, id 1 is 19. By default a coupon began 5
 * days ago and ends in 30; an end of null leaves it open.
 */
const userCoupon = (
  id: number,
  condition: Record<string, unknown>,
  { start = -5, end = 30, ...members }: { start?: number; end?: number | null; isApplied?: boolean } = {},
) =>
  new UserCoupon({
    id,
    usableStart: daysFromNow(start),
    usableEnd: end === null ? null : daysFromNow(end),
    createdAt: daysFromNow(id - 20),
    coupon: { id, name: '', discount: '{}', usableConditions: JSON.stringify([[condition]]) } as CouponRecord,
    ...members,
  });
const ids = (userCoupons: readonly UserCoupon[]) => userCoupons.map(({ id }) => id);

const RIDE = { forScooterRental: true };
const coupons = [
  userCoupon(1, RIDE),
  userCoupon(2, { forContractPurchase: true }, { end: 3 }),
  userCoupon(3, { forTopUp: true }, { end: null }),
  userCoupon(4, RIDE, { start: 2 }),
  userCoupon(5, RIDE, { end: -1 }),
  userCoupon(6, RIDE, { isApplied: true }),
  userCoupon(7, { unheardOf: true }),
  userCoupon(8, { rentalCost: 50 }, { end: 3 }),
  userCoupon(9, RIDE, { end: null }),
];

// Coupon 5 ended yesterday and 6 is applied, so both are history. Coupon 4 starts in two days and
// still counts as wallet. Coupon 7 has a condition of no known type and shows up only under the
// first filter.
test.each([
  [0, [9, 8, 7, 4, 3, 2, 1], [6, 5]],
  [1, [9, 8, 4, 1], [6, 5]],
  [2, [3, 2], []],
])('wallet and history under filter %i, newest first', (index, wallet, history) => {
  const filter = USABLE_TYPE_FILTERS[index]?.filter;
  expect([ids(walletOf(coupons, filter)), ids(historyOf(coupons, filter))]).toEqual([wallet, history]);
});

test('for a bill: what ends first stands on top, and what is not usable today is in neither list', () => {
  // Coupon 4 hasn't begun, so it is missing here. Coupon 8 asks for a rentalCost of 50 against a
  // bill of 20. Open-ended coupons lead: 9 before 1, and 3 before 2.
  const { usable, unusable } = couponsForBill(coupons, { rentalCost: 20 }, []);
  expect([ids(usable), ids(unusable)]).toEqual([
    [9, 1],
    [3, 2, 8, 7],
  ]);
});

test.each([
  [9, 9, true],
  [10, 9, true],
  [5, 5, false],
])('a list of nine that shows %i', (showCount, count, isWhole) => {
  // Asking for 10 of nine still yields nine, as slice stops at the end.
  const list = shownOf(coupons, showCount);
  expect([list.shown.length, list.isWhole]).toEqual([count, isWhole]);
});
