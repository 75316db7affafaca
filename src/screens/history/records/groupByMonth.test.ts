/*
 * Checks that months come out in the order in which their first dates appear, not sorted, and that
 * a missing date lands under an empty month.
 */
import { groupByMonth } from './groupByMonth';

test.each<[string, (string | null)[], [string, number][]]>([
  ['nothing', [], []],
  [
    'an old debt on top brings its whole month along',
    ['2026-03-09', '2026-05-20', '2026-04-30', '2026-03-02'],
    [
      ['2026 年 3 月', 2],
      ['2026 年 5 月', 1],
      ['2026 年 4 月', 1],
    ],
  ],
  [
    'the same month of two years',
    ['2026-01-01', '2025-01-31'],
    [
      ['2026 年 1 月', 1],
      ['2025 年 1 月', 1],
    ],
  ],
  ['no date', [null], [['', 1]]],
])('months: %s', (_, dates, months) => {
  // Only the sizes of the groups are compared.
  expect(groupByMonth(dates, (date) => date).map(([month, entries]) => [month, entries.length])).toEqual(months);
});
