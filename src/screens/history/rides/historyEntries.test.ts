/*
 * Runs historyEntries and monthsOf on one fixed set of rides and fines, without rendering. The
 * expected lists show unpaid entries first and the newest first after that, with the running
 * scooter ride left out and fines only under ALL.
 */
import type { RentalLogFields } from '@/models/records/rentalLog';
import { RentalLog } from '@/models/rentalLog';
import { type Fine, historyEntries, isRide, monthsOf, type RideFilterKey } from './historyEntries';

/**
 * Months count from 0, so 4 is May.
 */
const day = (date: number) => new Date(2026, 4, date, 12);

const ride = (id: number, on: number, more: Partial<RentalLogFields> = {}) =>
  new RentalLog({
    id,
    scootersInfoId: 1,
    isPaid: true,
    lastRentalStartedAt: day(on),
    createdAt: day(on).toISOString(),
    ...more,
  } as RentalLogFields);
const fine = (id: number, on: number, isSatisfied: boolean) =>
  ({
    id,
    isSatisfied,
    isPaid: isSatisfied,
    startingTime: day(on).toISOString(),
    createdAt: day(on).toISOString(),
  }) as Fine;

/**
 * Ride 2 alone has a contract and ride 4 alone is unpaid. Fine 70 is open, fine 71 is settled.
 */
const known = {
  rentalLogs: [
    ride(1, 1),
    ride(2, 9, { bill: JSON.stringify({ userContractId: 5 }) }),
    ride(3, 10),
    // Numbered like the scooter ride that runs.
    ride(3, 11, { scootersInfoId: undefined, ModemID: 'M3' }),
    ride(4, 2, { isPaid: false }),
  ],
  fines: [fine(70, 3, false), fine(71, 12, true)],
  isPaid: (log: RentalLog) => !!log.isPaid,
};
/**
 * Rides are named by type and number, which tells the two rides numbered 3 apart.
 */
const idsOf = (filter: RideFilterKey, runningScooterRideId: number | null) =>
  historyEntries({ ...known, filter, runningScooterRideId }).map((entry) =>
    isRide(entry) ? `${entry.originRentalLog.machineType} ${entry.originRentalLog.id}` : entry.id,
  );

test.each<[RideFilterKey, number | null, (string | number)[]]>([
  ['ALL', 3, [70, 'SCOOTER 4', 71, 'VEHICLE 3', 'SCOOTER 2', 'SCOOTER 1']],
  ['ALL', null, [70, 'SCOOTER 4', 71, 'VEHICLE 3', 'SCOOTER 3', 'SCOOTER 2', 'SCOOTER 1']],
  ['NORMAL', 3, ['SCOOTER 4', 'VEHICLE 3', 'SCOOTER 1']],
  ['RIDE_PLAN', 3, ['SCOOTER 2']],
])('%s while scooter ride %p runs', (filter, running, ids) => expect(idsOf(filter, running)).toEqual(ids));

test('open fines stand above the months', () => {
  const page = historyEntries({ ...known, filter: 'ALL', runningScooterRideId: null });
  // The empty default lets a missing month fail the expectation below instead of throwing here.
  // Fine 70 is the one entry that the month lacks.
  const [[month, entries] = []] = monthsOf(page);
  expect(month).toBe('2026 年 5 月');
  expect(entries).toHaveLength(page.length - 1);
});
