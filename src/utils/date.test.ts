import { DateClass } from './date';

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

test.each([null, 'no date', '', '2024/02/31'])('refuses %p', (input) => {
  expect(() => new DateClass(input)).toThrow('Invalid input.');
});

test('reads its own short form as local midnight', () => {
  expect(new DateClass('2024/03/05').value).toEqual(new Date(2024, 2, 5));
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
  expect(new DateClass(moment).diff(earlier, 'hours')).toBe(1);
  expect(new DateClass(earlier).diff(moment, 'hours')).toBe(-1);
});

test('ignores a unit that it does not know, and keeps to the end of a short month', () => {
  expect(new DateClass(moment).add('fortnight', 1)).toEqual(moment);
  expect(new DateClass('2024/01/31').add('month', 1)).toEqual(new Date(2024, 1, 29));
});
