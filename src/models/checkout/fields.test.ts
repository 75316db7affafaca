/*
 * Checks the rows that the ride, plan and fine models show, and the end of a plan's first period.
 * Each model is built from plain records and its value is flattened by linesOf into one line for
 * each group, so a missing, extra or misplaced row fails the comparison. The records at the top
 * are shared by many cases, which spread them and override single fields. Start dates rest on the
 * fixed clock.
 */
import { RidePlan, UserRidePlan } from '../ridePlan';
import { UserContract } from '../userContract';
import type { CheckoutFieldGroup } from './fieldGroup';
import { SuspendedImposeCheckoutFields } from './fineFields';
import * as Plan from './planFields';
import * as Ride from './rideFields';

// Months count from 0, so this is 10 May 2026, 14:05:09 local time. It holds for the whole file:
// plans that start now show this date.
jest.useFakeTimers({ now: new Date(2026, 4, 10, 14, 5, 9) });

/** One line for each group: its title, then its rows. */
const linesOf = ({ value }: { value: CheckoutFieldGroup[] }) =>
  value.map(({ title, children }) => `${title}: ${children.map((row) => `${row.title}=${row.info}`).join(', ')}`);

/**
 * The info is empty, so such a row prints as "coupon=". The expected lines thus show where a model
 * places a row that it was handed, not how the row was made.
 */
const row = (title: string) => ({ title, info: '' });
const rows = {
  ridePlanInfoField: row('rate'),
  couponCheckoutField: row('coupon'),
  couponDiscountField: row('discount'),
  ravoCoinsCheckoutField: row('coins'),
  inArrearsRavoCoinsField: row('owed'),
  ridePlanRemainingMinutesField: row('plan'),
};
/**
 * The empty durations object matters: the second ride lacks it and shows 0 minutes, although its
 * rentalDurationCeilMin is 9.
 */
const costs = { costPerMinDurationsAndCosts: {}, rentalDurationCeilMin: 40 };
/**
 * 90 minutes appear as 1.5 hours in the rows of a pass.
 */
const hourly = { planMinutes: 90, actualPayPrice: 60, details: '{"isHourly":true}' };
const userContract = new UserContract({
  details: JSON.stringify({ startTime: '2026/05/10 13:00:00', endTime: '2026/05/10 14:30:00' }),
  contract: { id: 121, details: '{"descAttrs":{"nickname":"半日"}}' },
});
const user = { points: 0 };
/**
 * The 5 is not printed in any line. The type decides the place of the discount row: among the
 * costs for money, beside the minutes for time.
 */
const money = { type: 'cost', discount: 5 } as const;
const time = { type: 'minutes', discount: 5 } as const;

// The total is the given billCost, not a sum of the rows: without one it is $ 0, even for a ride
// of $ 9. The month's case shows 25 minutes, because remainingMinutesToBeAppliedToTotalTime goes
// before the 40 of rentalDurationCeilMin.
test.each([
  [
    'with a money coupon and coins',
    new Ride.RideCheckoutFields({
      ...rows,
      user,
      bill: { ...costs, rentalCost: 12.5 },
      couponDiscount: money,
      usedRavoCost: 3,
      billCost: 4.5,
    }),
    ['優惠折抵: coupon=', '租用時間: 租用時數=40 分', '費用: rate=, 騎乘費用=$ 12.5, discount=, coins=, 總價=$ 4.5'],
  ],
  [
    'with a minute coupon and coins owed; the service gave no minutes',
    new Ride.RideCheckoutFields({
      ...rows,
      user: { points: -30 },
      bill: { rentalCost: 9, rentalDurationCeilMin: 9 },
      couponDiscount: time,
    }),
    ['優惠折抵: coupon=', '租用時間: 租用時數=0 分, discount=', '費用: rate=, 騎乘費用=$ 9, owed=, 總價=$ 0'],
  ],
  [
    'returned within a minute, without a row for its rate',
    new Ride.SpecialScooterRideCheckoutFields({ bill: { ...costs, rentalCost: 15 } }),
    ['租用時間: 租用時數=40 分', '費用: =, 騎乘費用=$ 0, 總價=$ 0'],
  ],
  [
    'under an hourly pass',
    new Ride.ScooterHourlyContractRideCheckoutFields({
      ...rows,
      user: { points: -30 },
      bill: { ...costs, rentalCost: 6, ridePlan: hourly },
      userContract,
      billCost: 36,
    }),
    [
      '優惠折抵: coupon=',
      '租用時間: 租用時數=40 分',
      '悠遊券內容: 半日方案=$ 60, 有效期間=1.5 小時, 開始時間=2026/05/10 13:00:00, 結束時間=2026/05/10 14:30:00',
      '費用: rate=, 騎乘費用=$ 6, 總價=$ 36',
    ],
  ],
  [
    'covered by the minutes of the month',
    new Ride.ScooterMonthlyContractRideCheckoutFields({
      ...rows,
      user,
      bill: { ...costs, rentalCost: 0, remainingMinutesToBeAppliedToTotalTime: 25 },
      couponDiscount: time,
    }),
    ['優惠折抵: coupon=', '租用時間: 租用時數=25 分, discount=, plan=', '費用: rate=, 額外騎乘費用=$ 0, 總價=$ 0'],
  ],
  [
    'longer than the minutes of the month',
    new Ride.ScooterDeprecatedContractRideCheckoutFields({
      ...rows,
      user,
      userContract,
      bill: { ...costs, rentalCost: 10 },
      billCost: 10,
    }),
    ['優惠折抵: coupon=', '租用時間: 租用時數=40 分, plan=', '費用: rate=, 額外騎乘費用=$ 10, 總價=$ 10'],
  ],
])('a ride %s', (_, fields, expected) => {
  expect(linesOf(fields)).toEqual(expected);
});

const monthly = { planMinutes: 300, actualPayPrice: 499 };
/**
 * These details are an object, while others here are JSON text; the models take both.
 */
const named = { id: 112, details: { descAttrs: { nickname: '輕量' } } };
/**
 * The contract ends on 1 July and the allowance on 30 June, on purpose apart, so that the expected
 * dates tell which of the two a model reads. A top-up ends with the allowance; a reserved month
 * starts when the contract ends, but after an old rent it starts when the allowance ends.
 */
const running = {
  currentUserContract: new UserContract({
    details: JSON.stringify({ startTime: '2026/06/01', endTime: '2026-07-01T10:00:00' }),
  }),
  currentUserRidePlan: new UserRidePlan({ endDate: '2026-06-30T10:00:00', ridePlan: monthly }),
};
const reserved = { reserveContract: named, reserveRidePlan: { planMinutes: 600, actualPayPrice: 899 } };
const coupons = { couponCheckoutField: row('coupon'), couponDiscountField: row('discount'), couponDiscount: money };
const current = '目前方案: 300 分鐘月用量方案=$ 499, 方案時數=300 分, ';
/**
 * The charge falls on the day before the start: 30 June for 1 July.
 */
const fromJuly = '方案時數=600 分, 預計扣款時間=2026/06/30, 啟用時間=2026/07/01 10:00:00';

// A month bought on 10 May runs 30 days, to 9 June, and a pass of 180 minutes ends 3 hours after
// the clock's 14:05:09. When nothing runs, the group of the current plan is left out and the dates
// stay empty. A resumesAt replaces the end of the running contract as the start, which moves the
// charge to 31 July.
test.each([
  [
    'a month',
    new Plan.PurchaseMonthlyContractCheckoutFields({
      ...coupons,
      bill: { contract: named, ridePlan: monthly, amount: 499 },
      billCost: 494,
    }),
    [
      '優惠折抵: coupon=',
      '方案內容: 輕量方案=$ 499, 方案時數=300 分, 開始時間=2026/05/10, 結束時間=2026/06/09 00:00:00',
      '費用: 方案費用=$ 499, discount=, 總價=$ 494',
    ],
  ],
  [
    'a pass',
    new Plan.PurchaseHourlyContractCheckoutFields({
      bill: { contract: named, ridePlan: { ...hourly, planMinutes: 180 }, amount: 60 },
    }),
    [
      '優惠折抵: =',
      '悠遊券內容: 輕量方案=$ 60, 有效期間=3 小時, 開始時間=2026/05/10 14:05:09, 結束時間=2026/05/10 17:05:09',
      '費用: 悠遊券費用=$ 60, 總價=$ 0',
    ],
  ],
  [
    'more minutes',
    new Plan.PurchaseContractTopUpMinutesCheckoutFields({
      ...running,
      ...coupons,
      couponDiscount: time,
      bill: { topUpMinutes: { minutes: 60, price: 99 } },
      billCost: 99,
    }),
    [
      '優惠折抵: coupon=',
      '加值時數: 時數費用=$ 99, 時數加值=60 分, 開始時間=2026/05/10, 結束時間=2026/06/30 10:00:00',
      '費用: 加值費用=$ 99, 總價=$ 99',
    ],
  ],
  [
    'another next month',
    new Plan.ReserveNextMonthlyContractCheckoutFields({ ...running, ...reserved, ...coupons, billCost: 894 }),
    [
      '優惠折抵: coupon=',
      `${current}結束時間=2026/07/01 10:00:00`,
      `欲變更方案: 輕量方案=$ 894, discount=, ${fromJuly}`,
    ],
  ],
  [
    'a month after an old rent',
    new Plan.ReserveNextMonthlyContractFromDeprecatedContractCheckoutFields({ ...running, ...reserved }),
    [
      `${current}合約開始時間=2026/06/01, 合約結束時間=2026/07/01`,
      '欲變更方案: 輕量方案=$ 899, 方案時數=600 分, 預計扣款時間=2026/06/29, 啟用時間=2026/06/30 10:00:00',
    ],
  ],
  [
    'the coupon of a renewal, while nothing runs',
    new Plan.ApplyCouponToNextAutoRenewContractCheckoutFields({ ...reserved, billCost: 899 }),
    ['優惠折抵: =', '續約方案: 輕量方案=$ 899, 方案時數=600 分, 預計扣款時間=, 啟用時間='],
  ],
  [
    'the coupon of a plan that pauses after the running month',
    new Plan.ApplyCouponToNextAutoRenewContractCheckoutFields({
      ...running,
      ...reserved,
      billCost: 899,
      resumesAt: '2026-08-01T00:00:00+08:00',
    }),
    [
      '優惠折抵: =',
      `${current}結束時間=2026/07/01 10:00:00`,
      '續約方案: 輕量方案=$ 899, 方案時數=600 分, 預計扣款時間=2026/07/31, 啟用時間=2026/08/01 00:00:00',
    ],
  ],
  [
    'a fine',
    new SuspendedImposeCheckoutFields({ amount: 500, suspendedImposeReason: '違停' }),
    ['停權內容: 違停=$ 500', '費用: 停權罰金=$ 500, 總價=$ 500'],
  ],
])('%s', (_, fields, expected) => {
  expect(linesOf(fields)).toEqual(expected);
});

// The check runs in the constructor, so building the model throws before value is read. The
// message names the class and the field that is missing.
test('a model is not built without what it needs', () => {
  expect(() => new Ride.ScooterDeprecatedContractRideCheckoutFields({ user, bill: {} })).toThrow(
    'ScooterDeprecatedContractRideCheckoutFields: Did not provide exist userContract!',
  );
  expect(() => new Plan.ReserveNextMonthlyContractCheckoutFields({ currentUserContract: userContract })).toThrow(
    'ReserveNextMonthlyContractCheckoutFields: Did not provide exist currentUserRidePlan!',
  );
});

// 30 days from 30 January reach 1 March, while an old rent goes by the calendar and ends on the
// same day of the next month. February has no 30th, so that rent ends on 1 March, and the result
// is then a text instead of a Date. Callers have to cope with both.
test.each([
  ['a pass', hourly, new Date(2026, 0, 30, 10), new Date(2026, 0, 30, 11, 30)],
  ['a month of 30 days', monthly, new Date(2026, 0, 30, 10), new Date(2026, 2, 1, 10)],
  [
    'an old rent from the 28th',
    { details: '{"deprecated":true}' },
    new Date(2026, 0, 28, 10),
    new Date(2026, 1, 28, 10),
  ],
  ['an old rent from the 30th', { details: '{"deprecated":true}' }, new Date(2026, 0, 30, 10, 20), '2026/03/1 10:20'],
])('the first period of %s', (_, plan, start, end) => {
  expect(Plan.getFirstPeriodEndDate(new RidePlan(plan), start)).toEqual(end);
});
