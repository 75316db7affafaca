/*
 * Tries coupons on small made-up bills. The first table builds a coupon from conditions, offers it
 * a ride, a purchase, a top-up and no bill, and compares both the bills it fits and the kind it is
 * for. The others check how a discount is told and how a held coupon reads on a fixed day.
 */
import { Coupon, type CouponBill } from './coupon';
import { UserCoupon } from './userCoupon';

/**
 * A cost of 0 still makes this a ride: conditions of kind look for the field, not its value.
 */
const ride: CouponBill = {
  rentalCost: 0,
  rentalDurationCeilMin: 30,
  initialStation: { id: 7, stationNumber: 'HSC_001' },
  returnStation: { id: 8 },
  deviceType: 'c5',
  userContractId: 1,
  ridePlan: { id: 2 },
};
const purchase: CouponBill = { isPurchaseContract: true, contract: { id: 3 }, ridePlan: { id: 2 } };
const topUp: CouponBill = { userContractId: 1, topUpMinutes: { minutes: 60, price: 90 } };
/**
 * Ties userContractId 1 of the bills to plan 3, which contractIdToUse needs.
 */
const held = [{ id: 1, contractId: 3 }];
const couponOf = (usableConditions: object[][], discount = {}) =>
  new Coupon({ usableConditions: JSON.stringify(usableConditions), discount: JSON.stringify(discount) });

// Rows give the groups of conditions, the bills that fit, and the kind. No group fits nothing,
// while one empty group fits even a missing bill.
test.each([
  [[], [], null],
  [[[]], ['ride', 'purchase', 'topUp', 'none'], null],
  [[[{ forScooterRental: true }]], ['ride'], 'ride'],
  [[[{ forTopUp: false }]], ['ride', 'purchase'], 'topUp'],
  [[[{ contractIdToPurchase: 3 }], [{ topUpPrice: 90 }]], ['purchase', 'topUp'], 'topUp'],
  [[[{ rentalDurationCeilMin: 30 }, { areaCode: 'HSC' }]], ['ride'], 'ride'],
  [[[{ rentalDurationCeilMin: 31 }]], [], 'ride'],
  [[[{ contractIdToUse: 3 }]], ['ride', 'topUp'], 'ride'],
  [[[{ startStationId: 7 }]], ['ride'], null],
  [[[{ startStationIds: ['7'] }]], [], 'ride'],
  [[[{ toString: 1 }]], [], null],
])('a coupon under %j fits %j and is for %s', (conditions, fitting, usableType) => {
  const coupon = couponOf(conditions);
  const bills = { ride, purchase, topUp, none: null };
  const found = Object.entries(bills).filter(([, bill]) => coupon.getIsUsableWhenCheckout(bill, held));
  expect(found.map(([name]) => name)).toEqual(fitting);
  expect(coupon.usableType).toBe(usableType);
});

test.each([
  [
    { totalPriceDiscount: 0.8, reducedMinutes: 5 },
    { type: 'cost', discount: 20 },
  ],
  [{ reducedMinutes: 5 }, { type: 'minutes', discount: 5 }],
  [{ ridePlanId: 5 }, { type: null, discount: null }],
  [{}, { type: null, discount: null }],
])('the discount %j of 100 that became 80 is %j', (discount, expected) => {
  expect(couponOf([], discount).getDiscountInfoWhenCheckout(100, 80)).toEqual(expected);
});

test.each([
  [{ isApplied: true, usableEnd: '2024-03-01' }, '已兌換', false],
  [{ usableEnd: '2024-03-01' }, '已過期', false],
  [{ usableStart: '2024-03-20', usableEnd: '2024-03-21' }, '尚未生效', false],
  [{ usableEnd: '2024-03-20' }, '即將到期', true],
  [{ usableStart: '2024-03-01', usableEnd: '2024-04-20' }, '', true],
  [{}, '', true],
])('a held coupon %j reads "%s"', (record, statusString, isUsable) => {
  // The clock is set before the coupon is built, so an end on 20 March is five days ahead and one
  // on 1 March is past.
  jest.useFakeTimers({ now: new Date('2024-03-15T12:00:00Z') });
  expect(new UserCoupon(record)).toMatchObject({ statusString, isUsable });
  jest.useRealTimers();
});
