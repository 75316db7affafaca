/*
 * Checks which rides count towards a month and what they add up to, by sending raw records through
 * getLastTwoMonthsRentalLogs and the summary with a fixed "now". Dates are built from local parts,
 * as in the tested code, so the month borders agree.
 */
import type { RentalLogFields } from '@/models/records/rentalLog';
import { getCurrentMonthRentalLogSummary, getLastTwoMonthsRentalLogs } from './monthlyRides';

/**
 * The cast lets a record with just these two fields pass for a complete one. The bill is JSON
 * text, not an object.
 */
const ride = (startedAt: Date | null, minutes = 10, deviceType = 'Scooter') =>
  ({
    lastRentalStartedAt: startedAt?.toISOString() ?? null,
    bill: JSON.stringify({ deviceType, rentalDurationCeilMin: minutes }),
  }) as unknown as RentalLogFields;
/**
 * The null has to follow the spread to replace the bill made by ride().
 */
const unbilled = { ...ride(new Date(2026, 2, 5)), bill: null };

const MARCH = '2026/03/01 - 04/01';

// Each row has a title, the records, the expected count and the expected minutes. The start alone
// decides: 25 minutes from 23:50 on 31 March count in full, while the same ride from 28 February
// does not count at all.
test.each([
  ['no rides', [], 0, 0],
  ['a ride at the very first instant', [ride(new Date(2026, 2, 1))], 0, 0],
  ['a millisecond later', [ride(new Date(2026, 2, 1, 0, 0, 0, 1))], 1, 10],
  ['the last evening, after midnight of the last day', [ride(new Date(2026, 2, 31, 23, 50), 25)], 1, 25],
  ['begun last month, ended in this one', [ride(new Date(2026, 1, 28, 23, 50), 25)], 0, 0],
  [
    'an e-motorbike, an unknown machine, no bill',
    [ride(new Date(2026, 2, 5), 9, 'IE125'), ride(new Date(2026, 2, 5), 9, 'x'), unbilled],
    0,
    0,
  ],
  [
    'a ride without a start among others',
    [ride(null), ride(new Date(2026, 2, 9), 7), ride(new Date(2026, 2, 3), 5)],
    2,
    12,
  ],
])('this month with %s', (_, records, count, ceilMin) => {
  // The 31st is a hard case: going back a month with the day kept would ask for 31 February and
  // land in March again.
  const [, march] = getLastTwoMonthsRentalLogs(records, new Date(2026, 2, 31, 12));
  expect(getCurrentMonthRentalLogSummary(march)).toEqual({ count, ceilMin, duration: MARCH });
});

test('the previous month over the turn of the year', () => {
  const [december, january] = getLastTwoMonthsRentalLogs([ride(new Date(2025, 11, 24), 8)], new Date(2026, 0, 15));
  expect(getCurrentMonthRentalLogSummary(december)).toEqual({ count: 1, ceilMin: 8, duration: '2025/12/01 - 01/01' });
  expect(january?.rentalLogsTotalTimes).toBe(0);
});
