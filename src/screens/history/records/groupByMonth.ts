import { instantOf } from '@/models/period';
import { DateClass, type DateInput } from '@/utils/date';

export type MonthGroup<Entry> = [month: string, entries: Entry[]];

/** A month stands where its first entry stands, and entries keep their order. Those without a date have no month. */
export function groupByMonth<Entry>(
  entries: readonly Entry[],
  dateOf: (entry: Entry) => DateInput,
): MonthGroup<Entry>[] {
  const months = new Map<string, Entry[]>();
  for (const entry of entries) {
    const date = dateOf(entry);
    const month = Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMChinese;
    const group = months.get(month);
    if (group) group.push(entry);
    else months.set(month, [entry]);
  }
  return [...months];
}
