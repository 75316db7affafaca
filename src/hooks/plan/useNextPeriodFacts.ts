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
  const { isFetched: hasContracts } = useUserContracts();
  const { isPausingUserContract: isPausing, pausingUserContract: pause } = usePausingUserContract();
  const next = useNextRunOrAutoRenewUserContract();

  const isPlanKnown = planState.kind !== 'UNKNOWN' && planState.kind !== 'FAILED';
  const isCatalogueMissing = catalogue.isError && !catalogue.data;
  const retry = () => {
    if (planState.kind === 'FAILED') planState.reload();
    if (isCatalogueMissing) void catalogue.refetch();
  };
  return {
    facts: isPlanKnown && hasContracts && catalogue.data ? { next, running, isPausing, pause } : undefined,
    /** Given only while something could not be read. */
    onRetry: planState.kind === 'FAILED' || isCatalogueMissing ? retry : undefined,
  };
}
