import { type EntryKey, queryClient, readEntry, writeEntry } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import type { RentalLogFields, RentalLogRecord } from '@/models/records/rentalLog';
import { RentalStations } from '@/models/rentalLog';
import type { Stations } from '@/models/station';
import { rowsOf } from './rowsOf';

export const RENTAL_LOGS: EntryKey<RentalLogFields[]> = ['user', 'rentalLogs'];
export const LAST_RENTAL_LOG: EntryKey<RentalLogFields[]> = ['user', 'last', 'rentalLogs'];

/** After this long a ride is shown without the names of its stations. */
const PATIENCE_MS = 3_000;

/** E-motorbike rides come without the member; a scooter ride may have it empty. */
export const isScooterRentalLog = ({ scootersInfoId }: Pick<RentalLogRecord, 'scootersInfoId'>) =>
  scootersInfoId !== undefined;

function knownStations() {
  const stations = readEntry<Partial<Stations>>(STATIONS);
  return stations?.scooterStations?.length || stations?.vehicleStations?.length ? stations : null;
}

/** The stations, as soon as they are there; null when they don't come in time. */
function stationsSoon(): Promise<Partial<Stations> | null> {
  const known = knownStations();
  if (known) return Promise.resolve(known);
  return new Promise((resolve) => {
    const finish = (stations: Partial<Stations> | null) => {
      stopWatching();
      clearTimeout(timer);
      resolve(stations);
    };
    const timer = setTimeout(() => finish(null), PATIENCE_MS);
    const stopWatching = queryClient.getQueryCache().subscribe(() => {
      const stations = knownStations();
      if (stations) finish(stations);
    });
  });
}

function finderOf({ scooterStations, vehicleStations }: Partial<Stations>) {
  const stations = new RentalStations({
    scooterRentalStations: scooterStations,
    vehicleRentalStations: vehicleStations,
  });
  return (isScooter: boolean, id: number | null | undefined) =>
    isScooter ? stations.findScooterRentalStation(id) : stations.findVehicleRentalStation(id);
}

/** The service's rides with their stations found and their times read. */
export async function ridesWithStations(request: Promise<{ data: RentalLogRecord[] }>): Promise<RentalLogFields[]> {
  const records = await rowsOf(request);
  const find = finderOf((await stationsSoon()) ?? {});
  return records.map((record) => {
    const isScooter = isScooterRentalLog(record);
    return {
      ...record,
      startStation: find(isScooter, record.startStationId),
      endStation: find(isScooter, record.endStationId),
      lastRentalStartedAt: new Date(record.lastRentalStartedAt),
      lastRentalEndedAt: record.lastRentalEndedAt ? new Date(record.lastRentalEndedAt) : null,
    };
  });
}

/** For rides that were loaded before the stations. */
export function findStationsOfRides(stations: Stations) {
  const find = finderOf(stations);
  // Written again, the last ride would join the history as it was when it was loaded.
  const key = readEntry(RENTAL_LOGS) ? RENTAL_LOGS : LAST_RENTAL_LOG;
  const rides = readEntry(key);
  let isSame = true;
  const completed = rides?.map((ride) => {
    const isScooter = isScooterRentalLog(ride);
    const startStation = ride.startStation ?? find(isScooter, ride.startStationId);
    const endStation = ride.endStation ?? find(isScooter, ride.endStationId);
    if (startStation === ride.startStation && endStation === ride.endStation) return ride;
    isSame = false;
    return { ...ride, startStation, endStation };
  });
  if (completed && !isSame) writeEntry(key, completed);
}
