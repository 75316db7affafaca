/*
 * Shows and changes how the rider pays, in one of two modes fixed at the first render: general
 * settings, or the payment of a checkout the rider came from. The mode decides the title, whether
 * LINE Pay can be chosen and where back leads. Choices go through `updatePaymentMethod`, which
 * itself looks at the checkout store to tell a lasting choice from one for a single checkout. The
 * card comes from the user store and is read anew on opening, while the plan decides whether that
 * card may be deleted.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { getScreenHeader } from '@/components/ScreenHeader';
import { SettingsPage } from '@/components/SettingsPage';
import { SettingsSection } from '@/components/SettingsSection';
import { ToastView } from '@/components/toast/ToastView';
import { PAYMENT_METHODS } from '@/constants/app';
import { invoiceKeysEnum } from '@/constants/invoice';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useUserCreditCard, useUserPaymentMethod } from '@/hooks/queries/userQueryHooks';
import { isKnownPlan } from '@/models/plan/planState';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import type { ToastHandle } from '@/stores/toastStore';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { useLatest } from '@/utils/useLatest';
import { useBindingLeft } from '../cards/useBindingLeft';
import { useReCheckoutByCheckoutRouteContext } from '../kit/useReCheckout';
import { ConfirmDeleteModal, CreditCardIsUsingModal } from './cardModals';
import { isLinePayDisabled, isRenewing } from './linePayRule';
import {
  CreditCardPaymentMethod,
  LinePayPaymentMethod,
  SelectedCreditCard,
  SelectedInvoiceInfo,
} from './paymentMethodRows';
import { useDeleteSelectedCard } from './useDeleteSelectedCard';
import { useUpdatePaymentMethod } from './useUpdatePaymentMethod';

/**
 * Serves both as the time a toast shows and as the time in which `useNotices` drops further ones,
 * so the two can't drift apart.
 */
const TOAST_MS = 2000;

/** The page's own notices: one that comes while another shows is dropped. */
function useNotices() {
  const toast = useRef<ToastHandle>(null);
  // Minus infinity makes the first difference infinite, so the first notice passes. A ref is
  // enough, since nothing drawn depends on it.
  const shownAt = useRef(Number.NEGATIVE_INFINITY);
  const tell = (text: string) => {
    // With one shown at 10,000, a notice at 11,500 is dropped (1,500 < 2,000) and one at 12,000
    // shows. A dropped notice doesn't lengthen the wait, because the time is noted only after this
    // check. So when a card is deleted, the word on the deletion stays and a quick word on the
    // profile update after it is dropped.
    if (Date.now() - shownAt.current < TOAST_MS) return;
    shownAt.current = Date.now();
    toast.current?.show(text, TOAST_MS);
  };
  return { toast, tell };
}

/** The checkout that the rider has come from. It stays the same while the page shows, also while it is being left. */
function checkoutInProgress() {
  // Read once without subscribing, so later changes in the store don't render the page again
  // through this function.
  const { getExistCheckoutRouteContext, subject } = useCheckoutContextStore.getState();
  const route = getExistCheckoutRouteContext();
  return route && { screen: route.name, subject };
}

/** How rides and plans are paid; opened from a checkout, how that one is paid. */
export function PaySettingScreen() {
  const { navigate, setOptions } = useAppNavigation();
  const { goToReCheckoutScreen } = useReCheckoutByCheckoutRouteContext();
  // The function itself is handed over, not its result, so React calls it for the first render
  // only.
  const [checkout] = useState(checkoutInProgress);
  const user = useUserStore((state) => state.user);
  const { refetch: reloadCards, isError: areCardsUnread } = useUserCreditCard();
  const { data: method, isLoading: isMethodLoading } = useUserPaymentMethod(user.id);
  const { updatePaymentMethod, fetchUserPaymentMeta, isLoading } = useUpdatePaymentMethod();

  const plan = usePlanState();
  const activatedUserRidePlan = useRidePlanStore((state) => state.activatedUserRidePlan);
  const runningUserContract = useRidePlanStore((state) => state.runningUserContract);
  const isPlanKnown = isKnownPlan(plan);

  useBindingLeft(() => void updatePaymentMethod(PAYMENT_METHODS.CREDIT_CARD));
  // Turns true when the way back to a checkout begins and isn't reset here, so loading is asked
  // for while the stored choice is fetched.
  const [isLeaving, setIsLeaving] = useState(false);
  // Without a rider nothing is on its way.
  const isPlanAwaited = plan.kind === 'UNKNOWN' && !checkout && user.auth.accountId !== null;
  // A checkout doesn't wait for the plan, since it decides on LINE Pay by itself; only the delete
  // button stays away until the plan is known.
  useLoadingWhile(isLoading || isMethodLoading || isLeaving || isPlanAwaited);

  // One value for both dialogs, so they can't be open at the same time.
  const [dialog, setDialog] = useState<'refusal' | 'deletion' | null>(null);
  const closeDialog = () => setDialog(null);
  const { toast, tell } = useNotices();
  const { deleteSelectedCard, isDeleting } = useDeleteSelectedCard(tell);
  useLoadingWhile(isDeleting);

  useEffect(() => {
    // The card list may have changed since it was last read, for example on the card screen, which
    // takes this page's place.
    void reloadCards();
  }, [reloadCards]);

  // Outside a checkout this goes straight to the dashboard. Within one it first asks what is
  // stored, then returns to the checkout; a failed read skips the saving but not the return.
  const goBack = async () => {
    if (!checkout) {
      navigate(ScreenNames.DASHBOARD_SCREEN, {}, { animation: slideAnimationFromLeft });
      return;
    }
    setIsLeaving(true);
    const { data: stored, isError } = await fetchUserPaymentMeta();
    // Only a rider without any choice gets this one for good; the checkout doesn't wait for that.
    if (!isError && !stored.metaValue) void updatePaymentMethod(method);
    goToReCheckoutScreen();
  };
  // The header below is built only when `checkout` or `setOptions` changes. Reading `goBack`
  // through this ref at the press gives it the `method` of the latest render, not the one of the
  // render that built the header.
  const latest = useLatest({ goBack });

  // A layout effect sets the header before the screen is painted, so it doesn't first appear
  // without its title.
  useLayoutEffect(() => {
    const header = getScreenHeader({
      title: checkout ? '本次支付設定' : '支付設定',
      shadowShown: false,
      dividerShown: true,
      goBack: () => void latest.current.goBack(),
    });
    setOptions({ header, headerShown: true });
  }, [checkout, setOptions]);

  const card = user.selectedCreditCard;
  // Within a checkout or with a known plan the LINE Pay row can be pressed. While the plan is
  // still `UNKNOWN` the row shows but a press does nothing, and after a failed load outside a
  // checkout it is left out.
  const mayChooseLinePay = checkout || isPlanKnown;
  const payBy = (chosen: typeof method) => () => void updatePaymentMethod(chosen);

  // Card and invoice stand in the account's record.
  if (user.id === null && plan.kind === 'FAILED') return <LoadFailed what="支付設定" onRetry={plan.reload} />;

  // The order of the card cases matters: a card already in the store shows even if the reload
  // failed, and a failed read comes before the row that adds a card, so unread cards don't look
  // like none. Pressing delete opens the refusal if the plan renews, otherwise the question
  // whether to delete.
  return (
    <View style={styles.screen}>
      <SettingsPage>
        <SettingsSection title="付款方式">
          {plan.kind === 'FAILED' && (
            <View style={styles.failed}>
              <LoadFailed fit="row" what="方案" onRetry={plan.reload} />
            </View>
          )}
          {(mayChooseLinePay || plan.kind === 'UNKNOWN') && (
            <LinePayPaymentMethod
              currentPaymentMethod={method}
              disabled={isLinePayDisabled(checkout, { activatedUserRidePlan, runningUserContract })}
              onPress={mayChooseLinePay ? payBy(PAYMENT_METHODS.LINE_PAY) : undefined}
            />
          )}
          {card ? (
            <SelectedCreditCard
              creditCard={card}
              currentPaymentMethod={method}
              redirectionUpdateScreen={ScreenNames.RAVO_CARD_EDITING_SCREEN}
              onPress={payBy(PAYMENT_METHODS.CREDIT_CARD)}
              onDelete={
                isPlanKnown ? () => setDialog(isRenewing(runningUserContract) ? 'refusal' : 'deletion') : undefined
              }
            />
          ) : areCardsUnread ? (
            <View style={styles.failed}>
              <LoadFailed fit="row" what="信用卡" onRetry={() => void reloadCards()} />
            </View>
          ) : (
            <CreditCardPaymentMethod redirectionScreen={ScreenNames.RAVO_CARD_EDITING_SCREEN} />
          )}
        </SettingsSection>
        <SettingsSection title="發票設定">
          <SelectedInvoiceInfo
            currentInvoiceType={user.invoiceSetting || invoiceKeysEnum.USER_CARRIER}
            redirectionUpdateScreen={ScreenNames.INVOICE_SETTING_SCREEN}
          />
        </SettingsSection>
      </SettingsPage>

      <CreditCardIsUsingModal type="creditCardIsUsing" visible={dialog === 'refusal'} onConfirm={closeDialog} />
      <ConfirmDeleteModal
        type="deleteCreditCard"
        visible={dialog === 'deletion'}
        onCancel={closeDialog}
        onConfirm={() => {
          // Closes first, so the dialog isn't open over the loading state that `isDeleting`
          // brings.
          closeDialog();
          // The card comes from the store and may have gone while the dialog was open; then there
          // is nothing to delete.
          if (card?.id) void deleteSelectedCard(card.id);
        }}
      />
      <ToastView ref={toast} position={ToastView.PositionEnum.CENTER} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  failed: { padding: 20, backgroundColor: Colors.WHITE },
});
