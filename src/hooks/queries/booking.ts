import { useEffect, useMemo } from 'react';
import { accountApi } from '@/api/accountApi';
import { machineApi } from '@/api/machineApi';
import { type EntryKey, readEntry, writeEntry } from '@/api/queryClient';
import type { Machine } from '@/models/machine';
import type { CurrentReservation, ReservationRecord } from '@/models/records/reservation';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance } from '@/stores/userStore';
import { wait } from '@/utils/wait';
import { defineQuery } from './defineQuery';
import { recordOrNone } from './recordOf';

export const BOOKED_MACHINE: EntryKey<Machine | null> = ['machine', 'booking'];

export function isReservation(reservation: CurrentReservation | null | undefined): reservation is ReservationRecord {
  return Boolean(reservation?.type);
}

const CURRENT: EntryKey<CurrentReservation | null> = ['user', 'current', 'reservation'];
const CONFIRMED_AFTER_MS = 2000;

/** The service says "none" by an empty reply, as one in trouble does: a booking that shows takes two to go. */
async function readReservation(): Promise<CurrentReservation | null> {
  const reservation = await recordOrNone(accountApi.reservationCurrent());
  if (reservation || !isReservation(readEntry(CURRENT))) return reservation;
  await wait(CONFIRMED_AFTER_MS);
  return recordOrNone(accountApi.reservationCurrent());
}

export const useUserCurrentReservation = defineQuery({
  key: CURRENT,
  read: readReservation,
  // The map asks until there is an answer.
  isQuiet: true,
  patch: (reservation) => {
    transformUserInstance('reservation')(reservation);
    if (!isReservation(reservation)) writeEntry(BOOKED_MACHINE, null);
  },
});

/** Whoever books, cancels or rents writes this entry; no request fills it. */
const useBookedMachine = defineQuery({
  key: BOOKED_MACHINE,
  read: async () => readEntry(BOOKED_MACHINE) ?? null,
  load: 'onRefetch',
});

/** The machine that the rider has booked, or null. */
export function useUserBookingMachine() {
  const {
    data: reservation,
    isLoading,
    isFetching,
    isFetched,
    isSuccess,
    isError,
    error,
    refetch,
    remove,
  } = useUserCurrentReservation();
  const { data: booked } = useBookedMachine();

  // A reload may be about to tell that the booking has become a ride: what was reserved before it doesn't count.
  const isWaiting = !booked && isFetching;
  const reserved = useMachinesStore((machines) => {
    if (booked || isWaiting || !isReservation(reservation)) return null;
    const id = reservation.scootersInfoId ?? reservation.vehiclesInfoId ?? undefined;
    return machineApi[reservation.type].getMachine({ id }, machines) ?? null;
  });
  useEffect(() => {
    if (reserved) writeEntry(BOOKED_MACHINE, reserved);
  }, [reserved]);

  const data = booked ?? reserved;
  return useMemo(
    () => ({
      data,
      isLoading: !booked && isLoading,
      isFetching,
      isFetched,
      isSuccess,
      isError,
      error,
      remove,
      refetch: () => {
        writeEntry(BOOKED_MACHINE, null);
        void refetch();
      },
    }),
    [data, booked, isLoading, isFetching, isFetched, isSuccess, isError, error, remove, refetch],
  );
}
