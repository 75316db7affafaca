/*
 * Loads the scooter and vehicle stations and puts into each the machines that can be rented there.
 * A load joins both lists with the fleet in the machines store; when the fleet changes later, the
 * same join runs again over the cached entry. Stations whose machines stayed the same remain the
 * same objects through that second join, so readers can tell by identity what changed. The
 * selected station is looked up in that entry too.
 */
import { nestApi } from '@/api/nestApi';
import { readEntry, writeEntry } from '@/api/queryClient';
import { scooterApi } from '@/api/scooterApi';
import { getServiceMachineGroupByStation, STATIONS } from '@/hooks/fleet/machinePatches';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import type { StationRecord } from '@/models/records/station';
import type { ScooterStation, Stations, VehicleStation } from '@/models/station';
import { useMachinesStore } from '@/stores/machinesStore';
import { defineQuery } from './defineQuery';
import { findStationsOfRides } from './rideStations';

type Fleet = { scooters: Scooter[]; vehicles: Vehicle[] };
type StationLists = { scooterStations: StationRecord[]; vehicleStations: StationRecord[] };

/**
 * Stations without machines share this one array, so nobody may change it in place.
 */
const NO_MACHINES: never[] = [];

/** The same list when nothing has come or gone, so that a station which did not change stays the same object. */
function keptList<M extends Machine>(list: M[] | undefined, next: M[] = NO_MACHINES) {
  // Machines are compared by identity and in order: [a, b] against [b, a] counts as a change.
  // Without an earlier list the lengths differ even for an empty `next`, so a new station gets its
  // list in any case.
  const isSame = list?.length === next.length && list.every((machine, index) => machine === next[index]);
  return isSame ? list : next;
}

/** Gives each station those of its machines that can be rented. */
export function withMachines({ scooterStations, vehicleStations }: StationLists, { scooters, vehicles }: Fleet) {
  // Keyed by station id. A station without a group reads undefined here, which `keptList` turns
  // into the empty list.
  const scootersAt = getServiceMachineGroupByStation(scooters, 'scooterRentalStationId');
  const vehiclesAt = getServiceMachineGroupByStation(vehicles, 'rentalStationId');
  return {
    scooterStations: scooterStations.map((station): ScooterStation => {
      // The cast only looks whether a list is there: a cached station has one, a record that was
      // never joined has none.
      const known = (station as ScooterStation).scootersInfo;
      const scootersInfo = keptList(known, scootersAt[station.id]);
      // If a station held [a, b] and b is gone, it becomes a new object with [a], while its
      // neighbours are handed back as they were.
      return known === scootersInfo ? (station as ScooterStation) : { ...station, type: 'SCOOTER', scootersInfo };
    }),
    vehicleStations: vehicleStations.map((station): VehicleStation => {
      const known = (station as VehicleStation).vehiclesInfo;
      const vehiclesInfo = keptList(known, vehiclesAt[station.id]);
      return known === vehiclesInfo ? (station as VehicleStation) : { ...station, type: 'VEHICLE', vehiclesInfo };
    }),
  };
}

/** After a change of the fleet. Stations that are still to come read the machines store themselves. */
export function regroupStations(fleet: Fleet) {
  const stations = readEntry<Partial<Stations>>(STATIONS);
  if (!stations) return;
  const { scooterStations = [], vehicleStations = [] } = stations;
  // The outer lists are new each time; only the stations in them are kept.
  writeEntry(STATIONS, withMachines({ scooterStations, vehicleStations }, fleet));
}

export const useInitialStations = defineQuery({
  key: STATIONS,
  read: async (): Promise<Stations> => {
    // Both lists are needed: if one request fails, the whole read fails.
    const [scooterStations, vehicleStations] = await Promise.all([
      scooterApi.getActiveScooterStationInfo(),
      nestApi.getAllStationsInfo(),
    ]);
    // The store is read after the lists have come, so a fleet that changed during the wait is the
    // one that gets joined.
    return withMachines(
      { scooterStations: scooterStations.data, vehicleStations: vehicleStations.data },
      useMachinesStore.getState(),
    );
  },
  load: 'onRefetch',
  patch: findStationsOfRides,
  structuralSharing: false,
});

/** The station itself, or null. */
export function useSelectedStation({ type, id }: { type?: MachineType | null; id?: number | null }) {
  // The entry may hold only one of the lists, or neither, hence the empty defaults.
  const { data } = useInitialStations.useSelection(({ scooterStations = [], vehicleStations = [] }) => {
    // An id of 0 counts as no id.
    if (!id) return null;
    if (type === 'SCOOTER') return scooterStations.find((station) => station.id === id) ?? null;
    if (type === 'VEHICLE') return vehicleStations.find((station) => station.id === id) ?? null;
    return null;
  });
  // Nothing loaded yet looks the same to the caller as no such station: null.
  return data ?? null;
}
