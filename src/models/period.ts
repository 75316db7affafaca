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

/** Strictly between: a moment on either bound is outside. */
export function periodContains([start, end]: Period | readonly [], moment: DateInput) {
  const at = instantOf(moment);
  return at > instantOf(start) && at < instantOf(end);
}
