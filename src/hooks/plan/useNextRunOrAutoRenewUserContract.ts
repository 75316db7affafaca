/*
 * Gathers the store's contracts, the pause, the rider's contracts and the catalogue, and leaves
 * the choice of the next contract to `nextRunUserContractOf`. Data that is still loading is passed
 * on as it is, so a null means "none" only once the queries are known.
 */
import { type NextRunUserContract, nextRunUserContractOf } from '@/models/plan/nextRunUserContract';
import { usePlanContracts, useUserContracts } from '../queries/plans';
import { usePausingUserContract } from './usePausingUserContract';
import { useRidePlanStoreWithEffectContract } from './useRidePlanStoreWithEffectContract';

export function useNextRunOrAutoRenewUserContract(): NextRunUserContract | null {
  const { nextRunUserContract, runningUserContract, activatedUserRidePlan } = useRidePlanStoreWithEffectContract();
  const { pausingUserContract: pausing } = usePausingUserContract();
  const { data: userContracts } = useUserContracts();
  const { data: plans } = usePlanContracts();
  return nextRunUserContractOf({
    nextRunUserContract,
    runningUserContract,
    activatedUserRidePlan,
    pausing,
    userContracts,
    plans,
  });
}
