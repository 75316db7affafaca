import { useEffect } from 'react';
import { beginStart } from '@/hooks/queries/appStart';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import { useLastRentalLog, useUserCreditCard, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { loadFleet } from '@/realtime/machineSocket';
import { getSessionNumber, useUserStore } from '@/stores/userStore';

/**
 * What a rider's map waits for: it would ask only when it opens, after the splash and two more pages. First the profile,
 * which those pages wait for: a browser sends few requests at a time.
 */
const FIRST_READS = [
  useUserProfile,
  useUserCurrentReservation,
  useLastRentalLog,
  useUserCreditCard,
  useLocationSettings,
];

/**
 * Begins them as soon as the account is known, and lets the pages of the start share them. The map asks again for what
 * fails, and tells of it.
 */
export function useFirstReads(accountId: number | null | undefined) {
  // Whoever signs in again has lost what was loaded, also with the same account.
  const session = useUserStore(getSessionNumber);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each session loads anew
  useEffect(() => {
    if (!accountId) return;
    const endStart = beginStart();
    for (const { fetchQuietly } of FIRST_READS) fetchQuietly().catch(() => {});
    // Not only when its socket opens: on a bad line that can be long after the map.
    loadFleet();
    return endStart;
  }, [accountId, session]);
}
