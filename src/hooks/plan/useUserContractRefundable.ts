import { useEffect } from 'react';
import { isRefundable } from '@/models/plan/refundability';
import { RentalLogsFactory } from '@/models/rentalLog';
import { useRentingMachine } from '../queries/machines';
import { useRentalLogs } from '../queries/rentalLogs';
import { useRidePlanStoreWithEffectContract } from './useRidePlanStoreWithEffectContract';

/**
 * Whether the rider may have the money for the running contract back. Undefined until it is known what he has ridden;
 * `onRetry` is given only while that could not be read.
 */
export function useUserContractRefundable() {
  const userContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const { data: rentalLogs, isFetching, isError, refetch } = useRentalLogs();
  const riding = useRentingMachine();

  useEffect(() => {
    void refetch();
  }, [refetch]);

  const isRidingKnown = riding.kind === 'RIDING' || riding.kind === 'NONE';
  const retry = () => {
    if (!rentalLogs) void refetch();
    if (riding.kind === 'FAILED') riding.reload();
  };
  const hasFailed = !isFetching && ((!rentalLogs && isError) || riding.kind === 'FAILED');
  const known = !isFetching && isRidingKnown ? rentalLogs : undefined;
  return {
    isRefundable:
      userContract &&
      known &&
      isRefundable(userContract, RentalLogsFactory.createRentalLogs(known), { isRiding: riding.kind === 'RIDING' }),
    onRetry: hasFailed ? retry : undefined,
  };
}
