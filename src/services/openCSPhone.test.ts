/*
 * Checks the edges of the opening hours and a noon on each weekend day.
 */
import { EnvConfig } from '@/constants/environment';
import { customerServiceNumberAt } from './openCSPhone';

test.each([
  ['Tuesday 09:59', [22, 9, 59], 'off'],
  ['Tuesday 10:00', [22, 10, 0], 'open'],
  ['Tuesday 17:59', [22, 17, 59], 'open'],
  ['Tuesday 18:00', [22, 18, 0], 'off'],
  ['Saturday noon', [26, 12, 0], 'off'],
  ['Sunday noon', [27, 12, 0], 'off'],
])('%s', (_, [day, hours, minutes], number) => {
  Object.assign(EnvConfig, { WorkingHoursCS: 'open', OffWorkTimeCS: 'off' });
  // Months count from zero, so 11 is December, whose 22nd is a Tuesday in 2026.
  expect(customerServiceNumberAt(new Date(2026, 11, day, hours, minutes))).toBe(number);
});
