import type { Machine, Scooter, Vehicle } from './machine';
import type { StationRecord } from './records/station';

/** Stations as the app holds them, each with its machines that can be rented. */
export type ScooterStation = StationRecord & { type: 'SCOOTER'; scootersInfo: Scooter[] };
export type VehicleStation = StationRecord & { type: 'VEHICLE'; vehiclesInfo: Vehicle[] };
export type Stations = { scooterStations: ScooterStation[]; vehicleStations: VehicleStation[] };
export type Station = ScooterStation | VehicleStation;

/** The machines that can be rented there. */
export const machinesAt = (station: Partial<ScooterStation> | Partial<VehicleStation>): readonly Machine[] =>
  ('scootersInfo' in station ? station.scootersInfo : 'vehiclesInfo' in station ? station.vehiclesInfo : null) ?? [];

/** What riders ask of a station: how many machines they can take there, and into how many bays they can return one. */
export function stationFigures(station: Partial<ScooterStation> | Partial<VehicleStation>) {
  const machines = machinesAt(station).length;
  return { machines, bays: Math.max(0, (station.totalParkingSpace ?? 0) - machines) };
}
