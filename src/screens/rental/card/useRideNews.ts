import { useEffect } from 'react';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useInitialMachines } from '@/hooks/queries/queryHooks';
import { useLastRentalLog } from '@/hooks/queries/userQueryHooks';
import type { Machine } from '@/models/machine';
import { useAppActive } from '@/services/useAppActive';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';

const readRide = () => useLastRentalLog.fetchQuietly().catch(() => {});
const readBooking = () => useUserCurrentReservation.fetchQuietly().catch(() => {});

/**
 * The rider's last ride, read again whenever it may have begun or ended without this phone: by itself, by customer
 * service, on another phone. The sockets tell of the machine only, and nothing while the app is in the background.
 */
export function useRideNews(rentingMachine: Machine | null) {
  const accountId = useUserStore(({ user }) => user.id);
  const { isLoading, isFetching, isError, refetch } = useLastRentalLog(accountId);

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
  }, [ridden]);

  const isRiding = useUserStore(({ user }) => user.isLatestRentalRenting);
  const areMachinesKnown = useMachinesStore(({ isAlreadyTakenMachines }) => isAlreadyTakenMachines);
  useEffect(() => {
    // A ride without its machine: the sockets have not told whose it is now.
    if (isRiding && !ridden && areMachinesKnown) useInitialMachines.fetchQuietly().catch(() => {});
  }, [isRiding, ridden, areMachinesKnown]);

  return { isLoading, isFetching, isError, reload: refetch };
}
