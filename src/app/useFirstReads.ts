import { useEffect } from 'react';
import { refetchMachinesAndStations } from '@/hooks/fleet/fleetReload';
import { beginStart } from '@/hooks/queries/appStart';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import { useLastRentalLog, useUserCreditCard } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';

/** What a rider's map waits for: it would ask only when it opens, after the splash and two more pages. */
const FIRST_READS = [useUserCurrentReservation, useLastRentalLog, useUserCreditCard, useLocationSettings];

/** The machine socket has the fleet loaded when it opens. */
const SOCKET_OPENS_WITHIN_MS = 800;

const untilSplashIsOver = () =>
  new Promise<void>((resolve) => {
    const stop = useUserStore.subscribe(look);
    function look() {
      if (!useUserStore.getState().isAlreadyShowSplash) return;
      stop();
      resolve();
    }
    look();
  });

/**
 * Where the socket is not open by the end of the splash, the fleet is loaded without it: from then on the device is being
 * checked, and everything large would wait behind that.
 */
function loadFleetInTime() {
  let isOver = false;
  const timer = setTimeout(async () => {
    await untilSplashIsOver();
    if (!isOver) void refetchMachinesAndStations(true);
  }, SOCKET_OPENS_WITHIN_MS);
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}

/**
 * Begins them as soon as the account is known, and lets the pages of the start share them. The map asks again for what
 * fails, and tells of it.
 */
export function useFirstReads(accountId: number | null | undefined) {
  useEffect(() => {
    if (!accountId) return;
    const endStart = beginStart();
    for (const { fetchQuietly } of FIRST_READS) fetchQuietly().catch(() => {});
    const endLoading = loadFleetInTime();
    return () => {
      endLoading();
      endStart();
    };
  }, [accountId]);
}
