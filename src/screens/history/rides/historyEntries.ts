import type { PenaltyRecord } from '@/models/records/account';
import type { RentalLog } from '@/models/rentalLog';
import { type RideEntry, sortByPayStatus } from '@/models/rentalLogPayStatus';
import { groupByMonth, type MonthGroup } from '../records/groupByMonth';

export type Fine = PenaltyRecord & { isPaid: boolean };
export type HistoryEntry = RideEntry | Fine;

export const isRide = (entry: HistoryEntry): entry is RideEntry => 'payStatus' in entry;
export const isOpenFine = (entry: HistoryEntry): entry is Fine => !isRide(entry) && !entry.isSatisfied;

type RideFilter = { name: string; keeps: (ride: RentalLog) => boolean; hasFines?: true };

export const RIDE_FILTERS = {
  ALL: { name: '全部', keeps: () => true, hasFines: true },
  NORMAL: { name: '一般騎乘', keeps: ({ isBetweenContract }) => !isBetweenContract },
  RIDE_PLAN: { name: '方案騎乘', keeps: ({ isBetweenContract }) => isBetweenContract },
} satisfies Record<string, RideFilter>;
export type RideFilterKey = keyof typeof RIDE_FILTERS;

type Known = {
  rentalLogs: readonly RentalLog[];
  fines: readonly Fine[];
  filter: RideFilterKey;
  /** The scooter that the rider is on names its ride. An e-motorbike names none, so its ride is listed. */
  runningScooterRideId: number | null | undefined;
  isPaid: (ride: RentalLog) => boolean;
};

/** All that a filter lists: what is to be paid first, then the newest. */
export function historyEntries({ rentalLogs, fines, filter, runningScooterRideId, isPaid }: Known): HistoryEntry[] {
  const { keeps, hasFines }: RideFilter = RIDE_FILTERS[filter];
  const rides = rentalLogs
    .filter((ride) => !(ride.machineType === 'SCOOTER' && ride.id === runningScooterRideId) && keeps(ride))
    .map((ride): RideEntry => ({ originRentalLog: ride, payStatus: { isPaid: isPaid(ride) } }));
  return sortByPayStatus<HistoryEntry>([...rides, ...(hasFines ? fines : [])]);
}

/** The page by months. Open fines stand above it. */
export const monthsOf = (page: readonly HistoryEntry[]): MonthGroup<HistoryEntry>[] =>
  groupByMonth(
    page.filter((entry) => !isOpenFine(entry)),
    (entry) => (isRide(entry) ? entry.originRentalLog.lastRentalStartedAt : entry.startingTime),
  );
