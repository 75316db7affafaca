/*
 * Checks the rules of the streak with tables of cases: the seven days of the running cycle, the
 * egg and hint, and the first day for which daily points are requested. The dates are counted back
 * from the current day, so the cases hold on whatever day they run.
 */
import type { RentalLog } from '@/models/rentalLog';
import { DateClass } from '@/utils/date';
import { getComboHpLogsStartDate, ScooterRentalComboMissionInfo } from './comboStatus';

const today = new DateClass();
const dayBefore = (days: number) => new DateClass(today.subtract('day', days)).YMDHyphen;
/**
 * The keys are arbitrary, since only the first value of each entry is read.
 */
const info = (startedDaysAgo: number, points: number[]) =>
  new ScooterRentalComboMissionInfo({
    startedDate: dayBefore(startedDaysAgo),
    hpLogs: points.map((value, index) => ({ [`day${index}`]: value })),
  });

// On the seventh day the last seven points count, so the leading 9 is dropped. On the eighth, 8 %
// 7 = 1 leaves one point, and a new cycle starts with day 8.
test.each([
  ['first day', 0, [3], ['GREEN', 'GREY', 'GREY', 'GREY', 'GREY', 'GREY', 'GREY'], 1, 0],
  [
    'seventh day',
    6,
    [9, 3, 2, 1, 0, 3, 3, 3],
    ['GREEN', 'FROZEN', 'FROZEN', 'BROKEN', 'GREEN', 'GREEN', 'GREEN'],
    1,
    6,
  ],
  ['eighth day', 7, [3, 3, 3, 3, 3, 3, 3, 0], ['BROKEN', 'GREY', 'GREY', 'GREY', 'GREY', 'GREY', 'GREY'], 8, 0],
])('the cycle on the %s', (_, startedDaysAgo, points, feet, firstDay, todayIndex) => {
  const days = info(startedDaysAgo, points).hpLogs;
  expect(days.map(({ foot }) => foot)).toEqual(feet);
  expect(days[0]).toMatchObject({ day: firstDay });
  expect(days.findIndex(({ isToday }) => isToday)).toBe(todayIndex);
  expect(days[todayIndex]?.date).toBe(today.YMDHyphen);
});

// Yesterday's record is 12. Only 13 beats it, and then even -1 hearts don't matter; a missing
// record counts as 0.
test.each([
  [13, -1, 'SUPER', '連擊創新高！'],
  [12, 2, 'FULL', '每天騎乘，拿獎勵！'],
  [12, 0, 'FULL', '喔不，正在失去連擊'],
  [12, -1, 'BROKEN', '趕快騎乘增加連擊！'],
  [undefined, 5, 'FULL', '每天騎乘，拿獎勵！'],
])('record %s with %s hearts shows the egg %s', (maxCmobo, stars, egg, hint) => {
  const combo = new ScooterRentalComboMissionInfo({ maxCmobo, stars });
  expect([combo.getEggStyle({ yesterdayMaxCombo: 12 }), combo.getHintStatus({ yesterdayMaxCombo: 12 })]).toEqual([
    egg,
    hint,
  ]);
});

// Of rides 2, 10 and 20 days back, 10 is the latest at least seven days old. The start of the
// missions is the limit.
test.each([
  ['no rides', 30, [], 30],
  ['the missions began this week', 3, [2, 10], 3],
  ['a ride ten days back', 30, [2, 10, 20], 10],
  ['rides of this week only', 30, [1, 6], 30],
  ['an old ride from before the missions', 30, [1, 40], 30],
])('daily points are asked for from: %s', (_, missions, rides, expected) => {
  const logs = rides.map((days) => ({ lastRentalStartedAt: `${dayBefore(days)} 00:00:00` }) as unknown as RentalLog);
  expect(getComboHpLogsStartDate(dayBefore(missions), today.YMDHyphen, logs)).toBe(dayBefore(expected));
});
