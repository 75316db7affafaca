import { useRoute } from '@react-navigation/native';
import { useEffect, useLayoutEffect } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { FaqLinkIcon } from '@/components/FaqLinkIcon';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { getScreenHeader } from '@/components/ScreenHeader';
import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { ScreenRoute } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { storage } from '@/platform/storage';
import { claimLinePayTrade } from '@/services/linePayTrades';
import { useAppActive } from '@/services/useAppActive';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useLatest } from '@/utils/useLatest';
import { LinePayPrimePage } from '../payment/LinePayPrimePage';
import { CheckoutPage, LOOK_AGAIN } from './CheckoutPage';
import type { Checkout } from './checkout';
import { EditUserPaymentMethod } from './EditUserPaymentMethod';
import { forgetOpenPayment } from './openPayments';
import { useCheckoutMethod } from './useCheckoutMethod';

/** Keeps the way back into this checkout, and leads on once its payment has ended. */
function useCheckoutMoves<Receipt>({ action, header, next }: Checkout<Receipt>) {
  const { name, params } = useRoute();
  const { setOptions, replace } = useAppNavigation();
  const { checkoutStatus: status, subject } = action;
  const latest = useLatest({ header, next, replace, look: action.look, status });
  const go = (route: ScreenRoute) => latest.current.replace(route.name, route.params as never);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once: every move opens the checkout anew
  useLayoutEffect(() => {
    const { title, faq, goBack } = header;
    const leave = () => {
      useCheckoutContextStore.getState().clearCheckoutContext();
      latest.current.header.goBack?.();
    };
    const shown = getScreenHeader({
      title,
      shadowShown: false,
      headerRightItem: <FaqLinkIcon type={faq} />,
      goBackIconShown: false,
      goBack: goBack && leave,
    });
    setOptions({ header: shown, headerShown: true });
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as above
  useEffect(() => {
    const context = useCheckoutContextStore.getState();
    context.enterCheckout(subject);
    context.setCurrentCheckoutRouteContext({ name, params });
    latest.current.look?.();
  }, []);
  useAppActive({ onAppActivated: () => latest.current.look?.() });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each end leads away once
  useEffect(() => {
    const { status: ended, next: goals } = latest.current;
    if (ended.isSuccess) {
      void forgetOpenPayment(subject);
      go(goals.paid(ended.data as Receipt));
    } else if (ended.isError) {
      useCheckoutContextStore.getState().setFailedCheckoutRouteContext({ name, params });
      go(goals.refused(ended.error));
    }
  }, [status.isSuccess, status.isError]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each trade
  useEffect(() => {
    const { paidTradeId } = status;
    // The link back from LINE Pay may have come first.
    if (!paidTradeId || !claimLinePayTrade(paidTradeId)) return;
    // Another payment may have been begun since.
    void storage
      .setItem(LINE_PAY_TRADE_ID, paidTradeId)
      .finally(() => latest.current.replace(ScreenNames.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN));
  }, [status.paidTradeId]);
}

/** Every paying screen: what is paid for, how, and one button. */
export function CheckoutFrame<Receipt>(checkout: Checkout<Receipt>) {
  const { action, callout, photoCard, fields, confirm, hidesMethod = false, prime } = checkout;
  const { navigate } = useAppNavigation();
  const { isLoading, isUnknown, isAtLinePay } = action.checkoutStatus;
  const { isLoading: isMethodLoading, method, isVerified } = useCheckoutMethod(action.paidBy);
  useCheckoutMoves(checkout);
  useLoadingWhile(isLoading || isMethodLoading);

  const button = isUnknown
    ? { id: BUTTON_ID.MAIN.RELOAD, text: LOOK_AGAIN.text, onPress: action.onConfirm }
    : {
        id: BUTTON_ID.MAIN.CONFIRM,
        text: confirm.text,
        payload: confirm.payload,
        onPress: confirm.onPress ?? action.onConfirm,
      };
  const isReady = isUnknown || confirm.isReady !== false;
  // Without a method that works, or with LINE Pay's page given up, there must be a way to another one.
  const hasMethodRow = action.paidBy !== 'none' && !(hidesMethod && isVerified && !isAtLinePay);

  return (
    <>
      <CheckoutPage
        callout={isUnknown ? LOOK_AGAIN.callout : callout}
        photoCard={photoCard}
        fields={fields}
        method={hasMethodRow && <EditUserPaymentMethod userPaymentMethod={method} />}
        isMethodMissing={!isMethodLoading && !isVerified}
        button={{ ...button, isDisabled: !action.isConfirmable || !isReady }}
      />
      {prime && (
        <LinePayPrimePage
          {...prime}
          isPaying={isLoading}
          mayPay={action.isConfirmable}
          onNavigate={(screen) => navigate(screen)}
        />
      )}
    </>
  );
}
