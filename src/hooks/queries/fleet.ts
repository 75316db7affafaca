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
};

const fieldsOf = ({ type: _, ...fields }: Machine) => new Set(Object.keys(fields));

const SCOOTER: Kind<Scooter, ScooterRecord> = {
  id: 'imei',
  build: (fields) => new Scooter(fields),
  fields: fieldsOf(new Scooter()),
  renewed: ['accountId', 'isActive', 'scooterRentalStationId'],
};
const VEHICLE: Kind<Vehicle, VehicleRecord> = {
  id: 'ModemID',
  build: (fields) => new Vehicle(fields),
  fields: fieldsOf(new Vehicle()),
  renewed: ['accountId', 'isActive', 'rentalStationId'],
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
) {
  const { id, build, renewed } = kind;
  const rowOf = new Map<unknown, Row>(rows.map((row) => [row[id], row]));
  const unchanged = new Set(sent);
  const known = new Set<unknown>();
  let isSame = true;

  const machines = now.map((machine) => {
    known.add(machine[id]);
    const row = rowOf.get(machine[id]);
    // A machine that changed after the request was sent is newer than its row.
    if (!row || !unchanged.has(machine)) return machine;
    const changes = renewed.filter((field) => row[field] !== undefined && (row[field] as unknown) !== machine[field]);
    if (changes.length === 0) return machine;
    isSame = false;
    return build({ ...machine, ...Object.fromEntries(changes.map((field) => [field, row[field]])) });
  });
  const missing = rows.filter((row) => !known.has(row[id]));
  return isSame && missing.length === 0 ? now : [...machines, ...buildAll(kind, missing, statuses)];
}

function fillAll<M extends Machine, Row extends object, Status extends object>(
  { id, build, fields }: Kind<M, Row>,
  machines: M[],
  statuses: Status[],
) {
  const statusOf = new Map(statuses.map((status) => [(status as unknown as M)[id], status]));
  let isSame = true;
  const filled = machines.map((machine) => {
    const told = Object.entries(statusOf.get(machine[id]) ?? {}).filter(
      ([field, value]) => value !== undefined && fields.has(field) && machine[field as keyof M] === undefined,
    );
    if (told.length === 0) return machine;
    isSame = false;
    return build({ ...machine, ...Object.fromEntries(told) });
  });
  return isSame ? machines : filled;
}

/** For machines that were loaded without their statuses: what nobody has told of them since. */
export const fillFleet = (fleet: Fleet, { scooterStatuses, vehicleStatuses }: FleetRows): Fleet => ({
  ...fleet,
  scooters: fillAll(SCOOTER, fleet.scooters, scooterStatuses),
  vehicles: fillAll(VEHICLE, fleet.vehicles, vehicleStatuses),
});

/**
 * The fleet after a further load: holder, state and station of each machine renewed, new machines added.
 * `sent` is the fleet as it was when the request left.
 */
export function renewFleet(
  sent: Fleet,
  now: Fleet,
  { scooters, scooterStatuses, vehicles, vehicleStatuses }: FleetRows,
  accountId: number | null,
): Fleet {
  const renewed = {
    scooters: renewAll(SCOOTER, [sent.scooters, now.scooters], scooters, scooterStatuses),
    vehicles: renewAll(VEHICLE, [sent.vehicles, now.vehicles], vehicles, vehicleStatuses),
  };
  // The ride may have ended without the phone: returned by itself or by customer service.
  const { rentingScooterId } = now;
  const rented = rentingScooterId && scooters.find(({ id }) => id === rentingScooterId);
  const hasEnded =
    rented && sent.rentingScooterId === rentingScooterId && (rented.accountId ?? null) !== (accountId ?? null);
  return { ...renewed, rentingScooterId: hasEnded ? null : rentingScooterId };
}
