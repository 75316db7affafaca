/*
 * Shows the receipt of the bills that were paid together, taken from the route parameters alone,
 * and clears the checkout context when it opens. Its one button puts the bill list in place of
 * this screen, so going back from the list doesn't lead to the receipt.
 */
import { useEffect } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { ResultPage } from '@/components/ResultPage';
import { ScreenNames as S } from '@/constants/screenNames';
import { getContractBillCheckoutFields } from '@/models/checkout/contractFields';
import type { LegacyContractTransaction } from '@/models/plan/oldPlanBills';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN: {
      checkoutItems: LegacyContractTransaction[];
      checkoutActivateTotalAmount: number;
    };
  }
}

/** The bills that were paid at once. */
export function SuccessfulContractBillCheckoutScreen({
  route,
}: ScreenProps<'SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN'>) {
  const { checkoutItems, checkoutActivateTotalAmount } = route.params;
  const { replace } = useAppNavigation();

  // The empty list makes this run on mounting and not on later renders. Reading the store through
  // getState doesn't subscribe to it, so clearing it doesn't render this screen again.
  useEffect(() => {
    useCheckoutContextStore.getState().clearCheckoutContext();
  }, []);

  // The sign is added here, to the groups as well as to their rows: 300 becomes '$ 300'. A row
  // keeps its other fields, while a group keeps only the three named.
  const groups = getContractBillCheckoutFields(checkoutActivateTotalAmount, checkoutItems).map(
    ({ title, info, children }) => ({
      title,
      info: `$ ${info}`,
      children: children.map((row) => ({ ...row, info: `$ ${row.info}` })),
    }),
  );
  return (
    <ResultPage
      title="一次付清成功"
      groups={groups}
      buttons={[
        { id: BUTTON_ID.MAIN.CONFIRM, title: '確認', onPress: () => replace(S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN) },
      ]}
    />
  );
}
