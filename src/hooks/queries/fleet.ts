import { type Machine, Scooter, Vehicle } from '@/models/machine';
import type { ScooterRecord, ScooterStatusRecord, VehicleRecord, VehicleStatusRecord } from '@/models/records/machine';

/** What one load of the machines brings: of each machine what the service knows, and what the unit itself last told. */
export type FleetRows = {
  scooters: ScooterRecord[];
  scooterStatuses: ScooterStatusRecord[];
  vehicles: VehicleRecord[];
  vehicleStatuses: VehicleStatusRecord[];
};
export type Fleet = { scooters: Scooter[]; vehicles: Vehicle[]; rentingScooterId: number | null };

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

export function buildFleet({ scooters, scooterStatuses, vehicles, vehicleStatuses }: FleetRows) {
  return {
    scooters: buildAll(SCOOTER, scooters, scooterStatuses),
    vehicles: buildAll(VEHICLE, vehicles, vehicleStatuses),
  };
}

function renewAll<M extends Machine, Row extends object, Status extends object>(
  kind: Kind<M, Row>,
  [sent, now]: [sent: M[], now: M[]],
  rows: Row[],
  statuses: Status[],
  areStatusesDue: boolean,
) {
  const { id, build, fields, renewed, ofService } = kind;
  const rowOf = new Map<unknown, Row>(rows.map((row) => [row[id], row]));
  const statusOf = new Map<unknown, Status>(
    areStatusesDue ? statuses.map((status) => [(status as unknown as M)[id], status]) : [],
  );
  const unchanged = new Set(sent);
  const known = new Set<unknown>();
  let isSame = true;

  const machines = now.map((machine) => {
    known.add(machine[id]);
    // One that changed after the request was sent is newer than what came: it takes only what it lacks.
    const isOlder = unchanged.has(machine);
    const row = isOlder ? rowOf.get(machine[id]) : undefined;
    const told = [
      ...Object.entries(statusOf.get(machine[id]) ?? {}).filter(
        ([field]) => fields.has(field) && !ofService.has(field) && (isOlder || machine[field as keyof M] === undefined),
      ),
      ...(row ? renewed.map((field) => [field, row[field]] as const) : []),
    ];
    const changes = told.filter(([field, value]) => value !== undefined && value !== machine[field as keyof M]);
    if (changes.length === 0) return machine;
    isSame = false;
    return build({ ...machine, ...Object.fromEntries(changes) });
  });
  const missing = rows.filter((row) => !known.has(row[id]));
  return isSame && missing.length === 0 ? now : [...machines, ...buildAll(kind, missing, statuses)];
}

/** Of which kinds the statuses count for known machines too: they were missing, or the sockets were silent since. */
export type DueStatuses = { scooters: boolean; vehicles: boolean };

/**
 * The fleet after a further load: holder, state and station of each machine renewed, new machines added.
 * `sent` is the fleet as it was when the request left.
 */
export function renewFleet(
  sent: Fleet,
  now: Fleet,
  { scooters, scooterStatuses, vehicles, vehicleStatuses }: FleetRows,
  accountId: number | null,
  due: DueStatuses = { scooters: false, vehicles: false },
): Fleet {
  const renewed = {
    scooters: renewAll(SCOOTER, [sent.scooters, now.scooters], scooters, scooterStatuses, due.scooters),
    vehicles: renewAll(VEHICLE, [sent.vehicles, now.vehicles], vehicles, vehicleStatuses, due.vehicles),
  };
  // The ride may have ended without the phone: returned by itself or by customer service.
  const { rentingScooterId } = now;
  const rented = rentingScooterId && scooters.find(({ id }) => id === rentingScooterId);
  const hasEnded =
    rented && sent.rentingScooterId === rentingScooterId && (rented.accountId ?? null) !== (accountId ?? null);
  return { ...renewed, rentingScooterId: hasEnded ? null : rentingScooterId };
}
