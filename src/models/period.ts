import { DateClass, type DateInput } from '@/utils/date';

export type Period = readonly [start: string | null, end: string | null];

/** Milliseconds. No date gives NaN, which is neither before nor after anything: one broken row stops no screen. */
export function instantOf(date: DateInput) {
  if (date == null) return Number.NaN;
  try {
    return new DateClass(date).unixMs;
  } catch {
    return Number.NaN;
  }
}

/** By `createdAt`. Each date is read once: in a long list that is most of the work. */
export function newestFirst<Row extends { createdAt?: DateInput }>(rows: readonly Row[]): Row[] {
  return rows
    .map((row) => ({ row, at: instantOf(row.createdAt) }))
    .sort((a, b) => b.at - a.at)
    .map(({ row }) => row);
}

/** Strictly between: a moment on either bound is outside. */
export function periodContains([start, end]: Period | readonly [], moment: DateInput) {
  const at = instantOf(moment);
  return at > instantOf(start) && at < instantOf(end);
}
