/*
 * Checks the choice of a plan by its distance in minutes, and the edges of the seven-day sum, on
 * records with only a few fields filled in.
 */
import type { PlanWithContracts } from '@/models/records/contract';
import { RentalLog } from '@/models/rentalLog';
import { billedRidesOf, minutesOfLastWeek, recommendedPlan } from './recommendedPlan';

const plan = (planMinutes: number, details = {}) =>
  ({
    id: planMinutes,
    planMinutes,
    isActive: true,
    isVisible: true,
    details,
    contracts: [{ details: {} }],
  }) as unknown as PlanWithContracts;

// At 95, 120 is 25 away and 60 is 35 away. At 90 both are 30 away, and 120 wins in either order.
test.each([
  [95, [60, 120, 300], 120],
  [90, [60, 120], 120],
  [90, [120, 60], 120],
  [0, [300, 60], 60],
  [95, [], undefined],
])('for %i minutes, of the plans %j', (minutes, plans, expected) => {
  // Its distance is 0, so it would win if hourly plans were not filtered out.
  const hourly = plan(minutes, { isHourly: true });
  expect(recommendedPlan([hourly, ...plans.map((size) => plan(size))], minutes)?.planMinutes).toBe(expected);
});

test('the minutes of the last seven days, as far as they were billed', () => {
  const now = new Date('2024-05-10T12:00:00').getTime();
  const ride = (lastRentalStartedAt: string, minutes?: number) =>
    new RentalLog({
      lastRentalStartedAt,
      bill: minutes && JSON.stringify({ rentalDurationCeilMin: minutes }),
    } as never);
  // The first began exactly seven days before `now` and is out, the last has no bill: 10 + 20 =
  // 30.
  const rides = [
    ride('2024-05-03T12:00:00', 1),
    ride('2024-05-03T12:00:01', 10),
    ride('2024-05-09T08:00:00', 20),
    ride('2024-05-09T09:00:00'),
  ];
  expect(minutesOfLastWeek(billedRidesOf(rides), now)).toBe(30);
});
