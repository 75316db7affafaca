import { useEffect, useMemo } from 'react';
import { accountApi } from '@/api/accountApi';
import { machineApi } from '@/api/machineApi';
import { type EntryKey, readEntry, writeEntry } from '@/api/queryClient';
import type { Machine } from '@/models/machine';
import { instantOf } from '@/models/period';
import type { CurrentReservation, ReservationRecord } from '@/models/records/reservation';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance } from '@/stores/userStore';
import { defineNotes } from '../notes';
import { defineQuery } from './defineQuery';
import { recordOrNone } from './recordOf';
import { rowsOf } from './rowsOf';

export const BOOKED_MACHINE: EntryKey<Machine | null> = ['machine', 'booking'];

function isReservation(reservation: CurrentReservation | null | undefined): reservation is ReservationRecord {
  return Boolean(reservation?.type);
}

const LASTS_MS = 5 * 60_000;
const ID = 'booking';
/** On the device, since the app may be closed on the way to the machine. */
const running = defineNotes<{ id: string; createdAt: string }>(
  'booking',
  ({ createdAt }) => !(Date.now() - instantOf(createdAt) < LASTS_MS),
);

/**
 * The service says "none" by an empty reply, as one in trouble does. While a booking may run, it has to say so twice, and
 * to answer with a list in between that always has a body.
 */
async function readReservation(): Promise<CurrentReservation | null> {
  const reservation = await recordOrNone(accountApi.reservationCurrent());
  if (reservation || (await running.find()).length === 0) return reservation;
  await rowsOf(accountApi.getAnHourReservations());
  return recordOrNone(accountApi.reservationCurrent());
}

export const useUserCurrentReservation = defineQuery({
  key: ['user', 'current', 'reservation'],
  read: readReservation,
  patch: (reservation) => {
    transformUserInstance('reservation')(reservation);
    if (isReservation(reservation)) {
      void running.keep({ id: ID, createdAt: reservation.createdAt });
      return;
    }
    void running.forget(ID);
    writeEntry(BOOKED_MACHINE, null);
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
