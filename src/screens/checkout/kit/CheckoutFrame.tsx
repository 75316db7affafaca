import { useRoute } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { FaqLinkIcon } from '@/components/FaqLinkIcon';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { getScreenHeader } from '@/components/ScreenHeader';
import { LINE_PAY_TRADE_ID, PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { CreditCard } from '@/models/creditCard';
import type { ScreenRoute } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { storage } from '@/platform/storage';
import { claimLinePayTrade } from '@/services/linePayTrades';
import { useAppActive } from '@/services/useAppActive';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { useBindingLeft } from '../cards/useBindingLeft';
import { LinePayPrimePage } from '../payment/LinePayPrimePage';
import { BoughtEarlier } from './BoughtEarlier';
import { CheckoutPage, LOOK_AGAIN } from './CheckoutPage';
import type { Checkout } from './checkout';
import { EditUserPaymentMethod } from './EditUserPaymentMethod';
import { useCheckoutMethod } from './useCheckoutMethod';

const AT_LINE_PAY = '尚未確認付款結果，確認後會自動更新。若您已在 LINE Pay 付款，請勿重複付款。';
const CHANGE_UNFINISHED = '變更尚未完成，確認後會自動更新。您也可以再按一次「確認變更」。';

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
    // What is chosen from here on counts, not what had been when a payment failed.
    context.clearFailedCheckoutRouteContext();
    context.setCurrentCheckoutRouteContext({ name, params });
    latest.current.look?.();
  }, []);
  useAppActive({ onAppActivated: () => latest.current.look?.() });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each end leads away once
  useEffect(() => {
    const { status: ended, next: goals } = latest.current;
    if (ended.isSuccess) go(goals.paid(ended.data as Receipt));
    else if (ended.isError) {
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

type Shown<Receipt> = Checkout<Receipt> & { card: CreditCard | undefined };

/** The way to another method and back opens the page anew. */
let agreedBefore: { visit: string; checkout: unknown } | null = null;

/**
 * What the rider has agreed to by pressing stays on the page, and becomes the receipt, until another press can decide:
 * the payment itself may have spent the coins and the coupon that the page counts with.
 */
function useAgreed<Receipt>(checkout: Shown<Receipt>): Shown<Receipt> {
  const { isUnknown, isPageLeft, isAgreed = false } = checkout.action.checkoutStatus;
  const agreed = useRef(checkout);
  const { visit } = useCheckoutContextStore.getState();
  const before = (isUnknown || isPageLeft) && agreedBefore?.visit === visit ? agreedBefore.checkout : undefined;
  if (!isAgreed) agreed.current = (before as Shown<Receipt> | undefined) ?? checkout;
  useEffect(() => {
    if (isAgreed) agreedBefore = { visit, checkout: agreed.current };
  }, [isAgreed, visit]);
  const confirm = { ...agreed.current.confirm, onPress: checkout.confirm.onPress };
  return { ...agreed.current, confirm, action: checkout.action, prime: checkout.prime };
}

/** Every paying screen: what is paid for, how, and one button. */
export function CheckoutFrame<Receipt>(current: Checkout<Receipt>) {
  const card = useUserStore(({ user }) => user.selectedCreditCard);
  const { card: shownCard, ...checkout } = useAgreed({ ...current, card });
  const { action, callout, notice, photoCard, fields, confirm, hidesMethod = false, prime } = checkout;
  const { navigate } = useAppNavigation();
  const [vainPresses, setVainPresses] = useState(0);
  const { isLoading, isUnknown, isUnfinished, isAtLinePay, isPageLeft } = action.checkoutStatus;
  const { isLoading: isMethodLoading, method, isVerified } = useCheckoutMethod(action.paidBy);
  useCheckoutMoves(checkout);
  useBindingLeft(() => useCheckoutContextStore.getState().setCheckoutPaymentMethod(PAYMENT_METHODS.CREDIT_CARD));
  useLoadingWhile(isLoading || isMethodLoading);

  const button = isUnknown
    ? { id: BUTTON_ID.MAIN.RELOAD, text: LOOK_AGAIN.text, onPress: action.onConfirm }
    : {
        id: BUTTON_ID.MAIN.CONFIRM,
        text: confirm.text,
        payload: confirm.payload,
        // Without it LINE Pay can't be asked for the money.
        onPress:
          prime?.isWaitingPrime && !isPageLeft
            ? () => setVainPresses((count) => count + 1)
            : (confirm.onPress ?? action.onConfirm),
      };
  const warning =
    (isUnknown && LOOK_AGAIN.callout) || (isAtLinePay && AT_LINE_PAY) || (isUnfinished && CHANGE_UNFINISHED);
  const isReady = isUnknown || confirm.isReady !== false;
  // Without a method that works, or with LINE Pay's page given up, there must be a way to another one.
  const hasMethodRow = action.paidBy !== 'none' && !(hidesMethod && isVerified && !isAtLinePay);

  return (
    <>
      <CheckoutPage
        callout={warning || callout}
        notice={notice}
        photoCard={photoCard}
        fields={fields}
        method={hasMethodRow && <EditUserPaymentMethod userPaymentMethod={method} card={shownCard} />}
        isMethodMissing={!isMethodLoading && !isVerified}
        button={{ ...button, isDisabled: !action.isConfirmable || !isReady }}
      />
      <BoughtEarlier
        subject={action.subject}
        visible={Boolean(action.checkoutStatus.isBoughtEarlier)}
        onClose={action.onToldEarlier}
      />
      {prime && (
        <LinePayPrimePage
          {...prime}
          isWaitingPrime={prime.isWaitingPrime && !isPageLeft}
          isPaying={isLoading}
          vainPresses={vainPresses}
          mayPay={action.isConfirmable}
          onNavigate={(screen) => navigate(screen)}
        />
      )}
    </>
  );
}
