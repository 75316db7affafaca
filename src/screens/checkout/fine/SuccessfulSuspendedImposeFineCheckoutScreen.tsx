/*
 * Shows the receipt for a paid fine from the route's parameters alone, without reading the fine
 * again. Mounting it clears the checkout context, and its one button pushes the dashboard.
 */
import { useEffect } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { ResultPage } from '@/components/ResultPage';
import { ScreenNames } from '@/constants/screenNames';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import type { Fine } from './useFine';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /**
     * The receipt needs no more than these two fields, though the payment page hands over the
     * whole fine it holds.
     */
    SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN: { suspendedImpose: Pick<Fine, 'fine' | 'description'> };
  }
}

/** The fine is paid, and the account free again. */
export function SuccessfulSuspendedImposeFineCheckoutScreen({
  route,
}: ScreenProps<'SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN'>) {
  const { fine, description } = route.params.suspendedImpose;
  const { push } = useAppNavigation();
  // Runs once, on mounting. getState reaches the store without subscribing, so the clearing does
  // not render this page again.
  useEffect(() => useCheckoutContextStore.getState().clearCheckoutContext(), []);

  return (
    <ResultPage
      title="繳交成功"
      amount={fine}
      groups={[{ title: '停權內容', children: [{ title: description, info: `$ ${fine}` }] }]}
      buttons={[{ id: BUTTON_ID.MAIN.CONFIRM, title: '確認', onPress: () => push(ScreenNames.DASHBOARD_SCREEN) }]}
    />
  );
}
