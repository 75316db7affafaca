import { useCallback, useEffect } from 'react';
import { readEntry } from '@/api/queryClient';
import { endBooking } from '@/hooks/mutations/booking';
import { isReservation, useUserCurrentReservation } from '@/hooks/queries/booking';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { useInitialMachines, useRentingMachine } from '@/hooks/queries/queryHooks';
import { useLastRentalLog, useUserBookingMachine } from '@/hooks/queries/userQueryHooks';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useLastingFailure } from '@/hooks/useLastingFailure';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import { useAppActive } from '@/services/useAppActive';
import { useUserStore } from '@/stores/userStore';
import { bookingKind } from './bookingKind';

/** The whole fleet is much to read again and again. */
const FLEET_WAIT_MS = 20_000;
const BOOKING_MAY_END_MS = 15_000;
const LOOKS_AFTER_MS = [0, 10_000, 30_000];

/**
 * The ride that the machines tell of, and the log. Where one of them knows of none nobody knows: both are read until they
 * agree.
 */
function useRide() {
  const ride = useRentingMachine();
  const accountId = useUserStore(({ user }) => user.id);
  const { isKnown, isFetching, isError } = useLastRentalLog(accountId);
  const isLogged = useUserStore(({ user }) => user.isLatestRentalRenting);
  const isAtOdds = ride.kind === (isLogged ? 'NONE' : 'RIDING');
  const tries = useRepeatedRead({
    isMissing: accountId !== null && (isAtOdds || !isKnown),
    isFetching,
    read: async () => {
      await useLastRentalLog.fetch();
      const isLogRenewed = useUserStore.getState().user.isLatestRentalRenting !== isLogged;
      // The log stands by what it said: it is the machines that are out of date.
      if (isAtOdds && !isLogRenewed) await useInitialMachines.fetchQuietly();
    },
    longestWaitMs: isKnown ? FLEET_WAIT_MS : undefined,
  });

  const isAgreed = ride.kind === 'RIDING' && isLogged;
  useEffect(() => {
    // Whatever was booked before is over, also where the service can't be asked.
    if (isAgreed) endBooking();
  }, [isAgreed]);

  if (!isAtOdds) return ride;
  return { data: ride.data, kind: isError || tries > 0 ? ('FAILED' as const) : ('UNKNOWN' as const) };
}

const readBooking = () => useUserCurrentReservation.fetch();
/** One that is gone may have become a ride. */
const askForBooking = async () => {
  if (!isReservation(await readBooking())) await useLastRentalLog.fetch();
};

/** Ride and booking may begin or end without this phone: by themselves, by customer service, on another phone. */
const readAll = () => {
  for (const read of [useLastRentalLog.fetch, readBooking]) {
    read().catch(() => {
      // What can't be read is asked for again.
    });
  }
};

/** What the rider holds, and whether that is known: the layout of the map depends on it. */
export function useRiderState() {
  const ride = useRide();
  const { data: bookingMachine } = useUserBookingMachine();
  const { data, isFetching, isError, refetch } = useUserCurrentReservation();
  const isVisitor = useUserStore(({ user }) => !user.auth.accountId);
  const booking = bookingKind({
    machine: bookingMachine,
    // Visitors are refused: they have none.
    reservation: isVisitor && isError ? null : data,
    isReading: isFetching,
    hasFailed: isError,
    areMachinesComing: ride.kind === 'UNKNOWN',
  });
  useRepeatedRead({ isMissing: !isVisitor && data === undefined, isFetching, read: readBooking });
  useAskingOn(isReservation(data), askForBooking, BOOKING_MAY_END_MS);
  useAppActive({ onAppActivated: readAll });
  useEffect(() => {
    // The pages of a start share one answer, and a service in trouble says "none", too.
    const look = () => {
      if (!isReservation(readEntry(useUserCurrentReservation.key()))) void refetch();
    };
    const looks = LOOKS_AFTER_MS.map((delay) => setTimeout(look, delay));
    return () => looks.forEach(clearTimeout);
  }, [refetch]);

  const load = useCallback(() => {
    void refetchMachinesAndStations();
    readAll();
  }, []);

  // During a ride nobody can have booked another machine.
  const kinds = ride.data ? [ride.kind] : [ride.kind, booking];
  const knowledge = kinds.includes('FAILED') ? 'FAILED' : kinds.includes('UNKNOWN') ? 'UNKNOWN' : 'KNOWN';
  const [lasting, reload] = useLastingFailure(knowledge, load);
  return { rentingMachine: ride.data, bookingMachine, knowledge: lasting, reload };
}
