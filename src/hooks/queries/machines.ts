import { useMemo } from 'react';
import { nestApi } from '@/api/nestApi';
import { scooterApi } from '@/api/scooterApi';
import { followPatches } from '@/hooks/fleet/machinePatches';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { defineQuery } from './defineQuery';
import { buildFleet, type FleetRows, fillFleet, renewFleet } from './fleet';
import { rowsOf } from './rowsOf';
import { regroupStations } from './stations';

/** Some machines may lack their status: charge, lock and the like. */
let areStatusesMissing = false;

async function readRows() {
  let hasStatuses = true;
  // A machine can be found, ridden and returned without them.
  const orNone = <Row>(rows: Promise<Row[]>) =>
    rows.catch((): Row[] => {
      hasStatuses = false;
      return [];
    });
  const [scooters, vehicles, scooterStatuses, vehicleStatuses] = await Promise.all([
    rowsOf(scooterApi.getAllScootersInfos()),
    rowsOf(nestApi.getAllVehicleInfo()),
    orNone(rowsOf(scooterApi.getAllScooterStatuses())),
    orNone(rowsOf(nestApi.getAllVehicleStatus())),
  ]);
  const rows: FleetRows = { scooters, vehicles, scooterStatuses, vehicleStatuses };
  return { rows, hasStatuses };
}

async function loadMachines() {
  const sent = useMachinesStore.getState();
  const patches = followPatches();
  const { rows, hasStatuses } = await readRows().finally(patches.end);

  const now = useMachinesStore.getState();
  if (now.isAlreadyTakenMachines) {
    const known = renewFleet(sent, now, rows, useUserStore.getState().user.auth.accountId);
    const renewed = areStatusesMissing ? fillFleet(known, rows) : known;
    areStatusesMissing = !hasStatuses;
    useMachinesStore.setState(renewed);
    regroupStations(renewed);
    return { scooters: renewed.scooters, vehicles: renewed.vehicles, hasStatuses };
  }
  areStatusesMissing = !hasStatuses;
  const built = patches.layOver(buildFleet(rows));
  useMachinesStore.setState({ ...built, isAlreadyTakenMachines: true });
  regroupStations(built);
  return { ...built, hasStatuses };
}

export const useInitialMachines = defineQuery({
  key: ['machines'],
  read: loadMachines,
  load: 'onRefetch',
  waitsForDeviceCheck: true,
  structuralSharing: false,
});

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
