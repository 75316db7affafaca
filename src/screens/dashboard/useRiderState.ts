import { useCallback } from 'react';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useUserBookingMachine } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { bookingKind } from './bookingKind';
import { useLastingFailure } from './useLastingFailure';

/** What the rider holds, and whether that is known: the layout of the map depends on it. */
export function useRiderState() {
  const ride = useRentingMachine();
  const { data: bookingMachine } = useUserBookingMachine();
  const reservation = useUserCurrentReservation();
  const isVisitor = useUserStore(({ user }) => !user.auth.accountId);
  const booking = bookingKind({
    machine: bookingMachine,
    // Visitors are refused: they have none.
    reservation: isVisitor && reservation.isError ? null : reservation.data,
    isReading: reservation.isFetching,
    hasFailed: reservation.isError,
    areMachinesComing: ride.kind === 'UNKNOWN',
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
