import { instantOf } from '@/models/period';
import type { UserContractDetails } from '@/models/records/contract';
import { DateClass } from '@/utils/date';

/** To the second; empty where it isn't known. */
export const startOfNextPeriod = ({ startTime }: UserContractDetails) =>
  Number.isNaN(instantOf(startTime)) ? '' : new DateClass(startTime).YMDHms;

/** The day on which a paused plan goes on, as a text: it begins at midnight. */
export const resumeDateOf = (endDate: string, months: number) =>
  new DateClass(new DateClass(endDate).add('month', months)).YMD;

/** On foot the way takes three times as long. */
export const computeSavedMinutesByRideMinutes = (rideMinutes: number) => rideMinutes * 2;

/** From just before its first moment until just after its last: rides on either bound count. */
export function monthOf(now: Date): [Date, Date] {
  const [year, month] = [now.getFullYear(), now.getMonth()];
  return [new Date(year, month, 1, 0, 0, 0, -1), new Date(year, month + 1, 1)];
}
