/*
 * Finds the start and end of one activated ride plan within one of the rider's contracts.
 */
import { UserContractsFactory } from '@/models/userContract';
import { useUserContracts } from '../queries/plans';

/** From when to when an allowance lasts; nulls where that isn't known. */
export function useUserRidePlanDuration(
  userContractId: number | null | undefined,
  userRidePlanId: number | null | undefined,
) {
  const { data: records, isFetching } = useUserContracts();
  const userContract = UserContractsFactory.createUserContracts(records).find(({ id }) => id === userContractId);
  // The plan is looked for only in the contract with the given id, so a pair that doesn't belong
  // together gives nulls.
  const period = userContract?.activateDatas.find(
    ({ activatedUserRidePlanId }) => activatedUserRidePlanId === userRidePlanId,
  )?.ridePlanDuration;
  return {
    userRidePlanStartTime: period?.[0] ?? null,
    userRidePlanEndTime: period?.[1] ?? null,
    isFetchSuccess: !isFetching,
  };
}
