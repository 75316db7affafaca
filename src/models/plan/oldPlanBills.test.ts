/*
 * Builds old monthly rents and their rides, and checks the bill lines that oldPlanBillsOf makes of
 * them and whether isOwing sees a debt. Contracts and rides are created from JSON text, so the
 * tests also pass through the parsing in UserContract and RentalLog. A ride belongs to a period
 * when its `userRidePlanId` equals the period's `activatedUserRidePlanId`.
 */
import type { ActivateData, ActivateLog, UserContractDetails } from '../records/contract';
import type { RentalLogFields } from '../records/rentalLog';
import { RentalLog } from '../rentalLog';
import { UserContract } from '../userContract';
import { isOwing, oldPlanBillsOf } from './oldPlanBills';

const DAY_MS = 86_400_000;
/**
 * Dates are relative to the run, because what is billed depends on which periods have begun or
 * ended by now.
 */
const days = (count: number) => new Date(Date.now() + count * DAY_MS).toISOString();

/**
 * A period lasts 30 days: one from -40 ended ten days ago, one from -10 still runs. Period 0 is
 * linked to rides through the id 100, period 1 through 101.
 */
const period = (idx: number, from: number, entry: Partial<ActivateData> = {}): ActivateData => ({
  idx,
  date: days(from),
  isPaid: true,
  isActivated: from <= 0,
  ridePlanDuration: [days(from), days(from + 30)],
  activatedUserRidePlanId: 100 + idx,
  amount: 299,
  lastFour: '4242',
  ...entry,
});

type Owned = { isActive?: boolean; details?: UserContractDetails; activateLogs?: ActivateLog[] };
const contract = (activateDatas: ActivateData[], { isActive = true, details, activateLogs = [] }: Owned = {}) =>
  new UserContract({
    id: 12,
    isActive,
    details: JSON.stringify({ activateDatas, ...details }),
    activateLogs: JSON.stringify(activateLogs),
  });

/**
 * The plan's details are JSON text inside the JSON text of the bill, so they are stringified
 * twice. An undefined cost is dropped from the bill altogether.
 */
const ride = (id: number, userRidePlanId: number, rentalCost: number | undefined, isPaid = false, isHourly = false) =>
  new RentalLog({
    id,
    isPaid,
    bill: JSON.stringify({ userRidePlanId, rentalCost, ridePlan: { details: JSON.stringify({ isHourly }) } }),
  } as RentalLogFields);

// Of three periods only the first is billed: the second is a gift and the third begins in 20 days.
// In '12_3_0' the parts are the contract, the period's `idx` and its position among the billed
// ones.
test('an instalment is billed once its period has begun', () => {
  const gift = period(4, -5, { isGift: true });
  const { all } = oldPlanBillsOf([contract([period(3, -40), gift, period(5, 20)])], []);
  expect(all).toMatchObject([
    { id: '12_3_0', orderId: 'c-12_a-3', name: '訂閱費用', amount: 299, lastFour: '4242', isPaid: true },
  ]);
  // The contract ended 20 days ago, so the period that would have begun 10 days ago isn't billed.
  const terminated = { activateLogs: [{ terminated: { date: days(-20) } }] };
  expect(oldPlanBillsOf([contract([period(0, -40), period(1, -10)], terminated)], []).all).toHaveLength(1);
  // The payment method replaces the card digits, although the period itself has '4242'.
  const byLinePay = { details: { paymentMethod: 'linePay' } };
  expect(oldPlanBillsOf([contract([period(0, -40)], byLinePay)], []).all[0]?.lastFour).toBe('line pay');
});

test('rides beyond the plan: one line for the paid ones of a period, one for the others', () => {
  // Only ride 2 is tied to a card here. It is also the last paid ride of its period, and that one
  // gives the line its digits.
  const paidRentalLogs = [2];
  const owned = contract([period(0, -40), period(1, -10)], {
    activateLogs: [{ payUnpaidContractRentalBill: { paidRentalLogs, lastFour: '1881' } }],
  });
  const rides = [
    ride(1, 100, 30, true),
    ride(2, 100, 12, true),
    ride(3, 100, 5),
    ride(4, 100, undefined, false, true),
    // Its period still runs.
    ride(5, 101, 99),
  ];
  const { all } = oldPlanBillsOf([owned], rides);
  // The first two lines are the instalments. The paid rides add up to 30 + 12 = 42; the unpaid
  // ones to 5, as a missing cost counts as 0, yet both are counted. One hourly ride is enough to
  // mark the line as hourly.
  expect(all.slice(2)).toMatchObject([
    { id: '12_0_true', amount: 42, lastFour: '1881', rentalLogCount: 2, isHourlyRidePlan: false },
    { id: '12_0_false', amount: 5, lastFour: '', rentalLogCount: 2, isHourlyRidePlan: true },
  ]);
});

test.each([
  ['everything paid', [period(0, -40)], [ride(1, 100, 30, true)], 0, false],
  ['an open instalment', [period(0, -40, { isPaid: false })], [], 1, true],
  ['an open ride', [period(0, -40)], [ride(1, 100, 30)], 1, true],
  ['an open ride for nothing, which no payment ever settles', [period(0, -40)], [ride(1, 100, 0)], 1, false],
])('%s', (_, periods, rides, open, owes) => {
  const bills = oldPlanBillsOf([contract(periods)], rides);
  // Counts open lines, not rides. The free ride makes one line of 0 dollars, so something is open
  // while nothing is owed.
  expect(bills.unpaidRidePlans.length + bills.unpaidRentalLogs.length).toBe(open);
  expect(isOwing(bills)).toBe(owes);
});
