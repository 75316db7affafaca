import { useEffect } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ResultPage } from '@/components/ResultPage';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { usePlanContracts } from '@/hooks/queries/queryHooks';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import type { PlanWithContracts } from '@/models/records/contract';
import { useSuccessfulCheckoutActionFactory } from '@/screens/checkout/kinds/useSuccessfulCheckoutActionFactory';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';

type Receipt = { amount?: number; groups: readonly CheckoutFieldGroup[] };

type Props = {
  /** Of the result's screen. */
  name: string;
  title: string;
  /** The plans, or none while they can't be read: what is done is told all the same. */
  receipt: (plans: readonly PlanWithContracts[] | undefined) => Receipt;
};

/** How buying or changing a plan ended well. */
export function PlanResult({ name, title, receipt }: Props) {
  const { data: plans, isLoading: arePlansLoading } = usePlanContracts();
  const { isLoading, onConfirm } = useSuccessfulCheckoutActionFactory(name);
  useLoadingWhile(arePlansLoading);

  useEffect(() => {
    useCheckoutContextStore.getState().clearCheckoutContext();
  }, []);

  const { amount, groups } = receipt(plans);
  return (
    <ResultPage
      title={title}
      amount={amount}
      groups={arePlansLoading ? [] : groups}
      buttons={[{ id: BUTTON_ID.MAIN.CONFIRM, title: '確認', isBusy: isLoading, onPress: onConfirm }]}
    />
  );
}

/** Where something was bought. Nothing is left over from an old plan then. */
export function useForgetPlanLeftToBuy() {
  useEffect(() => {
    void forgetPlanLeftToBuy();
  }, []);
}
