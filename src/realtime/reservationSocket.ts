import { useEffect } from 'react';
import { refetchReservedMachines } from '@/hooks/fleet/fleetReload';
import { scooterMessageTransformQueue } from '@/hooks/fleet/scooterPatchQueue';
import type { ScooterReservationCanceled, ScooterReserved } from '@/models/records/socket';
import { useMachinesStore } from '@/stores/machinesStore';
import {
  RestoringScooterReservationStatus,
  useRestoringReservationStatusStore,
} from '@/stores/reservationRestoringStore';
import { useUserStore } from '@/stores/userStore';
import { defineSocket } from './defineSocket';

function reservationWatch() {
  const { restoringScooterReservationStatus: known, setRestoringScooterReservationStatus } =
    useRestoringReservationStatusStore.getState();
  if (known) return known;
  const watch = new RestoringScooterReservationStatus((keys) =>
    scooterMessageTransformQueue.push({ keys, transformData: { isReserved: false } }),
  );
  setRestoringScooterReservationStatus(watch);
  watch.execute();
  return watch;
}

/** The machine socket opens at the same moments, and has the fleet loaded then. */
const FLEET_COMES_WITHIN_MS = 3000;

/** Until the fleet is known; where the machine socket doesn't open, until it is time to have it loaded here. */
const fleetOfMachineSocket = () =>
  new Promise<void>((resolve) => {
    const end = () => {
      stop();
      clearTimeout(timer);
      resolve();
    };
    const timer = setTimeout(end, FLEET_COMES_WITHIN_MS);
    const stop = useMachinesStore.subscribe(({ isAlreadyTakenMachines }) => isAlreadyTakenMachines && end());
  });

async function markReservedMachines(isRepeated: boolean) {
  const isRider = useUserStore.getState().user.isLogin;
  if (isRider && !isRepeated && !useMachinesStore.getState().isAlreadyTakenMachines) await fleetOfMachineSocket();
  return refetchReservedMachines(isRepeated);
}

/** Follows everybody's bookings of kick-scooters: a reserved one can't be rented. */
export const useScooterReservationSocket = defineSocket(() => {
  const isLogin = useUserStore(({ user }) => user.isLogin);
  useEffect(() => void reservationWatch(), []);

  return {
    channels: ['scooterReserved__any', 'scooterReservationCanceled__any'],
    messages: {
      scooterReserved__any: ({ imei, expired }: ScooterReserved) => {
        if (!imei) return;
        scooterMessageTransformQueue.push({ key: imei, transformData: { isReserved: true } });
        reservationWatch().addScooterReserved({ key: imei, expired });
      },
      scooterReservationCanceled__any: ({ imei }: ScooterReservationCanceled) => {
        if (imei) reservationWatch().restoreSpecificScooterReservationStatus(imei);
      },
    },
    reload: markReservedMachines,
    // The socket may have opened before the rider's profile was there, or may not open at all.
    reloadsWith: isLogin,
  };
});
