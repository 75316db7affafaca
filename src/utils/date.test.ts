/*
 * Pins down how the date value reads input, prints it and calculates with it. One fixed local
 * moment feeds the display, period and difference tests, while two tables of texts go to the
 * constructor to be refused or read.
 */
import { DateClass } from './date';

/**
 * Months count from 0, so 2 is March; the one-digit parts show the padding.
 */
const moment = new Date(2024, 2, 5, 9, 7, 3);

test('writes every display form in local time', () => {
  const date = new DateClass(moment);
  expect([
    date.YMD,
    date.MD,
    date.D,
    date.YMDHms,
    date.YMDHm,
    date.Hm,
    date.YMDHyphen,
    date.YMDChinese,
    date.YMChinese,
  ]).toEqual([
    '2024/03/05',
    '03/05',
    '05',
    '2024/03/05 09:07:03',
    '2024/03/05 09:07',
    '09:07',
    '2024-03-05',
    '2024 年 03 月 05 日',
    '2024 年 3 月',
  ]);
});

// February 31 would roll over to March 2, so its month no longer matches; the digit rows have 13
// and 5 digits, and an odd count is refused.
test.each([
  null,
  'no date',
  '',
  '2024/02/31',
  '2024-02-31T00:00:00',
  '2024-02-30T00:00:00.000Z',
  '1700000000000',
  '12345',
])('refuses %p', (input) => {
  expect(() => new DateClass(input)).toThrow('Invalid input.');
});

test.each([
  ['2024/03/05', new Date(2024, 2, 5)],
  ['2024-3-5 09:07', new Date(2024, 2, 5, 9, 7)],
  ['20240305', new Date(2024, 2, 5)],
  ['2024-03', new Date(2024, 2, 1)],
  ['2024', new Date(2024, 0, 1)],
  ['2024-02-29T16:00:00.000Z', new Date(Date.UTC(2024, 1, 29, 16))],
  ['Tue, 05 Mar 2024 09:07:03 GMT', new Date(Date.UTC(2024, 2, 5, 9, 7, 3))],
])('reads %s', (text, expected) => {
  expect(new DateClass(text).value).toEqual(expected);
});

test('counts both bounds of a period as outside', () => {
  const later = new DateClass(moment).add('hours', 1);
  expect(new DateClass(moment).isBetween(moment, later)).toBe(false);
  expect(new DateClass(later).isBetween(moment, later)).toBe(false);
  expect(new DateClass(new DateClass(moment).add('minute', 1)).isBetween(moment, later)).toBe(true);
  expect(() => new DateClass(moment).isBetween(null, later)).toThrow('startDate or endDate is invalid.');
});

test('cuts differences toward zero', () => {
  const earlier = new DateClass(moment).subtract('minutes', 90);
  // 90 minutes are 1.5 hours; rounding down would turn the reverse, -1.5, into -2.
  expect(new DateClass(moment).diff(earlier, 'hours')).toBe(1);
  expect(new DateClass(earlier).diff(moment, 'hours')).toBe(-1);
});

test('ignores a unit that it does not know, and keeps to the end of a short month', () => {
  expect(new DateClass(moment).add('fortnight', 1)).toEqual(moment);
  // 2024 is a leap year, hence the 29th.
  expect(new DateClass('2024/01/31').add('month', 1)).toEqual(new Date(2024, 1, 29));
});
