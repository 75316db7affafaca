import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';
import { useReservationOverallCurrent } from '@/hooks/queries/userQueryHooks';
import { useRestoringReservationStatusStore } from '@/stores/reservationRestoringStore';
import { useUserStore } from '@/stores/userStore';
import { scooterMessageTransformQueue } from './scooterPatchQueue';

let running: Promise<void> | null = null;

/** Machines, then the stations that list them. Several sockets ask at the same moments: they share one load. */
export function refetchMachinesAndStations() {
  running ??= (async () => {
    try {
      // The map and the rider's rides need the stations also without their machines.
      await useInitialMachines.fetch().catch(() => {});
      await useInitialStations.fetch();
    } catch {
      // The failure has passed the error chain; the next opening or return to the foreground loads again.
    } finally {
      running = null;
    }
  })();
  return running;
}

/** Marks the scooters that anybody has booked. They must be known first, and only riders may ask. */
export async function refetchReservedMachines() {
  if (!useUserStore.getState().user.isLogin) return;
  await refetchMachinesAndStations();
  try {
    const watch = useRestoringReservationStatusStore.getState().restoringScooterReservationStatus;
    for (const { scootersInfoId: key, expired } of await useReservationOverallCurrent.fetch()) {
      scooterMessageTransformQueue.push({ key, transformData: { isReserved: true } });
      watch?.addScooterReserved({ key, expired });
    }
  } catch {
    // As above: nothing is marked, and a booking that meets a reserved scooter is refused by the service.
  }
}
