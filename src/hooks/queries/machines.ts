import { useMemo } from 'react';
import { isFinalRefusal } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { scooterApi } from '@/api/scooterApi';
import { followPatches } from '@/hooks/fleet/machinePatches';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { defineQuery, isWorthAnotherTry } from './defineQuery';
import { buildFleet, type DueStatuses, type FleetRows, renewFleet } from './fleet';
import { rowsOf } from './rowsOf';
import { regroupStations } from './stations';

const READS = {
  scooters: () => rowsOf(scooterApi.getAllScootersInfos()),
  vehicles: () => rowsOf(nestApi.getAllVehicleInfo()),
  scooterStatuses: () => rowsOf(scooterApi.getAllScooterStatuses()),
  vehicleStatuses: () => rowsOf(nestApi.getAllVehicleStatus()),
};
type List = keyof FleetRows;
const KINDS = ['scooters', 'vehicles'] as const;
const STATUSES = { scooters: 'scooterStatuses', vehicles: 'vehicleStatuses' } as const;

/** Charge, lock and the like are missing or out of date. */
const areStatusesDue: DueStatuses = { scooters: false, vehicles: false };
/** For the time without sockets: what the machines told meanwhile comes with the next load. */
export const distrustStatuses = () => void Object.assign(areStatusesDue, { scooters: true, vehicles: true });

/** What the last load lacked, as far as asking again can help. */
let missing: ReadonlySet<List> = new Set();
let isRepeating = false;

/** A list without machines may be one that was dropped with its rider: it costs nothing to ask. */
function listsToRead(): ReadonlySet<List> {
  const known = useMachinesStore.getState();
  return new Set(
    KINDS.flatMap((kind): List[] => {
      if (!isRepeating || missing.has(kind) || known[kind].length === 0) return [kind, STATUSES[kind]];
      return missing.has(STATUSES[kind]) ? [STATUSES[kind]] : [];
    }),
  );
}

async function readRows() {
  const lists = listsToRead();
  const failures = new Map<List, unknown>();
  const read = async <Name extends List>(list: Name): Promise<FleetRows[Name] | null> => {
    if (!lists.has(list)) return null;
    try {
      return (await READS[list]()) as FleetRows[Name];
    } catch (error) {
      failures.set(list, error);
      return null;
    }
  };
  /** Statuses are of no use without their machines: a list that is missing for long isn't worth theirs each time. */
  const readKind = async <Kind extends (typeof KINDS)[number]>(kind: Kind) => {
    const machines = read(kind);
    if (isRepeating) await machines;
    return Promise.all([machines, failures.has(kind) ? null : read(STATUSES[kind])]);
  };
  const [[scooters, scooterStatuses], [vehicles, vehicleStatuses]] = await Promise.all([
    readKind('scooters'),
    readKind('vehicles'),
  ]);
  missing = new Set(
    [...failures].flatMap(([list, error]) => (list in STATUSES || !isFinalRefusal(error) ? [list] : [])),
  );
  // A machine can be found, ridden and returned without its status, and one list is enough for whoever rides a machine
  // that stands in it.
  const failure = failures.get('scooters') ?? failures.get('vehicles');
  if (failure && !scooters && !vehicles) throw failure;
  const rows: FleetRows = {
    scooters: scooters ?? [],
    vehicles: vehicles ?? [],
    scooterStatuses: scooterStatuses ?? [],
    vehicleStatuses: vehicleStatuses ?? [],
  };
  return {
    rows,
    came: { scooters: scooters !== null, vehicles: vehicles !== null },
    statuses: { scooters: scooterStatuses !== null, vehicles: vehicleStatuses !== null },
    isWhole: missing.size === 0,
    failure,
  };
}

/** The first machines of this run. They are known once both lists have come, be it with different loads. */
function takeFirst(built: Pick<Machines, 'scooters' | 'vehicles'>, came: { scooters: boolean; vehicles: boolean }) {
  const { scooters, vehicles } = useMachinesStore.getState();
  const fleet = {
    scooters: came.scooters ? built.scooters : scooters,
    vehicles: came.vehicles ? built.vehicles : vehicles,
  };
  const isWhole = (came.scooters || scooters.length > 0) && (came.vehicles || vehicles.length > 0);
  useMachinesStore.setState({ ...fleet, isAlreadyTakenMachines: isWhole });
  return fleet;
}

async function loadMachines() {
  const sent = useMachinesStore.getState();
  const patches = followPatches();
  const { rows, came, statuses, isWhole, failure } = await readRows().finally(patches.end);

  const now = useMachinesStore.getState();
  let fleet: Pick<Machines, 'scooters' | 'vehicles'>;
  if (now.isAlreadyTakenMachines) {
    const renewed = renewFleet(sent, now, rows, useUserStore.getState().user.auth.accountId, areStatusesDue);
    useMachinesStore.setState(renewed);
    fleet = renewed;
  } else fleet = takeFirst(patches.layOver(buildFleet(rows)), came);
  for (const kind of KINDS) {
    if (statuses[kind]) areStatusesDue[kind] = false;
    else if (came[kind]) areStatusesDue[kind] = true;
  }
  regroupStations(fleet);
  // The list that is missing is asked for again, like everything that has failed.
  if (failure) throw failure;
  return { scooters: fleet.scooters, vehicles: fleet.vehicles, isWhole };
}

export const useInitialMachines = defineQuery({
  key: ['machines'],
  read: loadMachines,
  load: 'onRefetch',
  // Whoever repeats it has waits of his own.
  retry: (failures, error) => !isRepeating && isWorthAnotherTry(failures, error),
  waitsForDeviceCheck: true,
  structuralSharing: false,
});

/** After a load that lacked something: asks for that alone. */
export async function fetchMissingMachines(ask: 'fetch' | 'fetchQuietly') {
  isRepeating = true;
  try {
    return await useInitialMachines[ask]();
  } finally {
    isRepeating = false;
  }
}

type Machines = Pick<ReturnType<typeof useMachinesStore.getState>, 'scooters' | 'vehicles' | 'rentingScooterId'>;

const found = new WeakMap<object, { question: string; machine: Machine | undefined }>();

/** Many readers ask after each change, and there are thousands of machines: only the first one looks. */
function findOnce<M extends Machine>(machines: M[], question: string, find: () => M | undefined) {
  const known = found.get(machines);
  if (known?.question === question) return known.machine as M | undefined;
  const machine = find();
  found.set(machines, { question, machine });
  return machine;
}

/** The machine that the rider is riding, or null. */
export function findRentingMachine({ scooters, vehicles, rentingScooterId }: Machines, accountId: number | null) {
  if (!accountId) return null;
  const isRidden = (candidate: Machine) => candidate.accountId === accountId;
  const scooter = findOnce(scooters, `${accountId} ${rentingScooterId}`, () => {
    const rented = rentingScooterId ? scooters.find(({ id }) => id === rentingScooterId) : undefined;
    return rented ?? scooters.find(isRidden);
  });
  return scooter ?? findOnce(vehicles, `${accountId}`, () => vehicles.find(isRidden)) ?? null;
}

type RentingMachine = (
  | { kind: 'RIDING'; data: Scooter | Vehicle }
  /** "Unknown" while the machines are still to come, "failed" when they didn't: nobody may take it for no ride. */
  | { kind: 'NONE' | 'UNKNOWN' | 'FAILED'; data: null }
) & { reload: () => void };

const reloadMachines = () => {
  useInitialMachines.fetch().catch(() => {
    // The failure has passed the error chain, and shows as FAILED.
  });
};

/** The machine that the rider is riding, and whether that can be told. A visitor rides none. */
export function useRentingMachine(): RentingMachine {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const machine = useMachinesStore((machines) => findRentingMachine(machines, accountId));
  const isKnown = useMachinesStore(({ isAlreadyTakenMachines }) => isAlreadyTakenMachines) || !accountId;
  const { isError } = useInitialMachines();
  return useMemo(() => {
    if (machine) return { kind: 'RIDING', data: machine, reload: reloadMachines };
    const missing = isError ? 'FAILED' : 'UNKNOWN';
    return { kind: isKnown ? 'NONE' : missing, data: null, reload: reloadMachines };
  }, [machine, isKnown, isError]);
}
