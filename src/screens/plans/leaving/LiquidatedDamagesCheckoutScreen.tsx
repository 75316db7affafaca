/*
 * Has the rider agree to the damages for ending a contract early, then hands over to the
 * termination. The contract is resolved first, behind SubjectGate and CheckoutEntrance;
 * DamagesCheckout then gives CheckoutFrame the fields, the card and the action. Confirming fetches
 * the amount once more and goes on only if it has not risen above the one on the button.
 */
import { useState } from 'react';
import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { SubjectGate } from '@/components/SubjectGate';
import { tellRider } from '@/components/tellRider';
import { ScreenNames as S } from '@/constants/screenNames';
import { useContractLiquidatedDamages } from '@/hooks/queries/queryHooks';
import { getCheckoutFields } from '@/models/checkout/contractFields';
import { subjectOf } from '@/models/checkout/subject';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import type { CheckoutAction } from '@/screens/checkout/kit/checkout';
import { NEW_AMOUNT } from '@/screens/checkout/kit/paymentRun';
import { useCheckoutMethod } from '@/screens/checkout/kit/useCheckoutMethod';
import { showToast } from '@/stores/toastStore';
import { goToTermination } from './termination';
import { useCancelChangePlanQualification } from './useCancelChangePlanQualification';
import { type EndedContract, useEndedContract } from './useEndedContract';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    LIQUIDATED_DAMAGES_CHECKOUT_SCREEN: { /** That the rider wants to end. */ userContractId: number };
  }
}

function DamagesCheckout({ ended: { id, userContract, userRidePlan, damages } }: { ended: EndedContract }) {
  const { push, navigate } = useAppNavigation();
  const { onHandle: goBack } = useCancelChangePlanQualification({ onNavigate: (screen) => navigate(screen) });
  const { isLoading, method, isVerified } = useCheckoutMethod('card');
  // True while confirm is fetching. It makes the action unconfirmable and shows it as loading, so
  // that a second press does not start a second run.
  const [isAsking, setIsAsking] = useState(false);
  // They rise from day to day, and the service charges those of the moment.
  const confirm = async () => {
    setIsAsking(true);
    try {
      // A failed fetch lands in the catch below, before anything has been ended.
      const now = await useContractLiquidatedDamages.fetchAfresh(id);
      // A reply that is no number must stop here: undefined > damages is false, so the contract
      // would be ended at a price nobody has seen.
      if (typeof now !== 'number') throw new ErrorRecord(UNHANDLED);
      // With 1200 on the button, a fresh 1250 only shows the toast and stops, since the rider has
      // not agreed to it. An amount of 1200 or 1150 goes on.
      if (now > damages) showToast(NEW_AMOUNT);
      else goToTermination(push, id);
    } catch (error) {
      // The rider stays on this page and can press again.
      tellRider(error);
    } finally {
      // Needed after success too: a pushed screen lies on top of this one, which stays mounted and
      // may be returned to with its button in use again.
      setIsAsking(false);
    }
  };
  // Ending the contract charges the damages: there is no payment of its own.
  const action: CheckoutAction<never> = {
    subject: subjectOf.damages(id),
    paidBy: 'card',
    userPaymentMethod: method,
    isConfirmable: isVerified && !isLoading && !isAsking,
    onConfirm: confirm,
    checkoutStatus: { isLoading: isLoading || isAsking, isSuccess: false, isError: false, isUnknown: false },
  };
  return (
    <CheckoutFrame
      action={action}
      header={{ title: '違約終止', faq: 'CONTRACT', goBack }}
      fields={
        getCheckoutFields('CONTRACT_LIQUIDATED_DAMAGES_CHECKOUT', { userRidePlan, userContract, billCost: damages })
          .value
      }
      confirm={{ text: `付款 ${damages} 元`, payload: {} }}
      next={{
        // The action above keeps isSuccess and isError at false, as the outcome is known only to
        // the termination screen, which routes by itself.
        paid: () => routeTo(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }),
        refused: () => routeTo(S.FAILED_CHECKOUT_SCREEN),
      }}
    />
  );
}

/** Where the rider agrees to pay for ending an old plan early. */
export function LiquidatedDamagesCheckoutScreen({ route }: ScreenProps<'LIQUIDATED_DAMAGES_CHECKOUT_SCREEN'>) {
  const { subject, onRetry } = useEndedContract(route.params?.userContractId);
  return (
    <SubjectGate subject={subject} onRetry={onRetry}>
      {(ended) => (
        <CheckoutEntrance subject={subjectOf.damages(ended.id)}>
          <DamagesCheckout ended={ended} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
