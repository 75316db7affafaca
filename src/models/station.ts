import type { Scooter, Vehicle } from './machine';
import type { StationRecord } from './records/station';

/** Stations as the app holds them, each with its machines that can be rented. */
export type ScooterStation = StationRecord & { type: 'SCOOTER'; scootersInfo: Scooter[] };
export type VehicleStation = StationRecord & { type: 'VEHICLE'; vehiclesInfo: Vehicle[] };
export type Stations = { scooterStations: ScooterStation[]; vehicleStations: VehicleStation[] };
