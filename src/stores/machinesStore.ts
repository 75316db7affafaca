import type { Scooter, Vehicle } from '@/models/machine';
import { createStore } from './createStore';

export const machinesStoreInitState = {
  scooters: [] as Scooter[],
  vehicles: [] as Vehicle[],
  /** The scooter that this phone has just rented; it counts as ridden before the service's own list says so. */
  rentingScooterId: null as number | null,
  /** The lists have been filled once: from then on a load only renews what it may know better. */
  isAlreadyTakenMachines: false,
};

/** Every machine that the app knows. Untouched machines stay the same object from one change to the next. */
export const useMachinesStore = createStore(machinesStoreInitState, undefined, { clearedAtLogout: true });
