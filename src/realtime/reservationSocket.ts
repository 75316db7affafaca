/*
 * Keeps the reserved mark of kick-scooters in step with everybody's bookings. Marks come from two
 * sources, the list of current reservations and the socket's messages, and both push patches to
 * the same queue and register the expiry with one shared watch. The watch takes marks away again
 * by pushing `isReserved: false` for the keys it hands back. The list is read only for a signed-in
 * rider and once scooters are in the store.
 */
import { useEffect } from 'react';
import { scooterMessageTransformQueue } from '@/hooks/fleet/scooterPatchQueue';
import { useReservationOverallCurrent } from '@/hooks/queries/userQueryHooks';
import type { ScooterReservationCanceled, ScooterReserved } from '@/models/records/socket';
import { useMachinesStore } from '@/stores/machinesStore';
import {
  RestoringScooterReservationStatus,
  useRestoringReservationStatusStore,
} from '@/stores/reservationRestoringStore';
import { useUserStore } from '@/stores/userStore';
import { defineSocket } from './defineSocket';

function reservationWatch() {
  // The watch lives in a store, so that the list, the messages and the effect all work with the
  // same one, and a second call makes no second watch.
  const { restoringScooterReservationStatus: known, setRestoringScooterReservationStatus } =
    useRestoringReservationStatusStore.getState();
  if (known) return known;
  // Called with several keys at a time, hence `keys` here, where a booking patches a single `key`.
  const watch = new RestoringScooterReservationStatus((keys) =>
    scooterMessageTransformQueue.push({ keys, transformData: { isReserved: false } }),
  );
  setRestoringScooterReservationStatus(watch);
  watch.execute();
  return watch;
}

/** Marks the scooters that anybody has booked. */
const markReservedMachines = () =>
  useReservationOverallCurrent.fetchQuietly().then(
    (reservations) => {
      // `scootersInfoId` is used as the key here and `imei` in the messages; both go to the same
      // queue and watch.
      for (const { scootersInfoId: key, expired } of reservations) {
        scooterMessageTransformQueue.push({ key, transformData: { isReserved: true } });
        reservationWatch().addScooterReserved({ key, expired });
      }
      // True when the marks are pushed, false when the list could not be read; a failed read is
      // thus an answer and not a rejection.
      return true;
    },
    () => false,
  );

/** Follows everybody's bookings of kick-scooters: a reserved one can't be rented. */
export const useScooterReservationSocket = defineSocket(() => {
  const isRider = useUserStore(({ user }) => user.isLogin);
  const areScootersKnown = useMachinesStore(({ scooters }) => scooters.length > 0);
  const canMark = isRider && areScootersKnown;
  // `void` keeps the watch from being returned to React, which would take it for the effect's
  // cleanup.
  useEffect(() => void reservationWatch(), []);

  return {
    channels: ['scooterReserved__any', 'scooterReservationCanceled__any'],
    messages: {
      scooterReserved__any: ({ imei, expired }: ScooterReserved) => {
        // A message without an imei names no scooter and is passed over.
        if (!imei) return;
        scooterMessageTransformQueue.push({ key: imei, transformData: { isReserved: true } });
        reservationWatch().addScooterReserved({ key: imei, expired });
      },
      scooterReservationCanceled__any: ({ imei }: ScooterReservationCanceled) => {
        // No patch is pushed here: the watch is told, and the mark is its to take away.
        if (imei) reservationWatch().restoreSpecificScooterReservationStatus(imei);
      },
    },
    reload: canMark ? markReservedMachines : undefined,
    // The socket may have opened before, or may not open at all.
    reloadsWith: canMark,
  };
});
