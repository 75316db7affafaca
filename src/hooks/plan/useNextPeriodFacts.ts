import { isKnownPlan } from '@/models/plan/planState';
import { usePlanContracts, useUserContracts } from '../queries/plans';
import { useNextRunOrAutoRenewUserContract } from './useNextRunOrAutoRenewUserContract';
import { usePausingUserContract } from './usePausingUserContract';
import { usePlanState } from './usePlanState';
import { useRidePlanStoreWithEffectContract } from './useRidePlanStoreWithEffectContract';

/**
 * What runs, what follows, and whether a pause lies between. Undefined until all of it is known: before that every
 * rider seems to have no next period.
 */
export function useNextPeriodFacts() {
  const planState = usePlanState();
  const running = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const catalogue = usePlanContracts();
  const contracts = useUserContracts();
  const { isPausingUserContract: isPausing, pausingUserContract: pause } = usePausingUserContract();
  const next = useNextRunOrAutoRenewUserContract();

  const isPlanKnown = isKnownPlan(planState);
  const missing = [catalogue, contracts].filter(({ isKnown, isError }) => !isKnown && isError);
  const retry = () => {
    if (planState.kind === 'FAILED') planState.reload();
    for (const { refetch } of missing) void refetch();
  };
  return {
    facts: isPlanKnown && contracts.isKnown && catalogue.isKnown ? { next, running, isPausing, pause } : undefined,
    /** Given only while something could not be read. */
    onRetry: planState.kind === 'FAILED' || missing.length > 0 ? retry : undefined,
  };
}
