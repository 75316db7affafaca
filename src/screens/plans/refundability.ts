import { useEffect } from 'react';
import { DAY_CAN_REFUNDABLE } from '@/constants/app';
import { useRidePlanStoreWithEffectContract } from '@/hooks/queries/ridePlanStore';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { instantOf } from '@/models/period';
import { type RentalLog, RentalLogsFactory } from '@/models/rentalLog';
import { DateClass, type DateInput } from '@/utils/date';

const midnightOf = (date?: DateInput) => new DateClass(new DateClass(date).YMD);

/** Calendar days, whatever the hour: the day of the purchase is day 0. */
export function checkUserContractIsBuyWithinDays(createdAt: DateInput, days: number) {
  if (Number.isNaN(instantOf(createdAt))) return false;
  return midnightOf().diff(midnightOf(createdAt).value, 'day') < days;
}

/** Paid or not, a ride that is billed to the contract counts. */
export function checkUserHasNoRentalLogsBetweenContract(userContractId: number | null, rentalLogs: RentalLog[]) {
  return rentalLogs.every(({ billObject }) => !billObject || billObject.userContractId !== userContractId);
}

/** Whether the rider may have the money for the running contract back. Not before all rides are known. */
export function useUserContractRefundable() {
  const userContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const { data: rentalLogs, isFetching, refetch } = useRentalLogs();

  useEffect(() => {
    refetch();
  }, [refetch]);

  if (isFetching || !userContract) return false;
  return (
    checkUserContractIsBuyWithinDays(userContract.createdAt, DAY_CAN_REFUNDABLE) &&
    checkUserHasNoRentalLogsBetweenContract(userContract.id, RentalLogsFactory.createRentalLogs(rentalLogs)) &&
    !userContract.isByConvert
  );
}
