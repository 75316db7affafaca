import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ResultPage } from '@/components/ResultPage';
import { Text } from '@/components/Text';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { usePlanContracts } from '@/hooks/queries/queryHooks';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import type { PlanWithContracts } from '@/models/records/contract';
import { useSuccessfulCheckoutActionFactory } from '@/screens/checkout/kinds/useSuccessfulCheckoutActionFactory';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

const PAUSE_STANDS = '您先前暫停的方案尚未解除，恢復日仍會扣款。請至個人檔案的「變更方案」終止。';

type Receipt = { amount?: number; groups: readonly CheckoutFieldGroup[] };

type Props = {
  /** Of the result's screen. */
  name: string;
  title: string;
  /** The plans, or none while they can't be read: what is done is told all the same. */
  receipt: (plans: readonly PlanWithContracts[] | undefined) => Receipt;
  /** A pause that was there before has ended with it. */
  endsPause?: boolean;
};

/** How buying or changing a plan ended well. */
export function PlanResult({ name, title, receipt, endsPause = false }: Props) {
  const { data: plans, isLoading: arePlansLoading } = usePlanContracts();
  const { isPausingUserContract: isPausing } = usePausingUserContract();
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
      cardEnd={endsPause && isPausing && <Text style={styles.notice}>{PAUSE_STANDS}</Text>}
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

const styles = StyleSheet.create({
  notice: { ...Typography.caption1, color: Colors.WARN_ORANGE, textAlign: 'center' },
});
