/*
 * Ends a contract as soon as it is opened and leads on by the outcome. The effect starts one
 * request for each press, or joins the one already kept in the module's map, and follow waits for
 * it. Success and a refusal each replace this screen by another; if it stays unclear whether the
 * contract has ended, a notice appears, and look asks again until that is settled or the rider
 * leaves.
 */
import { useEffect, useState } from 'react';
import { ErrorRecord } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoticeButton, PageNotice } from '@/components/PageNotice';
import { ScreenNames as S } from '@/constants/screenNames';
import { isContractKept } from '@/hooks/mutations/endContract';
import { useTerminationUserContract } from '@/hooks/mutations/machineContractMutationHooks';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useIsShown } from '@/hooks/useIsShown';
import { subjectOf } from '@/models/checkout/subject';
import { type EndedPlan, endedPlanOf } from '@/models/plan/endedPlan';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useRidePlanStore } from '@/stores/ridePlanStore';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** Opened by `goToTermination`. */
    TERMINATION_CONTRACT_SCREEN: { userContractId: number; press: number };
  }
}

/**
 * The promise can be followed more than once, and the plan is the one the rider had when the
 * ending began.
 */
type Ending = { done: Promise<unknown>; endedPlan: EndedPlan | undefined };

/** By press. */
const endings = new Map<number, Ending>();

const UNCONFIRMED = '尚未確認方案是否已終止，請勿重複付款。';
const IGNORE = { ignoreAddCurrentPageToRouteHistory: true };

/** Ends the contract that the rider has agreed to end, and shows only that it is at it. */
export function TerminationContractScreen({ route }: ScreenProps<'TERMINATION_CONTRACT_SCREEN'>) {
  const { userContractId, press } = route.params ?? {};
  const { replace } = useAppNavigation();
  const { goToMemberInfo } = useGoToMemberInfo();
  const { mutateAsync: end } = useTerminationUserContract();
  const isShown = useIsShown();
  const [isUnconfirmed, setIsUnconfirmed] = useState(false);
  const [isLooking, setIsLooking] = useState(false);
  // Loading shows from the first render until the notice appears, and again for a look the rider
  // asks for. Looks made by useAskingOn leave the notice as it is.
  useLoadingWhile(!isUnconfirmed || isLooking);

  const begin = () => {
    const { runningUserContract, activatedUserRidePlan } = useRidePlanStore.getState();
    // Once it has ended the rider has no plan to tell of.
    const ending = {
      done: end({ userContractId }),
      endedPlan: endedPlanOf(runningUserContract, activatedUserRidePlan),
    };
    // Stored at once, while the request is still running: a second mount with the same press then
    // finds it and does not end the contract again.
    endings.set(press, ending);
    return ending;
  };

  const follow = async (done: Promise<unknown>, isWanted: () => boolean) => {
    // Gives null for success and an object for failure. Its reason is set only if the error says
    // that the contract was kept, and the wrapper is what tells a failure without a reason from a
    // success.
    const failure = await done.then(
      () => null,
      (error: unknown) => ({ reason: error instanceof ErrorRecord && isContractKept(error.data) ? error.data : null }),
    );
    // Asked only after the wait, since the screen may have gone or been given another press in the
    // meantime, and must then not navigate.
    if (!isWanted()) return;
    if (!failure) {
      // Also after a look, the plan comes from the entry of the press, because the store may no
      // longer have it.
      const endedPlan = endings.get(press)?.endedPlan;
      replace(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true, endedPlan }, IGNORE);
    } else if (!failure.reason) {
      // The contract may or may not have ended, so neither the success page nor the failure page
      // would be true.
      setIsUnconfirmed(true);
    } else {
      const { reason } = failure;
      const context = useCheckoutContextStore.getState();
      // The contract still stands. The context is filled before the screen is replaced, so that
      // the failure page finds the subject and the way back to the damages checkout.
      context.enterCheckout(subjectOf.damages(userContractId));
      context.setFailedCheckoutRouteContext({ name: S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN, params: { userContractId } });
      replace(S.FAILED_CHECKOUT_SCREEN, { reason }, IGNORE);
    }
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each press
  useEffect(() => {
    // Without both values there is nothing to end, and no key to keep it under; zero counts as
    // missing too.
    if (!userContractId || !press) {
      goToMemberInfo();
      return;
    }
    // Belongs to this run of the effect. The cleanup stops its navigation but not the request,
    // which a later run can join through the map.
    let isCurrent = true;
    void follow((endings.get(press) ?? begin()).done, () => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [userContractId, press]);

  // Sends nothing: to end it again takes another press on what it costs.
  const look = () => follow(end({ userContractId, isFollowed: true }), () => isShown.current);
  // Rests while the rider's own look is running, so that the two do not ask side by side.
  useAskingOn(isUnconfirmed && !isLooking, look);

  // Has to come after the hooks above, which must run in the same order on each render.
  if (!isUnconfirmed) return null;
  const lookAgain = async () => {
    // follow turns a failed request into a value instead of throwing, so the flag is set back
    // after a failure as well.
    setIsLooking(true);
    await look();
    setIsLooking(false);
  };
  return (
    <PageNotice text={UNCONFIRMED}>
      <NoticeButton id={BUTTON_ID.MAIN.RELOAD} title="再試一次" onPress={lookAgain} />
      <NoticeButton id={BUTTON_ID.MAIN.GO_BACK} title="返回" onPress={goToMemberInfo} />
    </PageNotice>
  );
}
