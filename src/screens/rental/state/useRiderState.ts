import { useCallback } from 'react';
import { readEntry } from '@/api/queryClient';
import { refetchMachinesAndStations } from '@/hooks/fleet/fleetReload';
import { expectBooking, isReservation, useExpectedBooking, useUserCurrentReservation } from '@/hooks/queries/booking';
import { useInitialMachines, useRentingMachine } from '@/hooks/queries/queryHooks';
import { useLastRentalLog, useUserBookingMachine } from '@/hooks/queries/userQueryHooks';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useLastingFailure } from '@/hooks/useLastingFailure';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { bookingKind } from './bookingKind';
import { FLEET_WAIT_MS } from './useRideNews';

/**
 * The ride that the machines tell of. Where they name nobody and the log says that one runs, nobody knows: both are read
 * until they agree.
 */
function useRide() {
  const ride = useRentingMachine();
  const isRidingByLog = useUserStore(({ user }) => user.isLatestRentalRenting);
  const isMachineMissing = ride.kind === 'NONE' && isRidingByLog;
  const tries = useRepeatedRead({
    isMissing: isMachineMissing,
    isFetching: false,
    read: async () => {
      await useLastRentalLog.fetchQuietly();
      if (useUserStore.getState().user.isLatestRentalRenting) await useInitialMachines.fetchQuietly();
    },
    longestWaitMs: FLEET_WAIT_MS,
  });
  if (!isMachineMissing) return ride;
  return { ...ride, kind: tries > 0 ? ('FAILED' as const) : ('UNKNOWN' as const) };
}

const BOOKING_MAY_END_MS = 15_000;

/**
 * A booking may end on another phone or by customer service, and one that got no answer begin a minute later: no socket
 * tells of either.
 */
function useBookingNews({ data }: ReturnType<typeof useUserCurrentReservation>) {
  const { data: until = 0 } = useExpectedBooking();
  const isBooked = isReservation(data);
  const isOpen = isBooked || (data === null && Date.now() < until);
  const ask = async () => {
    const found = await useUserCurrentReservation.fetch();
    // It may have become a ride.
    if (isBooked && !found) await useLastRentalLog.fetchQuietly();
    // Another one may have been sent while the service was asked.
    if (!found && Date.now() > (readEntry(useExpectedBooking.key()) ?? 0)) await expectBooking(null);
  };
  useAskingOn(isOpen, ask, isBooked ? BOOKING_MAY_END_MS : undefined);
}

/** What the rider holds, and whether that is known: the layout of the map depends on it. */
export function useRiderState() {
  const ride = useRide();
  const { data: bookingMachine } = useUserBookingMachine();
  const reservation = useUserCurrentReservation();
  useBookingNews(reservation);
  const { isFetching: areMachinesComing } = useInitialMachines();
  const areMachinesKnown = useMachinesStore(({ isAlreadyTakenMachines }) => isAlreadyTakenMachines);
  const isVisitor = useUserStore(({ user }) => !user.auth.accountId);
  const booking = bookingKind({
    machine: bookingMachine,
    // Visitors are refused: they have none.
    reservation: isVisitor && reservation.isError ? null : reservation.data,
    isReading: reservation.isFetching,
    hasFailed: reservation.isError,
    areMachinesComing: ride.kind === 'UNKNOWN',
  });

  useRepeatedRead({
    isMissing: !isVisitor && (ride.kind === 'UNKNOWN' || ride.kind === 'FAILED') && !areMachinesKnown,
    isFetching: areMachinesComing,
    read: () => refetchMachinesAndStations(true),
  });
  useRepeatedRead({
    isMissing: !isVisitor && reservation.data === undefined,
    isFetching: reservation.isFetching,
    read: () => useUserCurrentReservation.fetch(),
  });

  const latest = useLatest({ ride, booking, reservation });
  const load = useCallback(() => {
    const now = latest.current;
    // A booking that was read can only lack its machine.
    if (now.ride.kind === 'FAILED' || now.reservation.data) now.ride.reload();
    if (now.booking === 'FAILED' && !now.reservation.data) void now.reservation.refetch();
  }, []);

  // During a ride nobody can have booked another machine.
  const kinds = ride.data ? [] : [ride.kind, booking];
  const knowledge = kinds.includes('FAILED') ? 'FAILED' : kinds.includes('UNKNOWN') ? 'UNKNOWN' : 'KNOWN';
  const [lasting, reload] = useLastingFailure(knowledge, load);
  return { rentingMachine: ride.data, bookingMachine, knowledge: lasting, reload };
}
