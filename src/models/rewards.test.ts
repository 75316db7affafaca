/*
 * Checks what riders are told about their coupons and missions: the one-line text of a ride
 * coupon, which held coupon is named first, when a coupon may not be acquired again, and which
 * missions count as achieved. The records keep their conditions, discounts and event logs as JSON
 * text, and a frozen clock decides what has ended.
 */
import { AchieveUserMissionsChecker } from './achieveUserMissionsChecker';
import { Coupon } from './coupon';
import { UserCoupon } from './userCoupon';
import { getRideCouponDiscountText, rideUserCouponsInfoOf, UserCoupons } from './userCoupons';

// The dates below are chosen around this moment: an end on 2026-05-09 is past, one on 2026-05-11
// still ahead.
jest.useFakeTimers({ now: new Date('2026-05-10T12:00:00Z') });

test.each([
  [{ discount: '{"totalPriceDiscount":0.69}' }, '有 6.9 折優惠券可用'],
  [{ discount: '{"totalPriceDiscount":0.85}' }, '有 8.5 折優惠券可用'],
  [{ discount: '{"reducedPrice":10}' }, '有 10 元折價券可用'],
  [{ discount: '{"reducedMinutes":10}' }, '有折抵 10 分鐘券可用'],
  [{ discount: '{"ridePlanProps":{}}' }, '有優惠費率折價券可用'],
  [{ discount: '{"contractFirstMonthDiscount":0.5}' }, ''],
  [{ discount: '{"reducedMinutes":10}', description: '開學禮' }, '開學禮'],
])('a ride coupon %j in one line', (record, text) => {
  expect(getRideCouponDiscountText(new Coupon(record))).toBe(text);
});

/**
 * The coupon's id is the last digit of the held one's, so 1 and 11 are two holdings of coupon 1.
 */
const held = (id: number, conditions: object[][], fields: object = {}) =>
  new UserCoupon({ id, coupon: { id: id % 10, usableConditions: JSON.stringify(conditions) }, ...fields });
const ANY_RIDE = [[{ forScooterRental: true }]];

// Number 1 ends first but asks for a rental cost, so it is listed and not named. Numbers 2 and 3
// end together, and the one created earlier wins. Ended, applied and top-up coupons are left out.
test('of the coupons for rides the one is named that fits every ride and ends first', () => {
  const { rideUserCoupons, mostExpiredRideUserCoupon } = rideUserCouponsInfoOf([
    held(1, [[{ forScooterRental: true }, { rentalCost: 50 }]], { usableEnd: '2026-05-11' }),
    held(2, ANY_RIDE, { usableEnd: '2026-06-02', createdAt: '2026-02-01' }),
    held(3, ANY_RIDE, { usableEnd: '2026-06-02', createdAt: '2026-01-01' }),
    held(4, ANY_RIDE, { usableEnd: '2026-05-09' }),
    held(5, ANY_RIDE, { isApplied: true }),
    held(6, [[{ forTopUp: true }]]),
  ]);
  expect(rideUserCoupons.map(({ id }) => id)).toEqual([1, 2, 3]);
  expect(mostExpiredRideUserCoupon?.id).toBe(3);
});

// Coupon 1 is held twice, one of them used: 2 is below 3 but reaches a limit of 2. The package
// counts coupons 1 and 2 together, so three holdings reach its limit of 3 although the coupon's
// own limit is 9.
test.each([
  ['below the limit', { id: 1, perUserAmountLimitation: 3 }, false],
  ['at the limit, used ones counted', { id: 1, perUserAmountLimitation: 2 }, true],
  ['without a limit', { id: 9 }, true],
  [
    'with others of its package',
    { id: 1, perUserAmountLimitation: 9, details: '{"packageRestrictions":[{"couponIds":[1,2],"limit":3}]}' },
    true,
  ],
])('a coupon %s', (_, record, isOver) => {
  const owned = new UserCoupons([held(1, []), held(11, [], { isApplied: true }), held(2, [])]);
  expect(owned.getCouponIsAlreadyAcquiredOverLimit(new Coupon(record))).toBe(isOver);
});

// An achieved entry counts until a claimed one joins it or the mission's end has passed.
test.each([
  ['achieved', ['achieved', 'combostat'], '2026-06-01', 1],
  ['achieved and claimed', ['achieved', 'claimed'], '2026-06-01', 0],
  ['achieved in a time that is over', ['achieved'], '2026-05-01', 0],
  ['begun', ['combostat'], '2026-06-01', 0],
])('a mission that is %s', (_, statuses, endDate, found) => {
  const eventLogs = JSON.stringify(statuses.map((status) => ({ status })));
  const mission = { startDate: '2026-04-01', endDate, eventLogs };
  const checker = new AchieveUserMissionsChecker({ userFlexibleMissions: [mission as never] });
  expect(checker.currentAchievedUserFlexibleMissions).toHaveLength(found);
});
