import { useMemo, useRef } from 'react';
import { readEntry } from '@/api/queryClient';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { useBill } from '@/hooks/queries/queryHooks';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { type RideKey, type RideToPay, rideToPay } from '@/models/checkout/rideToPay';
import { useUserStore } from '@/stores/userStore';

type Subject = {
  /** Undefined: not known yet. Null: there is nothing to pay for. */
  ride: RideToPay | null | undefined;
  onRetry: (() => void) | false;
};

/** The ride of a checkout. Once it is found it stays the same one, whatever is loaded meanwhile. */
export function useRideToPay(asked: RideKey | null): Subject {
  const first = useRef<RideToPay | null>(null);
  const user = useUserStore((state) => state.user);
  const { data: lastBill } = useBill();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the route's ride doesn't change while it shows
  const found = useMemo(
    () =>
      rideToPay({
        asked: first.current ?? asked,
        lastBill,
        returned: readEntry(RETURNING_MACHINE),
        logs: user.rentalLogs,
        latest: user.latestRentalLog,
      }),
    [lastBill, user.rentalLogs],
  );
  first.current ??= found;
  const isUnpaidBill = first.current?.isUnpaidBill ?? false;
  const ride = useMemo(() => found && { ...found, isUnpaidBill }, [found, isUnpaidBill]);

  // Without it here, it may be among the rides that are still to be loaded.
  const logs = useRentalLogs(!first.current && user.id);
  if (ride) return { ride, onRetry: false };
  if (!user.id || logs.isFetching) return { ride: undefined, onRetry: false };
  return logs.isError ? { ride: undefined, onRetry: () => void logs.refetch() } : { ride: null, onRetry: false };
}
