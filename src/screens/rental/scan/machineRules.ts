import { deviceColumns } from '@/constants/machines';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import type { StationRecord } from '@/models/records/station';
import { type Coordinate, computeDistance } from '@/utils/geo';

type Fleet = { scooters: readonly Scooter[]; vehicles: readonly Vehicle[] };

/** E-motorbikes first. Only the numbers of scooters forgive blanks around them. */
export function findRentDevice(number: string, { scooters, vehicles }: Fleet): Machine | null {
  const scooterNumber = number.trim();
  return (
    vehicles.find(({ EngineLicenseNumber }) => EngineLicenseNumber === number) ??
    scooters.find(({ EngineLicenseNumber }) => EngineLicenseNumber === scooterNumber) ??
    null
  );
}

export const checkEngineLicenseNumberValid = (text: string) => text.split('-').length === 2;

/** The station that the machine stands at. Stations of scooters and of e-motorbikes are numbered apart. */
export function stationIdOf(machine: Machine): number | null {
  return (machine as unknown as Record<string, number | null>)[deviceColumns[machine.type].rentalStationId] ?? null;
}

/** A number alone proves nothing: the rider must stand at the machine's station. */
const NEAR_KM = 0.02;

/** `stations`: those of the machine's type. What isn't known yet is too far. */
export function isRentable(machine: Machine, stations?: readonly StationRecord[], position?: Coordinate | null) {
  const stationId = stationIdOf(machine);
  const station = stations?.find(({ id }) => id === stationId);
  if (!station || !position) return false;
  return computeDistance(station.latitude, station.longitude, position.latitude, position.longitude) < NEAR_KM;
}

/** How the numbers of booked machines are compared: without the first hyphen, in small letters. */
export const normalNumber = (number: string) => number.replace('-', '').toLocaleLowerCase();

/** Of two equally near stations the earlier one. */
export function nearestStationTo<Station extends StationRecord>(position: Coordinate, stations: readonly Station[]) {
  let nearest: { station: Station | null; distance: number } = { station: null, distance: Number.POSITIVE_INFINITY };
  for (const station of stations) {
    const distance = computeDistance(station.latitude, station.longitude, position.latitude, position.longitude);
    if (distance < nearest.distance) nearest = { station, distance };
  }
  return nearest.station;
}
