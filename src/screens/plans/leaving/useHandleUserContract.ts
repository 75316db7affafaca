import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useCancelUserContractAutoRenew } from '@/hooks/mutations/machineContractMutationHooks';
import { useCancelPausingUserContract } from '@/hooks/plan/useCancelPausingUserContract';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRidePlanStore } from '@/stores/ridePlanStore';

/** What a rider who leaves has asked for: exactly one is true. It travels through all screens on the way out. */
export type LeavingRequest = {
  terminationUserContract?: boolean;
  refundUserContract?: boolean;
  cancelUserContractAutoRenew?: boolean;
};

type Options = { /** The rider has declined to stay. */ ignorePersuadeUserToStay?: boolean };

/** The next step for a rider who wants to leave their plan, or its renewal. */
export function useHandleUserContract(
  request: LeavingRequest,
  _answers: Record<string, boolean> | null,
  _options: Options = {},
) {
  const { push } = useAppNavigation();
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const { mutateAsync: cancelRenewal, isLoading: isCanceling } = useCancelUserContractAutoRenew();
  const succeed = () => push(ScreenNames.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, request);
  const { handleCancelPausingUserContract: endPause, isLoading: isEndingPause } = useCancelPausingUserContract(succeed);

  const handleUserContract = async () => {
    if (isPausing) return endPause();
    const { runningUserContract: running } = useRidePlanStore.getState();
    if (running?.id == null) return;
    try {
      await cancelRenewal(running.id);
      succeed();
    } catch (error) {
      tellRider(error);
    }
  };
  return { handleUserContract, isLoading: isCanceling || isEndingPause };
}
