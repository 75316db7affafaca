import { type Machine, Scooter, Vehicle } from '@/models/machine';
import type { ScooterRecord, ScooterStatusRecord, VehicleRecord, VehicleStatusRecord } from '@/models/records/machine';

/** What one load of the machines brings: of each machine what the service knows, and what the unit itself last told. */
export type FleetRows = {
  scooters: ScooterRecord[];
  scooterStatuses: ScooterStatusRecord[];
  vehicles: VehicleRecord[];
  vehicleStatuses: VehicleStatusRecord[];
};
export type Fleet = { scooters: Scooter[]; vehicles: Vehicle[] };

type Kind<M extends Machine, Row extends object> = {
  /** The member by which both rows of a machine and the machine itself are found. */
  id: keyof M & keyof Row;
  build: (fields: Partial<M>) => M;
  /** What a row may tell of a machine. */
  fields: ReadonlySet<string>;
  /** What a later load may change of a machine that is known; the sockets bring the rest. */
  renewed: readonly (keyof M & keyof Row)[];
  /** What the service knows better than the unit. */
  ofService: ReadonlySet<string>;
};

const fieldsOf = ({ type: _, ...fields }: Machine) => new Set(Object.keys(fields));

const RENTAL = ['id', 'accountId', 'isActive', 'lastRentalStartedAt', 'lastPowerOffAt'];

const SCOOTER: Kind<Scooter, ScooterRecord> = {
  id: 'imei',
  build: (fields) => new Scooter(fields),
  fields: fieldsOf(new Scooter()),
  renewed: ['accountId', 'isActive', 'scooterRentalStationId'],
  ofService: new Set([...RENTAL, 'scooterRentalStationId', 'scooterRentalLogId']),
};
const VEHICLE: Kind<Vehicle, VehicleRecord> = {
  id: 'ModemID',
  build: (fields) => new Vehicle(fields),
  fields: fieldsOf(new Vehicle()),
  renewed: ['accountId', 'isActive', 'rentalStationId'],
  ofService: new Set([...RENTAL, 'rentalStationId', 'rentalId']),
};

function buildAll<M extends Machine, Row extends object, Status extends object>(
  { id, build, fields }: Kind<M, Row>,
  rows: Row[],
  statuses: Status[],
) {
  const statusOf = new Map(statuses.map((status) => [(status as unknown as Row)[id], status]));
  return rows.map((row) => {
    const machine = build((statusOf.get(row[id]) ?? {}) as Partial<M>);
    // Faster than spreading both rows into one record first: half as fast again on phones, many times in browsers.
    const open = machine as unknown as Record<string, unknown>;
    for (const field in row) if (fields.has(field)) open[field] = row[field];
    return machine;
  });
}

function renewAll<M extends Machine, Row extends object, Status extends object>(
  kind: Kind<M, Row>,
  known: M[],
  rows: Row[] = [],
  statuses: Status[] = [],
) {
  // Most machines come with the first load.
  if (known.length === 0) return buildAll(kind, rows, statuses);
  const { id, build, fields, renewed, ofService } = kind;
  const rowOf = new Map<unknown, Row>(rows.map((row) => [row[id], row]));
  const statusOf = new Map<unknown, Status>(statuses.map((status) => [(status as unknown as M)[id], status]));
  let isSame = true;

  const machines = known.map((machine) => {
    const row = rowOf.get(machine[id]);
    rowOf.delete(machine[id]);
    const told = [
      ...Object.entries(statusOf.get(machine[id]) ?? {}).filter(
        ([field]) => fields.has(field) && !ofService.has(field) && row?.[field as keyof Row] === undefined,
      ),
      ...(row ? renewed.map((field) => [field, row[field]] as const) : []),
    ];
    const changes = told.filter(([field, value]) => value !== undefined && value !== machine[field as keyof M]);
    if (changes.length === 0) return machine;
    isSame = false;
    return build({ ...machine, ...Object.fromEntries(changes) });
  });
  return isSame && rowOf.size === 0 ? known : [...machines, ...buildAll(kind, [...rowOf.values()], statuses)];
}

/** The fleet after a load: what each machine told last, its holder, state and station renewed; new machines added. */
export function renewFleet(known: Fleet, rows: Partial<FleetRows>): Fleet {
  return {
    scooters: renewAll(SCOOTER, known.scooters, rows.scooters, rows.scooterStatuses),
    vehicles: renewAll(VEHICLE, known.vehicles, rows.vehicles, rows.vehicleStatuses),
  };
}
