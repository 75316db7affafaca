import dayjs, { type ManipulateType, type OpUnitType } from 'dayjs';

export type DateInput = Date | number | string | null | undefined;

/** Year, month and day at the head of a text, with or without marks between them, as the library reads them. */
const CALENDAR_TEXT = /^(\d{4})[-/]?(\d{1,2})[-/]?(\d{1,2})?/;

/** The library reads any digits: those of an instant as some year, and February 31 as a day in March. */
function isNoDate(text: string) {
  // "2024", "202403" and "20240305" are dates; an id or an instant written as text is none.
  if (/^\d+$/.test(text) && text.length % 2 !== 0) return true;
  const parts = CALENDAR_TEXT.exec(text);
  if (!parts) return false;
  const [year, month, day] = [parts[1], parts[2], parts[3] ?? 1].map(Number) as [number, number, number];
  const date = new Date(year, month - 1, day);
  return date.getMonth() !== month - 1 || date.getDate() !== day;
}

const toInstant = (input: DateInput): dayjs.Dayjs =>
  dayjs(typeof input === 'string' && isNoDate(input) ? Number.NaN : input);

const UNITS = /^(year|month|week|day|hour|minute|second|millisecond)s?$/;

/** The app's one date value: every date that a screen shows goes through one of its forms, in local time. */
export class DateClass {
  readonly value: Date;

  constructor(input: DateInput = new Date()) {
    this.checkValidity(input);
    this.value = toInstant(input).toDate();
  }

  checkValidity(input: DateInput): true {
    if (!toInstant(input).isValid()) throw new Error('Invalid input.');
    return true;
  }

  private format(form: string) {
    return dayjs(this.value).format(form);
  }

  get YMD() {
    return this.format('YYYY/MM/DD');
  }

  get MD() {
    return this.format('MM/DD');
  }

  get D() {
    return this.format('DD');
  }

  get YMDHms() {
    return this.format('YYYY/MM/DD HH:mm:ss');
  }

  /** For machines, with the local offset: 2026-05-01T09:30:00+08:00. */
  get ISO() {
    return this.format('YYYY-MM-DDTHH:mm:ssZ');
  }

  get YMDHm() {
    return this.format('YYYY/MM/DD HH:mm');
  }

  get Hm() {
    return this.format('HH:mm');
  }

  get YMDHyphen() {
    return this.format('YYYY-MM-DD');
  }

  get YMDChinese() {
    return this.format('YYYY 年 MM 月 DD 日');
  }

  get YMChinese() {
    return this.format('YYYY 年 M 月');
  }

  get unixMs() {
    return this.value.getTime();
  }

  get unix() {
    return Math.floor(this.unixMs / 1000);
  }

  get isToday() {
    return dayjs(this.value).isSame(dayjs(), 'day');
  }

  year(input: DateInput = this.value) {
    this.checkValidity(input);
    return toInstant(input).year();
  }

  /** Strictly between: a value on either bound is outside. */
  isBetween(start: DateInput, end: DateInput) {
    const [from, to] = [toInstant(start), toInstant(end)];
    if (!from.isValid() || !to.isValid()) throw new Error('startDate or endDate is invalid.');
    return this.unixMs > from.valueOf() && this.unixMs < to.valueOf();
  }

  isBefore(input: DateInput) {
    this.checkValidity(input);
    return this.unixMs < toInstant(input).valueOf();
  }

  isAfter(input: DateInput) {
    this.checkValidity(input);
    return this.unixMs > toInstant(input).valueOf();
  }

  /** Months and years are calendar ones: January 31 and one month is the last day of February. */
  add(unit: string, amount: number): Date {
    if (!UNITS.test(unit)) return this.value;
    return dayjs(this.value)
      .add(amount, unit as ManipulateType)
      .toDate();
  }

  subtract(unit: string, amount: number): Date {
    return this.add(unit, -amount);
  }

  /** Whole units between the two, cut toward zero; negative when the input is the later one. */
  diff(input: DateInput, unit = 'milliseconds') {
    this.checkValidity(input);
    return dayjs(this.value).diff(toInstant(input), unit as OpUnitType);
  }

  isSame(input: DateInput, unit = 'millisecond') {
    this.checkValidity(input);
    return dayjs(this.value).isSame(toInstant(input), unit as OpUnitType);
  }
}
