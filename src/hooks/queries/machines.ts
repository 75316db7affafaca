import { useMemo } from 'react';
import { isFinalRefusal } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { readEntry } from '@/api/queryClient';
import { scooterApi } from '@/api/scooterApi';
import { followPatches } from '@/hooks/fleet/machinePatches';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { defineQuery, isWorthAnotherTry } from './defineQuery';
import { type FleetRows, renewFleet } from './fleet';
import { rowsOf } from './rowsOf';
import { regroupStations, useInitialStations } from './stations';

const READS = {
  scooters: () => rowsOf(scooterApi.getAllScootersInfos()),
  vehicles: () => rowsOf(nestApi.getAllVehicleInfo()),
  scooterStatuses: () => rowsOf(scooterApi.getAllScooterStatuses()),
  vehicleStatuses: () => rowsOf(nestApi.getAllVehicleStatus()),
};
type List = keyof FleetRows;
const KINDS = ['scooters', 'vehicles'] as const;
const STATUSES = { scooters: 'scooterStatuses', vehicles: 'vehicleStatuses' } as const;

/** What is still to come, as far as asking again can help. */
const missing = new Set<List>();
const missAll = () => {
  for (const kind of KINDS) missing.add(kind).add(STATUSES[kind]);
};
missAll();
// The machines go with their rider.
StoreCleanerInvoker.addStores(missAll);

type Kind = (typeof KINDS)[number];

/** The ride may have ended without the phone: returned by itself or by customer service. */
function isRideOver(rentingScooterId: number | null, { scooters = [] }: Partial<FleetRows>) {
  const rented = scooters.find(({ id }) => id === rentingScooterId);
  return rented !== undefined && (rented.accountId ?? null) !== useUserStore.getState().user.auth.accountId;
}

/**
 * Shows each list as soon as it is there: whoever rides a scooter needs no e-motorbikes, and a machine can be found,
 * ridden and returned without its status.
 */
async function loadKind(kind: Kind) {
  const sent = useMachinesStore.getState();
  const patches = followPatches();
  const rows: Partial<FleetRows> = {};
  const take = async (list: List) => {
    if (!missing.has(list)) return;
    Object.assign(rows, { [list]: await READS[list]() });
    missing.delete(list);
    const now = useMachinesStore.getState();
    const isOver = sent.rentingScooterId === now.rentingScooterId && isRideOver(now.rentingScooterId, rows);
    const fleet = patches.layOver(renewFleet(now, rows));
    useMachinesStore.setState({
      ...fleet,
      rentingScooterId: isOver ? null : now.rentingScooterId,
      isAlreadyTakenMachines: now.isAlreadyTakenMachines || !KINDS.some((one) => missing.has(one)),
    });
    regroupStations(fleet);
  };
  try {
    await take(kind);
    await take(STATUSES[kind]).catch((error) => {
      if (isFinalRefusal(error)) missing.delete(STATUSES[kind]);
    });
  } finally {
    patches.end();
  }
}

let isRepeating = false;

async function loadMachines() {
  if (!isRepeating) missAll();
  const ends = await Promise.allSettled(KINDS.map(loadKind));
  for (const end of ends) if (end.status === 'rejected') throw end.reason;
  const { scooters, vehicles } = useMachinesStore.getState();
  return { scooters, vehicles, isWhole: missing.size === 0 };
}

export const useInitialMachines = defineQuery({
  key: ['machines'],
  read: loadMachines,
  load: 'onRefetch',
  // Whoever repeats it has waits of his own.
  retry: (failures, error) => !isRepeating && isWorthAnotherTry(failures, error),
  structuralSharing: false,
});

/** After a load that lacked something: asks for that alone. */
export async function fetchMissingMachines() {
  isRepeating = true;
  try {
    return await useInitialMachines.fetchQuietly();
  } finally {
    isRepeating = false;
  }
}

/**
 * The machines and the stations that list them: answers whether all of it came. `isRepeated` asks for what is missing
 * alone. Whoever wants them asked for until they come calls `loadFleet` of the machine socket.
 */
export async function refetchMachinesAndStations(isRepeated = false): Promise<boolean> {
  const areStationsThere = isRepeated && readEntry(useInitialStations.key()) !== undefined;
  const [machines, stations] = await Promise.allSettled([
    isRepeated ? fetchMissingMachines() : useInitialMachines.fetchQuietly(),
    areStationsThere || useInitialStations.fetchQuietly(),
  ]);
  return machines.status === 'fulfilled' && machines.value.isWhole && stations.status === 'fulfilled';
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
