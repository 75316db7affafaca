/*
 * Checks how the estimate models compare the cost before and after a coupon, and what the rider
 * then pays. The ride cases run through one table, from the discount to the coins used and the
 * amount left; plans and top-ups are checked for their discount and for the parameters of the
 * estimate request. No service is called: the estimates are plain objects.
 */
import { UserCoupon } from '../userCoupon';
import {
  PurchaseContractCheckoutEstimateBill,
  PurchaseContractTopUpMinutesCheckoutEstimateBill,
  RideCheckoutEstimateBill,
} from './estimateBill';

const coupon = (discount: object) => new UserCoupon({ id: 4, coupon: { discount: JSON.stringify(discount) } });
const TEN_OFF = coupon({ reducedPrice: 10 });
const TEN_MINUTES = coupon({ reducedMinutes: 10 });
/**
 * A bill that carries this was worked out with its coupon already; the noted figures are those
 * from before it.
 */
const carried = { id: 4, couponId: 1, propsToDetectUsable: { rentalCost: 50, rentalDurationCeilMin: 20 } };

// A money discount is the difference of the two costs, not the face value: 42 - 30 = 12 for a
// coupon of 10. Coins then cover at most what is left, min(10, 30) = 10, so 20 is to pay. In the
// last case the bill's 40 wins over the estimated 1, and the noted 50 gives a discount of 10.
test.each([
  // cost, estimate, coins, coupon → discount, coins used, to pay
  ['no coupon, no coins', { rentalCost: 42 }, undefined, 0, null, null, 0, 42],
  ['more coins than cost', { rentalCost: 35 }, undefined, 50, null, null, 35, 0],
  [
    'a money coupon, then coins',
    { rentalCost: 42 },
    { rentalCost: 30 },
    10,
    TEN_OFF,
    { type: 'cost', discount: 12 },
    10,
    20,
  ],
  ['a minute coupon', { rentalCost: 42 }, { rentalCost: 30 }, 0, TEN_MINUTES, { type: 'minutes', discount: 10 }, 0, 30],
  [
    'another rate',
    { rentalCost: 42 },
    { rentalCost: 30 },
    0,
    coupon({ ridePlanId: 3 }),
    { type: null, discount: null },
    0,
    30,
  ],
  ['a coupon that is still estimated', { rentalCost: 42 }, undefined, 0, TEN_OFF, null, 0, 42],
  ['a free ride, and coins owed', { rentalCost: 0 }, undefined, -30, null, null, 0, 30],
  [
    'a bill that carries its coupon',
    { rentalCost: 40, userCoupon: carried },
    { rentalCost: 1 },
    0,
    TEN_OFF,
    { type: 'cost', discount: 10 },
    0,
    40,
  ],
])('a ride with %s', (_, originalBill, estimate, userRavoCoin, userCoupon, discount, coins, toPay) => {
  const model = new RideCheckoutEstimateBill({ originalBill, userRavoCoin, userCoupon });
  // With no estimate and no carried coupon there is no estimated bill, so the original one is what
  // the rider pays.
  const bill = model.getExistEstimatedBill(estimate) ?? originalBill;
  expect(model.getCouponDiscount(estimate)).toEqual(discount);
  expect([model.getUsedRavoCoinCost(bill), model.getEstimateBillCost(bill)]).toEqual([coins, toPay]);
});

test('before its coupon a ride has the cost and the minutes that the service has noted', () => {
  const bill = { rentalCost: 40, rentalDurationCeilMin: 10, imei: 'a', userCoupon: carried };
  const before = new RideCheckoutEstimateBill({ originalBill: bill }).getOriginalBillIfEstimated();
  expect(before).toMatchObject({ rentalCost: 50, rentalDurationCeilMin: 20, imei: 'a' });
  // This field is absent from the bill and is filled from the noted 20 minutes.
  expect(before.remainingMinutesToBeAppliedToTotalTime).toBe(20);
});

test('plans and top-ups take coupons and no coins', () => {
  const plan = new PurchaseContractCheckoutEstimateBill({
    originalBill: { contract: { id: 112 }, amount: 499 },
    userCoupon: coupon({ contractFirstMonthReducedPrice: 100 }),
  });
  // 499 before the coupon less the estimated 399.
  expect(plan.getCouponDiscountCost({ amount: 399 })).toBe(100);
  expect(plan.getEstimateBillParams()).toEqual({ contractId: 112, opt: { userCouponId: 4 } });

  const topUpMinutes = { id: 3, minutes: 60, price: 99 };
  const topUp = new PurchaseContractTopUpMinutesCheckoutEstimateBill({
    originalBill: { userContractId: 12, topUpMinutes },
    userCoupon: TEN_OFF,
  });
  expect(topUp.getCouponDiscountCost({ topUpMinutes: { price: 89 } })).toBe(10);
  expect(topUp.getEstimateBillParams()).toEqual({ userContractId: 12, topUpMinutesId: 3, opt: { userCouponId: 4 } });
});
