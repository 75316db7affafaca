/*
 * Applies what the sockets tell about machines to the machines store, then to the cached stations
 * that list them. Both transforms follow the same path: note the patches for loads under way,
 * merge them into the fleet, stop if nothing changed, store the new fleet, and regroup the touched
 * stations. The two kinds of machine differ only in the field names and the constructor given in
 * `SCOOTERS` and `VEHICLES`.
 */
import { type EntryKey, readEntry, writeEntry } from '@/api/queryClient';
import { type Machine, Scooter, Vehicle } from '@/models/machine';
import type { Stations } from '@/models/station';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { type MachineKind, mergePatches, type Patch, regroup } from './mergePatches';

const SCOOTERS: MachineKind<Scooter> = {
  textKey: 'imei',
  station: 'scooterRentalStationId',
  machines: 'scootersInfo',
  build: (fields) => new Scooter(fields),
};
const VEHICLES: MachineKind<Vehicle> = {
  textKey: 'ModemID',
  station: 'rentalStationId',
  machines: 'vehiclesInfo',
  build: (fields) => new Vehicle(fields),
};

export const STATIONS: EntryKey<Stations> = ['stations'];

/** The machines of each station that can be rented, by station id, in the list's order. */
export function getServiceMachineGroupByStation<M extends Machine>(machines: M[], fieldName: keyof M) {
  const groups: Record<number, M[]> = {};
  for (const machine of machines) {
    if (!machine.isOnService) continue;
    const station = machine[fieldName] as number;
    const group = groups[station];
    if (group) group.push(machine);
    else groups[station] = [machine];
  }
  return groups;
}

export type ScooterPatch = Patch<Scooter>;

type FleetPatches = { scooters: ScooterPatch[]; vehicles: Patch<Vehicle>[] };
/**
 * One record for each load that is under way, so that loads which overlap each gather the patches
 * since their own start.
 */
const listeners = new Set<FleetPatches>();

/** For a load of the machines: what the sockets tell meanwhile is newer than what it brings, and is laid over that. */
export function followPatches() {
  const since: FleetPatches = { scooters: [], vehicles: [] };
  // Call this before the request is sent, and `end` once the load is over. Until then the record
  // stays in the set and grows with each patch.
  listeners.add(since);
  return {
    end: () => void listeners.delete(since),
    layOver: <Fleet extends { scooters: Scooter[]; vehicles: Vehicle[] }>(fleet: Fleet): Fleet => ({
      ...fleet,
      scooters: mergePatches(SCOOTERS, fleet.scooters, since.scooters).machines,
      vehicles: mergePatches(VEHICLES, fleet.vehicles, since.vehicles).machines,
    }),
  };
}

/** A ride can end without this phone: by itself, or by customer service. */
function isRideOver(changed: Map<Scooter, Scooter>, rentingScooterId: number | null) {
  if (rentingScooterId === null) return false;
  const rider = useUserStore.getState().user.auth.accountId;
  for (const [before, after] of changed) {
    // For rider 7, a change from 7 to null means the ride is over, and one from null to 7 means it
    // is not. A patch that leaves the account alone decides nothing.
    if (after.id === rentingScooterId && before.accountId !== after.accountId) return after.accountId !== rider;
  }
  return false;
}

/** Applies a batch in one pass: the fleet first, then the stations that it touches. */
export function scooterMessageTransform(batch: ScooterPatch[]) {
  // Comes before the early return below: a patch that changes nothing here can still be news to an
  // older fleet that is being loaded.
  for (const { scooters } of listeners) scooters.push(...batch);
  const { scooters, rentingScooterId } = useMachinesStore.getState();
  const { machines, changed } = mergePatches(SCOOTERS, scooters, batch);
  if (changed.size === 0) return;
  const over = isRideOver(changed, rentingScooterId);
  // Fleet and ride change in one step, so no subscriber sees the released scooter while it still
  // counts as rented.
  useMachinesStore.setState(over ? { scooters: machines, rentingScooterId: null } : { scooters: machines });

  const stations = readEntry(STATIONS);
  // Without loaded stations there is nothing to regroup, and writing here would make up an entry
  // that holds no real list.
  if (!stations) return;
  writeEntry(STATIONS, {
    ...stations,
    scooterStations: regroup(SCOOTERS, stations.scooterStations ?? [], machines, changed),
  });
}

export function vehicleMessageTransform(patch: Patch<Vehicle>) {
  for (const { vehicles } of listeners) vehicles.push(patch);
  // A single patch goes through the same merge as a batch of one.
  const { machines, changed } = mergePatches(VEHICLES, useMachinesStore.getState().vehicles, [patch]);
  if (changed.size === 0) return;
  useMachinesStore.setState({ vehicles: machines });

  const stations = readEntry(STATIONS);
  if (!stations) return;
  writeEntry(STATIONS, {
    ...stations,
    vehicleStations: regroup(VEHICLES, stations.vehicleStations ?? [], machines, changed),
  });
}
