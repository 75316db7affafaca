import { useEffect, useState } from 'react';
import { ErrorRecord } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SecondButton } from '@/components/SecondButton';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import { isContractKept } from '@/hooks/mutations/endContract';
import { useTerminationUserContract } from '@/hooks/mutations/machineContractMutationHooks';
import { paymentOf } from '@/hooks/mutations/payment';
import { type EndedPlan, endedPlanOf } from '@/models/plan/endedPlan';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { damagesSubject } from './damagesSubject';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** Opened by `goToTermination`. */
    TERMINATION_CONTRACT_SCREEN: { userContractId: number; press: number };
  }
}

type Ending = { done: Promise<unknown>; endedPlan: EndedPlan | undefined };

/** By press. */
const endings = new Map<number, Ending>();

/** Why the contract stands, and nothing was charged, in the form of a refused payment's reason. Null: nobody knows. */
async function reasonKept(error: unknown) {
  const payment = await paymentOf(Promise.reject(error));
  if (payment.kind === 'refused') return payment.reason;
  // The ending got no answer, but the contract could be read afterwards.
  return error instanceof ErrorRecord && isContractKept(error.data) ? error.data : null;
}

const IGNORE = { ignoreAddCurrentPageToRouteHistory: true };

/** Ends the contract that the rider has agreed to end, and shows only that it is at it. */
export function TerminationContractScreen({ route }: ScreenProps<'TERMINATION_CONTRACT_SCREEN'>) {
  const { userContractId, press } = route.params ?? {};
  const { replace } = useAppNavigation();
  const { goToMemberInfo } = useGoToMemberInfo();
  const { mutateAsync: end } = useTerminationUserContract();
  const [isUnanswered, setIsUnanswered] = useState(false);
  useLoadingWhile(!isUnanswered);

  const begin = (isRepeat: boolean): Ending => {
    const { runningUserContract, activatedUserRidePlan } = useRidePlanStore.getState();
    const ending = {
      done: end({ userContractId, isRepeat }),
      // Once it has ended the rider has no plan to tell of.
      endedPlan: endings.get(press)?.endedPlan ?? endedPlanOf(runningUserContract, activatedUserRidePlan),
    };
    endings.set(press, ending);
    return ending;
  };

  const follow = async ({ done, endedPlan }: Ending, isShown: () => boolean) => {
    const error = await done.then(
      () => null,
      (reason: unknown) => ({ reason }),
    );
    if (!isShown()) return;
    if (!error) {
      replace(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true, endedPlan }, IGNORE);
      return;
    }
    const reason = await reasonKept(error.reason);
    if (!reason) {
      setIsUnanswered(true);
      return;
    }
    const context = useCheckoutContextStore.getState();
    context.enterCheckout(damagesSubject(userContractId));
    context.setFailedCheckoutRouteContext({ name: S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN, params: { userContractId } });
    replace(S.FAILED_CHECKOUT_SCREEN, { reason }, IGNORE);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each press
  useEffect(() => {
    if (!userContractId || !press) {
      goToMemberInfo();
      return;
    }
    if (isUnanswered) return;
    let isShown = true;
    void follow(endings.get(press) ?? begin(false), () => isShown);
    return () => {
      isShown = false;
    };
  }, [userContractId, press, isUnanswered]);

  if (!isUnanswered) return null;
  const lookAgain = () => {
    begin(true);
    setIsUnanswered(false);
  };
  return (
    <LoadFailed what="終止結果" onRetry={lookAgain}>
      <TrackedButton
        render={SecondButton}
        id={BUTTON_ID.MAIN.GO_BACK}
        title="返回"
        width={200}
        height={48}
        onPress={goToMemberInfo}
      />
    </LoadFailed>
  );
}
