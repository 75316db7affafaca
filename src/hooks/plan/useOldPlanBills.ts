/*
 * Joins the rider's contracts and rides into plan bills, and offers a retry while the bills can't
 * be worked out because a query failed.
 */
import { useMemo } from 'react';
import { oldPlanBillsOf } from '@/models/plan/oldPlanBills';
import { RentalLogsFactory } from '@/models/rentalLog';
import { UserContractsFactory } from '@/models/userContract';
import { useUserContracts } from '../queries/plans';
import { useRentalLogs } from '../queries/rentalLogs';

/** The bills of the rider's plans. Undefined until contracts and rides are loaded: before that nothing seems to be owed. */
export function useOldPlanBills() {
  const { data: records, isKnown: hasContracts, isError, refetch } = useUserContracts();
  const rides = useRentalLogs(true);
  const { data: rentalLogs } = rides;

  const bills = useMemo(
    () =>
      hasContracts && rentalLogs
        ? oldPlanBillsOf(
            UserContractsFactory.createUserContracts(records),
            RentalLogsFactory.createRentalLogs(rentalLogs),
          )
        : undefined,
    [hasContracts, records, rentalLogs],
  );
  // Bills at hand outweigh an error: a refresh that fails later neither hides them nor offers a
  // retry.
  const hasFailed = !bills && (isError || rides.isError);
  const retry = () => {
    // Only what failed is asked for again.
    if (isError) void refetch();
    if (rides.isError) void rides.refetch();
  };
  // `onRetry` is false, not undefined, when there is nothing to retry.
  return { bills, onRetry: hasFailed && retry };
}
