import { useMemo } from 'react';
import { nestApi } from '@/api/nestApi';
import { scooterApi } from '@/api/scooterApi';
import type { Scooter, Vehicle } from '@/models/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { defineQuery } from './defineQuery';
import { buildFleet, renewFleet } from './fleet';
import { rowsOf } from './rowsOf';
import { regroupStations } from './stations';

async function loadMachines() {
  const sent = useMachinesStore.getState();
  const [scooters, vehicles, scooterStatuses, vehicleStatuses] = await Promise.all([
    rowsOf(scooterApi.getAllScootersInfos()),
    rowsOf(nestApi.getAllVehicleInfo()),
    rowsOf(scooterApi.getAllScooterStatuses()),
    rowsOf(nestApi.getAllVehicleStatus()),
  ]);
  const rows = { scooters, vehicles, scooterStatuses, vehicleStatuses };

  const now = useMachinesStore.getState();
  if (now.isAlreadyTakenMachines) {
    const renewed = renewFleet(sent, now, rows, useUserStore.getState().user.auth.accountId);
    useMachinesStore.setState(renewed);
    regroupStations(renewed);
    return { scooters: renewed.scooters, vehicles: renewed.vehicles };
  }
  const built = buildFleet(rows);
  useMachinesStore.setState({ ...built, isAlreadyTakenMachines: true });
  regroupStations(built);
  return built;
}

export const useInitialMachines = defineQuery({
  key: ['machines'],
  read: loadMachines,
  load: 'onRefetch',
  structuralSharing: false,
});

type Machines = Pick<ReturnType<typeof useMachinesStore.getState>, 'scooters' | 'vehicles' | 'rentingScooterId'>;

/** The machine that the rider is riding, or null. */
export function findRentingMachine({ scooters, vehicles, rentingScooterId }: Machines, accountId: number | null) {
  if (!accountId) return null;
  const isRidden = (candidate: { accountId: number | null }) => candidate.accountId === accountId;
  const rented = rentingScooterId ? scooters.find(({ id }) => id === rentingScooterId) : null;
  return rented ?? scooters.find(isRidden) ?? vehicles.find(isRidden) ?? null;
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
