import { distrustStatuses, fetchMissingMachines } from '@/hooks/queries/machines';
import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';
import { useReservationOverallCurrent } from '@/hooks/queries/userQueryHooks';
import { useMachinesStore } from '@/stores/machinesStore';
import { useRestoringReservationStatusStore } from '@/stores/reservationRestoringStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { growingWait } from '@/utils/growingWait';
import { scooterMessageTransformQueue } from './scooterPatchQueue';

let running: Promise<boolean> | null = null;

const wasLoaded = <Data>(load: Promise<Data>, isWhole: (data: Data) => boolean = () => true) =>
  load.then(
    isWhole,
    // The failure has passed the error chain.
    () => false,
  );

const missing = { machines: true, stations: true };
/** Several sockets repeat what is missing, each by its own clock: this one counts. */
let tries = 0;
let notBefore = 0;
const beginAnew = () => {
  Object.assign(missing, { machines: true, stations: true });
  tries = 0;
  notBefore = 0;
};
// The machines go with their rider.
StoreCleanerInvoker.addStores(beginAnew);

async function load(isRepeated: boolean) {
  if (!isRepeated) beginAnew();
  // The first failure may be the only one. The rider is told when the first repetition fails too, and not again.
  const ask = tries === 1 ? 'fetch' : 'fetchQuietly';
  if (missing.machines) {
    const machines = isRepeated ? fetchMissingMachines(ask) : useInitialMachines[ask]();
    // Their rider may have left meanwhile, and taken them along.
    const areThere = ({ isWhole }: { isWhole: boolean }) =>
      isWhole && useMachinesStore.getState().isAlreadyTakenMachines;
    missing.machines = !(await wasLoaded(machines, areThere));
  }
  // The map and the rider's rides need the stations also without their machines.
  if (missing.stations) {
    missing.stations = !(await wasLoaded(useInitialStations[ask]()));
  }
  // A little less than the sockets themselves wait.
  notBefore = Date.now() + growingWait(tries++, undefined, 0);
  return !missing.machines && !missing.stations;
}

/**
 * Machines, then the stations that list them. Several sockets ask at the same moments: they share one load. Answers
 * whether both came. `isRepeated`: the last load failed, and what came then is there.
 */
export async function refetchMachinesAndStations(isRepeated = false): Promise<boolean> {
  if (!running && isRepeated) {
    if (!missing.machines && !missing.stations) return true;
    if (Date.now() < notBefore) return false;
  }
  running ??= load(isRepeated).finally(() => {
    running = null;
  });
  return running;
}

/** For whoever follows the machines: he has missed what they told while he didn't listen. */
export function catchUpWithMachines(isRepeated: boolean) {
  if (!isRepeated) distrustStatuses();
  return refetchMachinesAndStations(isRepeated);
}

/** Whoever follows the machines has them loaded anew; for the reservations it is enough to know them. */
const isFleetThere = () =>
  !running && !missing.machines && !missing.stations && useMachinesStore.getState().isAlreadyTakenMachines;

let areReservationsMarked = false;

/** Marks the scooters that anybody has booked. They must be known first, and only riders may ask. */
export async function refetchReservedMachines(isRepeated = false) {
  if (!useUserStore.getState().user.isLogin) return true;
  const isFleetWhole = isFleetThere() || (await refetchMachinesAndStations(isRepeated));
  if (isRepeated && areReservationsMarked) return isFleetWhole;
  const watch = useRestoringReservationStatusStore.getState().restoringScooterReservationStatus;
  const isDone = await wasLoaded(
    useReservationOverallCurrent.fetchQuietly().then((reservations) => {
      for (const { scootersInfoId: key, expired } of reservations) {
        scooterMessageTransformQueue.push({ key, transformData: { isReserved: true } });
        watch?.addScooterReserved({ key, expired });
      }
    }),
  );
  areReservationsMarked = isDone && useMachinesStore.getState().isAlreadyTakenMachines;
  return isFleetWhole && areReservationsMarked;
}
