/*
 * Checks that a month takes in its first and last millisecond but not their neighbours, and that a
 * pause ends on a day that exists.
 */
import { RentalLog } from '@/models/rentalLog';
import { RentalLogs } from '@/models/rentalLogs';
import { monthOf, resumeDateOf } from './dates';

test('the rides of this month are those from its first moment to its last', () => {
  const begun = [
    '2026-04-30T23:59:59.999',
    '2026-05-01T00:00:00.000',
    '2026-05-31T23:59:59.999',
    '2026-06-01T00:00:00.000',
  ];
  // The place in the list is the id, so the expected [1, 2] are the two moments of May.
  const logs = begun.map((at, id) => new RentalLog({ id, lastRentalStartedAt: new Date(at).toISOString() } as never));
  const { value } = new RentalLogs(logs).getFilteredByDuration(monthOf(new Date('2026-05-15T12:00:00')));
  expect(value.map(({ id }) => id)).toEqual([1, 2]);
});

// Two months after 31 December would be 31 February, so the day falls back to the 28th.
test.each([
  ['2026/04/30', 1, '2026/05/30'],
  ['2026/12/31', 2, '2027/02/28'],
])('a pause from %s goes on after %i months', (end, months, expected) => {
  expect(resumeDateOf(end, months)).toBe(expected);
});
