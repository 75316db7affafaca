import { useEffect } from 'react';
import { isRefundable } from '@/models/plan/refundability';
import { RentalLogsFactory } from '@/models/rentalLog';
import { useRentalLogs } from '../queries/rentalLogs';
import { useRidePlanStoreWithEffectContract } from './useRidePlanStoreWithEffectContract';

/** Whether the rider may have the money for the running contract back. Not before all rides are known. */
export function useUserContractRefundable() {
  const userContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const { data: rentalLogs, isFetching, refetch } = useRentalLogs();

  useEffect(() => {
    refetch();
  }, [refetch]);

  if (isFetching || !userContract || !rentalLogs) return false;
  return isRefundable(userContract, RentalLogsFactory.createRentalLogs(rentalLogs));
}
