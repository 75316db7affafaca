import { useEffect } from 'react';
import { endBooking } from '@/hooks/mutations/booking';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useInitialMachines } from '@/hooks/queries/queryHooks';
import { useLastRentalLog } from '@/hooks/queries/userQueryHooks';
import { useLastingFailure } from '@/hooks/useLastingFailure';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import type { Machine } from '@/models/machine';
import { useAppActive } from '@/services/useAppActive';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';

/** The whole fleet is much to read again and again. */
export const FLEET_WAIT_MS = 20_000;

const readRide = () => useLastRentalLog.fetchQuietly().catch(() => {});
const readBooking = () => useUserCurrentReservation.fetch().catch(() => {});
const isRidingByLog = () => useUserStore.getState().user.isLatestRentalRenting;

/**
 * The rider's last ride, read again whenever it may have begun or ended without this phone: by itself, by customer
 * service, on another phone. The sockets tell of the machine only, and nothing while the app is in the background.
 * Answers what is known of the ride on this machine.
 */
export function useRideNews(rentingMachine: Machine | null) {
  const accountId = useUserStore(({ user }) => user.id);
  const { isKnown, isFetching, isError, refetch } = useLastRentalLog(accountId);

  useAppActive({
    onAppActivated: () => {
      void readRide();
      void readBooking();
    },
  });

  const ridden = rentingMachine && `${rentingMachine.type} ${rentingMachine.id}`;
  useEffect(() => {
    const { user } = useUserStore.getState();
    if (user.id && Boolean(ridden) !== user.isLatestRentalRenting) void readRide();
    // A ride has used up the booking, which would hide it.
    if (ridden) void readBooking();
  }, [ridden]);

  const isRiding = useUserStore(({ user }) => user.isLatestRentalRenting);
  useEffect(() => {
    // Machine and log agree: whatever was booked before is over, also where the service can't be asked.
    if (ridden && isRiding) endBooking();
  }, [ridden, isRiding]);
  const areMachinesKnown = useMachinesStore(({ isAlreadyTakenMachines }) => isAlreadyTakenMachines);
  useEffect(() => {
    // A ride without its machine: the sockets have not told whose it is now.
    if (isRiding && !ridden && areMachinesKnown) useInitialMachines.fetchQuietly().catch(() => {});
  }, [isRiding, ridden, areMachinesKnown]);

  /** The machine is the rider's, and the log knows of no ride: one of them is out of date. */
  const isLogBehind = ridden !== null && !isRiding;
  const tries = useRepeatedRead({
    isMissing: accountId !== null && (!isKnown || isLogBehind),
    isFetching,
    read: async () => {
      await useLastRentalLog.fetchQuietly();
      if (isLogBehind && !isRidingByLog()) await useInitialMachines.fetchQuietly();
    },
    longestWaitMs: isLogBehind ? FLEET_WAIT_MS : undefined,
  });
  const missing = isError || tries > 0 ? 'FAILED' : 'UNKNOWN';
  const [knowledge, reload] = useLastingFailure(isLogBehind ? missing : 'KNOWN', () => void refetch());
  return { knowledge, reload };
}
