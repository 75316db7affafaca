/*
 * Decides what a press on "leave" leads to and carries it out. The hook gathers the plan, a pause,
 * the plans on offer and the damages, and hands them to `leavingStep`, which names one step;
 * `steps` maps that name to an action. Most steps only open another page, while END_NEXT_PERIOD
 * cancels the renewal first and opens the success page afterwards. A press does nothing until the
 * cost is known, so callers must show `isLoading` and offer `onRetry` for that time.
 */
import { useRepeatedPress } from '@/components/useRepeatedPress';
import { ScreenNames as S } from '@/constants/screenNames';
import { useCancelUserContractAutoRenew } from '@/hooks/mutations/machineContractMutationHooks';
import { useNextRunOrAutoRenewUserContract } from '@/hooks/plan/useNextRunOrAutoRenewUserContract';
import { useOfferedPlans } from '@/hooks/plan/useOfferedPlans';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { selector, useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useContractLiquidatedDamages } from '@/hooks/queries/queryHooks';
import { endedPlanOf } from '@/models/plan/endedPlan';
import { type LeavingRequest, type LeavingStep, leavingStep, mayCostDamages } from '@/models/plan/leaving';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { goToTermination } from './termination';

export type { LeavingRequest };

const UNFINISHED = '終止尚未完成，請再按一次。';

type Options = { /** The rider has declined to stay. */ ignorePersuadeUserToStay?: boolean };

/** The next step for a rider who wants to leave their plan, or its renewal. */
export function useHandleUserContract(
  request: LeavingRequest,
  answers: Record<string, boolean> | null,
  { ignorePersuadeUserToStay = false }: Options = {},
) {
  const { push } = useAppNavigation();
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const plan = useRidePlanStoreWithEffectContract();
  const next = useNextRunOrAutoRenewUserContract();
  const offered = useOfferedPlans('MONTHLY');

  const isOldPlan = !!plan.activatedUserRidePlan?.ridePlan.isDeprecatedRidePlan;
  const endedId = selector.activatedUserContractId(plan) ?? null;
  // Damages are asked for only where all four conditions hold. Otherwise the query gets null
  // instead of an id, and the cost counts as known at once.
  const isCostly = isOldPlan && !isPausing && !!request.terminationUserContract && mayCostDamages(plan);
  const damages = useContractLiquidatedDamages(isCostly ? endedId : null);
  // A cost of 0 is a known cost. Only a missing number, while loading or after a failure, holds
  // the rider back.
  const isCostKnown = !isCostly || typeof damages.data === 'number';

  const { mutateAsync: endNextPeriod, isLoading: isEnding } = useCancelUserContractAutoRenew();
  const end = useRepeatedPress(async () => {
    // Read from the store when the action runs, not from the last render. `endedPlan` is worked
    // out before the cancelling, so that no change it makes to the store can alter what the
    // success page is given.
    const { runningUserContract: running, activatedUserRidePlan: activated } = useRidePlanStore.getState();
    const endedPlan = endedPlanOf(running, activated);
    // A running contract that is not active is passed as null. If this call fails, the success
    // page is not opened.
    await endNextPeriod(running?.isActive ? running.id : null);
    push(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { ...request, endedPlan });
  });

  const steps: Record<LeavingStep, () => unknown> = {
    END_NEXT_PERIOD: end.press,
    ASK_FOR_REFUND: () => push(S.APPLY_CONTRACT_REFUND_SCREEN),
    PAY_DAMAGES: () => push(S.LIQUIDATED_DAMAGES_CHECK_SCREEN, { userContractId: endedId }),
    // Without an activated contract there is nothing to terminate, and the press ends here.
    TERMINATE: () => endedId !== null && goToTermination(push, endedId),
    OFFER_PAUSE: () => push(S.PAUSE_CONTRACT_SCREEN, request),
    OFFER_OTHER_PLAN: () => push(S.CHANGE_PLAN_LIST_SCREEN, request),
    SHOW_SAVED_TIME: () => push(S.SAVED_COMMUTING_TIME_SCREEN, request),
  };

  const handleUserContract = async () => {
    // Nobody ends a contract without knowing what it costs.
    if (!isCostKnown) return;
    const step = leavingStep({
      request,
      answers: answers ?? {},
      isDecided: ignorePersuadeUserToStay,
      isPausing,
      isOldPlan,
      damages: isCostly ? (damages.data ?? 0) : 0,
      // Plans that could not be read may be there: the list of plans then offers to load them.
      hasOtherPlans: !!offered.onRetry || offered.data.some(({ id }) => id !== next?.ridePlan?.id),
    });
    if (step) await steps[step]();
  };

  // The list of other plans matters only while the rider may still be persuaded, so nobody else
  // waits for it.
  const isPersuading = !ignorePersuadeUserToStay && !isOldPlan;
  return {
    handleUserContract,
    /** What the last press has left undone. */
    notice: !isEnding && end.isUnfinished && UNFINISHED,
    isLoading: isEnding || damages.isLoading || (isPersuading && offered.isLoading),
    /** Given only while nobody knows what leaving costs. */
    onRetry: !isCostKnown && !damages.isLoading ? () => void damages.refetch() : undefined,
  };
}
