/*
 * Puts four rides through the narrowing and summing of a ride set: two with minutes and plan 5,
 * one without a bill, and one with a bill but neither start nor minutes. Results are compared by
 * ride id, which also shows that the order is kept.
 */
import type { RentalLogFields } from './records/rentalLog';
import { RentalLogsFactory } from './rentalLog';
import { RentalLogs } from './rentalLogs';

const ride = (id: number, startedAt: string | null, bill: object | null = null) =>
  ({ id, lastRentalStartedAt: startedAt, bill: bill && JSON.stringify(bill) }) as unknown as RentalLogFields;

const logs = new RentalLogs(
  RentalLogsFactory.createRentalLogs([
    ride(1, new Date(2026, 2, 1).toISOString(), { rentalDurationCeilMin: 7, userRidePlanId: 5 }),
    ride(2, new Date(2026, 2, 31, 0, 1).toISOString(), {
      rentalDurationCeilMin: 12,
      userRidePlanId: 5,
      remainingMinutesToBeAppliedToTotalTime: 3,
    }),
    ride(3, new Date(2026, 2, 15).toISOString()),
    ride(4, null, { userRidePlanId: 6, remainingMinutesToBeAppliedToTotalTime: 0 }),
  ]),
);
const ids = ({ value }: RentalLogs) => value.map(({ id }) => id);

// Both bounds are exclusive and a date without a time is its midnight: ride 1 starts exactly on
// the lower bound, ride 2 one minute past the upper one.
test.each([
  [
    'a month by its days: midnight rides of the first day and all of the last day are out',
    '2026/03/01',
    '2026/03/31',
    [3],
  ],
  ['bounds in either order', new Date(2026, 3, 1), new Date(2026, 1, 1), [1, 2, 3]],
  ['a bound that is no date', '2026/03/01', null, []],
])('rides within %s', (_, from, to, expected) => {
  expect(ids(logs.getFilteredByDuration([from, to]))).toEqual(expected);
});

// The sum is 7 + 12, with 0 for the rides lacking minutes. An undefined plan id does not pick up
// ride 3, since a ride needs a bill to match.
test('bills: minutes are summed, rides are found by plan', () => {
  expect(logs.totalCeilMin).toBe(19);
  expect(ids(logs.rentalLogsExistBill)).toEqual([1, 2, 4]);
  expect(ids(logs.getFilteredByUserRidePlanId(5).rentalLogsAppliedRidePlanMinutes)).toEqual([2]);
  expect(ids(logs.getFilteredByUserRidePlanId(undefined))).toEqual([]);
});
