import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useContractLiquidatedDamages } from '@/hooks/queries/queryHooks';

/**
 * The contract that the rider is about to end, with the plan and what leaving costs. Undefined until all is known; null
 * where the rider has no such contract.
 */
export function useEndedContract(userContractId: unknown) {
  const planState = usePlanState();
  const { runningUserContract, nextRunUserContract, activatedUserRidePlan } = useRidePlanStoreWithEffectContract();
  const isOwn = [runningUserContract, nextRunUserContract].some((owned) => owned && owned.id === userContractId);
  const id = isOwn ? (userContractId as number) : null;
  const damages = useContractLiquidatedDamages(id);

  const subject = () => {
    if (planState.kind === 'UNKNOWN' || planState.kind === 'FAILED') return undefined;
    if (!id || !runningUserContract || !activatedUserRidePlan) return null;
    // Not loaded is not for free.
    if (typeof damages.data !== 'number') return undefined;
    const cost = damages.data;
    return { id, userContract: runningUserContract, userRidePlan: activatedUserRidePlan, damages: cost };
  };
  const retry = () => {
    if (planState.kind === 'FAILED') planState.reload();
    if (damages.isError) void damages.refetch();
  };
  const isFailed =
    planState.kind === 'FAILED' || (id !== null && !damages.isLoading && typeof damages.data !== 'number');
  return { subject: subject(), onRetry: isFailed && retry };
}

export type EndedContract = NonNullable<ReturnType<typeof useEndedContract>['subject']>;
