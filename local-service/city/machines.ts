import type {
  MachineType,
  ScooterRecord,
  ScooterStatusRecord,
  VehicleRecord,
  VehicleStatusRecord,
} from '@/models/records/machine';
import type { StationRecord } from '@/models/records/station';
import { pick, type Random } from '../random';
import { HOME, isOf, NORTH_LAKE } from './stations';

/** A machine of either kind; the rows below give it the names that the service uses for its kind. */
export type Machine = {
  type: MachineType;
  id: number;
  /** What the machine's unit is known by: a scooter's imei, an e-motorbike's modem id. */
  unit: string;
  plate: string;
  model: string;
  power: number;
  latitude: number;
  longitude: number;
  stationId: number | null;
  accountId: number | null;
  /** The ride that runs; of a scooter also the last one that is over. */
  rideId: number | null;
  isActive: boolean;
  lastRentalStartedAt: string | null;
  lastPowerOffAt: string | null;
  /** The unit does not answer. */
  isOffline?: boolean;
  /** Answers this code to a booking, a rent, or once to a return. */
  refuses?: Partial<Record<'book' | 'rent' | 'return', string>>;
  /** JSON text of the scooter's e-fence record. */
  eFenceStatus?: string;
};

const MODELS: Record<MachineType, string[]> = {
  SCOOTER: ['c5', 'c5', '103pg', 'wgt'],
  VEHICLE: ['EM100', 'EM25', 'IE125'],
};
const PLATES: Record<MachineType, string> = { SCOOTER: 'RS', VEHICLE: 'RM' };
const number = (value: number, length: number) => String(value).padStart(length, '0');

function build(type: MachineType, id: number, station: StationRecord, random: Random): Machine {
  return {
    type,
    id,
    unit: type === 'SCOOTER' ? `86${number(id, 13)}` : `RM${number(id, 8)}`,
    plate: `${PLATES[type]}-${number(id, 4)}`,
    model: pick(random, MODELS[type]),
    power: 35 + Math.floor(random() * 66),
    latitude: station.latitude + (random() - 0.5) * 0.0002,
    longitude: station.longitude + (random() - 0.5) * 0.0002,
    stationId: station.id,
    accountId: null,
    rideId: null,
    isActive: true,
    lastRentalStartedAt: null,
    lastPowerOffAt: null,
  };
}

/** Refusals to look at: one machine each, all at the last scooter station of the riders' town. */
const REFUSALS: NonNullable<Machine['refuses']>[] = [
  ...['SCOOTER_OUT_OF_SERVICE', 'SCOOTER_CONNECTION_DROPPED', 'BATTERY_POWER_TOO_LOW'],
  ...['RENTED_BY_OTHERS', 'BOOKED_BY_OTHERS', 'BOOKED', 'RENTED_BY_ME', 'ALREADY_RENT'],
  ...['HAS_UNPAID_RIDE', 'HAS_UNPAID_USER_CONTRACT', 'HAS_UNCHECKOUT_MACHINE'],
  ...['SCOOTER_NOT_FOUND', 'ACCOUNT_NOT_FOUND', 'ACCOUNT_NO_EMAIL'],
].map((code): NonNullable<Machine['refuses']> => ({ book: code, rent: code }));
REFUSALS.push(
  ...[
    'SCOOTER_NOT_FOUND',
    'ACCOUNT_NOT_FOUND',
    'NO_RENTAL_LOG',
    'Can not return, because of no position',
    'Can not return, because of distance between too far',
    '還車時間過長，請重新還車',
  ].map((code) => ({ return: code })),
);

const SHARES = { vehicles: 0.15, ofNorthLake: 0.1 };

/** First those of the riders' town: seeded riders take their machines from the front of the fleet. */
function spread(type: MachineType, count: number, stations: StationRecord[], random: Random) {
  const [home, away] = [HOME, NORTH_LAKE].map((town) => stations.filter((station) => isOf(town, station)));
  const awayFrom = Math.round(count * (1 - SHARES.ofNorthLake));
  return Array.from({ length: count }, (_, index) =>
    build(type, index + 1, pick(random, (index < awayFrom ? home : away) ?? []), random),
  );
}

export function buildMachines(
  count: number,
  { scooters, vehicles }: { scooters: StationRecord[]; vehicles: StationRecord[] },
  random: Random,
): Machine[] {
  const vehicleCount = Math.round(count * SHARES.vehicles);
  const lastStation = scooters.findLast((station) => isOf(HOME, station)) as StationRecord;
  const others = scooters.filter((station) => station !== lastStation);
  const ordinary = spread('SCOOTER', count - vehicleCount - REFUSALS.length, others, random);
  const refusing = REFUSALS.map((refuses, index) => ({
    ...build('SCOOTER', ordinary.length + index + 1, lastStation, random),
    plate: `NO-${number(index + 1, 4)}`,
    refuses,
  }));
  return [...ordinary, ...refusing, ...spread('VEHICLE', vehicleCount, vehicles, random)];
}

export const scooterRow = (machine: Machine): ScooterRecord => ({
  id: machine.id,
  imei: machine.unit,
  EngineLicenseNumber: machine.plate,
  VehicleModel: machine.model,
  accountId: machine.accountId,
  isActive: machine.isActive,
  scooterRentalStationId: machine.stationId,
  scooterRentalLogId: machine.rideId,
  lastRentalStartedAt: machine.lastRentalStartedAt,
  lastPowerOffAt: machine.lastPowerOffAt,
});

export const scooterStatusRow = (machine: Machine): ScooterStatusRecord => ({
  imei: machine.unit,
  power: machine.power,
  latitude: machine.latitude,
  longitude: machine.longitude,
});

export const vehicleRow = (machine: Machine): VehicleRecord => ({
  id: machine.id,
  ModemID: machine.unit,
  EngineLicenseNumber: machine.plate,
  VehicleModel: machine.model,
  accountId: machine.accountId,
  isActive: machine.isActive,
  rentalStationId: machine.stationId,
  rentalId: machine.rideId,
  lastRentalStartedAt: machine.lastRentalStartedAt,
  lastPowerOffAt: machine.lastPowerOffAt,
});

export const vehicleStatusRow = (machine: Machine): VehicleStatusRecord => ({
  ModemID: machine.unit,
  BMS_Batt_SOC: machine.power,
  Latitude: machine.latitude,
  Longitude: machine.longitude,
});

/** All that the service tells of a machine, in one row. */
export const wholeRow = (machine: Machine) =>
  machine.type === 'SCOOTER'
    ? { ...scooterRow(machine), ...scooterStatusRow(machine) }
    : { ...vehicleRow(machine), ...vehicleStatusRow(machine) };
