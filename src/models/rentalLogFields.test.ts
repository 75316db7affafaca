/*
 * Checks which rows stand in which group for rides paid in different ways, comparing groups by the
 * titles of their rows. Each case gives part of a bill and the payment options that differ; these
 * are spread over the shared rows and a base bill, so a case lists just what matters to it.
 */
import type { DiscountInfo } from './coupon';
import type { RideBill } from './records/rideBill';
import { RentalLogFields } from './rentalLogFields';

const row = (title: string) => ({ title });
/**
 * The null couponDiscount stands for a ride without a discount. A case replaces it because `paid`
 * is spread after these rows.
 */
const rows = {
  billCost: 70,
  couponDiscount: null,
  ridePlanInfoField: row('費率'),
  ridePlanRemainingMinutesField: row('方案時數'),
  couponDiscountField: row('優惠券折抵'),
  ravoCoinsCheckoutField: row('咘幣折抵'),
  inArrearsRavoCoinsField: row('待補咘幣'),
  couponCheckoutField: row('優惠券'),
};
const coupon = { userCoupon: { id: 3 } } as RideBill;

test.each<
  [string, RideBill, { couponDiscount?: DiscountInfo; userRavoCoin?: number; usedRavoCost?: number }, string[][]]
>([
  ['coins', {}, { userRavoCoin: 30, usedRavoCost: 30 }, [['租用時數'], ['費率', '騎乘費用', '咘幣折抵', '總價']]],
  ['owed coins', {}, { userRavoCoin: -20 }, [['租用時數'], ['費率', '騎乘費用', '待補咘幣', '總價']]],
  [
    'a coupon on the price',
    coupon,
    { couponDiscount: { type: 'cost', discount: 16 } },
    [['優惠券'], ['租用時數'], ['費率', '騎乘費用', '優惠券折抵', '總價']],
  ],
  [
    'a coupon on the minutes, and a plan',
    { ...coupon, userRidePlanId: 4 },
    { couponDiscount: { type: 'minutes', discount: 5 } },
    [['優惠券'], ['租用時數', '優惠券折抵', '方案時數'], ['費率', '騎乘費用', '總價']],
  ],
])('a ride paid with %s', (_, bill, paid, titles) => {
  const { value } = new RentalLogFields({
    ...rows,
    ...paid,
    bill: { rentalCost: 100, rentalDurationCeilMin: 12, ...bill },
  });
  expect(value.map(({ children }) => children.map(({ title }) => title))).toEqual(titles);
  // Rows made by `row` carry no info, so the check asks that the three texts occur somewhere, in
  // whatever order, and lets the undefined ones pass.
  const infos = value.flatMap(({ children }) => children).map(({ info }) => info);
  expect(infos).toEqual(expect.arrayContaining(['12 分', '$ 100', '$ 70']));
});

test('without a bill there is nothing to tell', () => {
  expect(() => new RentalLogFields({ ...rows, bill: null })).toThrow('RentalLogFields: Did not provide exist bill!');
});
