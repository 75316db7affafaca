import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';
import { useReservationOverallCurrent } from '@/hooks/queries/userQueryHooks';
import { useRestoringReservationStatusStore } from '@/stores/reservationRestoringStore';
import { useUserStore } from '@/stores/userStore';
import { scooterMessageTransformQueue } from './scooterPatchQueue';

let running: Promise<boolean> | null = null;

const wasLoaded = <Data>(load: Promise<Data>, isWhole: (data: Data) => boolean = () => true) =>
  load.then(
    isWhole,
    // The failure has passed the error chain.
    () => false,
  );

const missing = { machines: true, stations: true };

/**
 * Machines, then the stations that list them. Several sockets ask at the same moments: they share one load. Answers
 * whether both came. `isRepeated`: the rider has been told that the last load failed, and what came then is there.
 */
export function refetchMachinesAndStations(isRepeated = false) {
  const load = isRepeated ? 'fetchQuietly' : 'fetch';
  running ??= (async () => {
    if (!isRepeated) Object.assign(missing, { machines: true, stations: true });
    if (missing.machines)
      missing.machines = !(await wasLoaded(useInitialMachines[load](), ({ hasStatuses }) => hasStatuses));
    // The map and the rider's rides need the stations also without their machines.
    if (missing.stations) missing.stations = !(await wasLoaded(useInitialStations[load]()));
    return !missing.machines && !missing.stations;
  })().finally(() => {
    running = null;
  });
  return running;
}

/** Marks the scooters that anybody has booked. They must be known first, and only riders may ask. */
export async function refetchReservedMachines(isRepeated = false) {
  if (!useUserStore.getState().user.isLogin) return true;
  const isFleetKnown = await refetchMachinesAndStations(isRepeated);
  const watch = useRestoringReservationStatusStore.getState().restoringScooterReservationStatus;
  const isDone = await wasLoaded(
    useReservationOverallCurrent[isRepeated ? 'fetchQuietly' : 'fetch']().then((reservations) => {
      for (const { scootersInfoId: key, expired } of reservations) {
        scooterMessageTransformQueue.push({ key, transformData: { isReserved: true } });
        watch?.addScooterReserved({ key, expired });
      }
    }),
  );
  return isFleetKnown && isDone;
}
