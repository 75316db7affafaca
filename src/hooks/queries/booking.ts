import { useEffect, useMemo } from 'react';
import { accountApi } from '@/api/accountApi';
import { machineApi } from '@/api/machineApi';
import { type EntryKey, overtakeLoads, readEntry, writeEntry } from '@/api/queryClient';
import type { Machine } from '@/models/machine';
import { instantOf } from '@/models/period';
import type { CurrentReservation, ReservationRecord } from '@/models/records/reservation';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance } from '@/stores/userStore';
import { defineNotes, riderId } from '../notes';
import { defineQuery } from './defineQuery';
import { recordOrNone } from './recordOf';

export const BOOKED_MACHINE: EntryKey<Machine | null> = ['machine', 'booking'];

export function isReservation(reservation: CurrentReservation | null | undefined): reservation is ReservationRecord {
  return Boolean(reservation?.type);
}

const LASTS_MS = 5 * 60_000;
const ID = 'booking';
/** Until when the service may hold a booking. On the device, since the app may be closed on the way to the machine. */
const expected = defineNotes<{ id: string; until: number }>('booking', ({ until }) => Date.now() > until);

/** At a start one empty answer is too few, whatever the device remembers. */
const START_MS = 10_000;

export const useExpectedBooking = defineQuery({
  key: ['user', 'expected', 'reservation'],
  read: async () => (await expected.find())[0]?.until ?? Date.now() + START_MS,
  load: 'once',
  // Before the rider is recognised it would seem to be somebody else's.
  when: () => riderId(),
});

/** Null: surely none. */
export async function expectBooking(until: number | null) {
  overtakeLoads(useExpectedBooking.key());
  writeEntry(useExpectedBooking.key(), until ?? 0);
  await (until === null ? expected.forget(ID) : expected.keep({ id: ID, until }));
}

const CURRENT: EntryKey<CurrentReservation | null> = ['user', 'current', 'reservation'];
const CONFIRMED_AFTER_MS = 2000;

/** The service says "none" by an empty reply, as one in trouble does. Where a booking may run it has to say so twice. */
async function readReservation(): Promise<CurrentReservation | null> {
  const reservation = await recordOrNone(accountApi.reservationCurrent());
  if (reservation || readEntry(CURRENT) === null || (await expected.find()).length === 0) return reservation;
  await new Promise((resolve) => setTimeout(resolve, CONFIRMED_AFTER_MS));
  return recordOrNone(accountApi.reservationCurrent());
}

export const useUserCurrentReservation = defineQuery({
  key: CURRENT,
  read: readReservation,
  // The map asks until there is an answer.
  isQuiet: true,
  patch: (reservation) => {
    transformUserInstance('reservation')(reservation);
    if (isReservation(reservation)) void expectBooking((instantOf(reservation.createdAt) || Date.now()) + LASTS_MS);
    else writeEntry(BOOKED_MACHINE, null);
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
