/*
 * Turns raw rental records into figures for the previous and the current month. The records become
 * rides, are cut into months by their start and reduced to billed scooter rides; each month is
 * then held by a RentalLogsBarChartGenerator, which counts rides and adds up minutes on demand.
 * The summary function reads one such month and gives the plain values for display.
 */
import { deviceTypeMap } from '@/constants/machines';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { type RentalLog, RentalLogsFactory } from '@/models/rentalLog';
import { type DateRange, RentalLogs } from '@/models/rentalLogs';
import { DateClass } from '@/utils/date';

/** The figures of one calendar month. */
export class RentalLogsBarChartGenerator {
  readonly firstDay: Date;
  readonly rentalLogs: RentalLog[];
  /**
   * Both maps are keyed by the JSON text of the range. Minutes are kept by range alone, so the
   * array of rides must not be changed once they have been asked for.
   */
  private readonly cache = {
    rentalLogsByDurations: new Map<string, { from: RentalLog[]; result: RentalLog[] }>(),
    rentalLogsCeilMin: new Map<string, number>(),
  };

  constructor({ firstDay, rentalLogs }: { firstDay: Date; rentalLogs?: RentalLog[] }) {
    if (!firstDay) throw new Error('A month needs its first day.');
    this.firstDay = firstDay;
    this.rentalLogs = rentalLogs ?? [];
  }

  /** The next month's first day: the month's end, itself outside. */
  get lastDay() {
    // Date carries a month index of 12 into the next year: 2025/12/01 gives 2026/01/01.
    return new DateClass(new Date(this.firstDay.getFullYear(), this.firstDay.getMonth() + 1, 1)).YMD;
  }

  get rentalLogsTotalTimes() {
    return this.rentalLogs.length;
  }

  get rentalLogsTotalCeilMins() {
    // This range reaches to the next month's first day, but getLastTwoMonthsRentalLogs has already
    // cut the rides to their own month.
    return this.getRentalLogsCeilMin([this.firstDay, this.lastDay]);
  }

  getRentalLogsByDuration(range: DateRange, rentalLogs: RentalLog[] = []) {
    const key = JSON.stringify(range);
    const known = this.cache.rentalLogsByDurations.get(key);
    // The key names the range and not the rides, so a stored result is valid only for the very
    // same array. A call that relies on the default gets a new empty array and is computed afresh.
    if (known?.from === rentalLogs) return known.result;
    const result = new RentalLogs(rentalLogs).getFilteredByDuration(range).value;
    this.cache.rentalLogsByDurations.set(key, { from: rentalLogs, result });
    return result;
  }

  getRentalLogsCeilMin(range: DateRange) {
    const key = JSON.stringify(range);
    // With ?? a stored total of 0 counts as known; || would compute it again each time.
    const minutes =
      this.cache.rentalLogsCeilMin.get(key) ??
      new RentalLogs(this.getRentalLogsByDuration(range, this.rentalLogs)).totalCeilMin;
    this.cache.rentalLogsCeilMin.set(key, minutes);
    return minutes;
  }
}

/**
 * A ride without a bill, or with a device type the map doesn't know, is no scooter ride and drops
 * out.
 */
const isScooterRide = ({ billObject }: RentalLog) => deviceTypeMap[billObject?.deviceType ?? ''] === 'SCOOTER';

/** The billed scooter rides of the previous month and of this one. A ride belongs to the month in which it began. */
export function getLastTwoMonthsRentalLogs(records: RentalLogFields[] | null | undefined, now = new Date()) {
  const rides = new RentalLogs(RentalLogsFactory.createRentalLogs(records));
  return [-1, 0].map((offset) => {
    // The day is fixed at 1, so a "now" on the 31st can't spill into another month. Month -1 is
    // carried back: in January 2026 it gives 1 December 2025.
    const firstDay = new Date(now.getFullYear(), now.getMonth() + offset, 1);
    // One millisecond before the next month: for March 2026 that is 31 March, 23:59:59.999. A
    // plain last day would mean its midnight and lose the rides of that day.
    const lastInstant = new Date(now.getFullYear(), now.getMonth() + offset + 1, 1, 0, 0, 0, -1);
    const ofMonth = rides.getFilteredByDuration([firstDay, lastInstant]);
    return new RentalLogsBarChartGenerator({ firstDay, rentalLogs: ofMonth.value.filter(isScooterRide) });
  });
}

/** What the card says. Its range ends on the first day of the next month. */
export function getCurrentMonthRentalLogSummary(month: RentalLogsBarChartGenerator | undefined) {
  // The case of a caller whose months are not computed yet.
  if (!month) return { count: 0, ceilMin: 0, duration: '' };
  return {
    count: month.rentalLogsTotalTimes,
    ceilMin: month.rentalLogsTotalCeilMins,
    duration: `${new DateClass(month.firstDay).YMD} - ${new DateClass(month.lastDay).MD}`,
  };
}
