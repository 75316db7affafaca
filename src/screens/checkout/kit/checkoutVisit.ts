import { ScreenNames as S } from '@/constants/screenNames';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';

/** Where a checkout sends the rider itself: he comes back to it from there. */
const OWN_PAGES: readonly string[] = [
  S.PAY_SETTING_SCREEN,
  S.RAVO_CARD_EDITING_SCREEN,
  S.RAVO_CARD_BINDING_SCREEN,
  S.BIND_CARD_RESULT_REDIRECTION_SCREEN,
  S.INVOICE_SETTING_SCREEN,
  S.USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN,
  S.TAKE_PICTURE_FOR_RETURN,
  S.DISPLAY_PICTURE_AND_UPLOAD,
  S.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN,
  S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN,
  S.TERMINATION_CONTRACT_SCREEN,
  S.QUESTION_REPORT_SCREEN,
  S.HELP_CENTER_SCREEN,
  S.CUSTOMER_SERVICE_CHAT_BOT,
  S.FAIL_CHECKOUT_SCREEN,
  S.FAIL_UNPAID_CHECKOUT_SCREEN,
  S.FAIL_SPECIAL_CHECKOUT_SCREEN,
  S.FAILED_RIDE_PLAN_CHECKOUT_SCREEN,
  S.FAILED_CHECKOUT_SCREEN,
  S.FAIL_PURCHASE_CONTRACT_SCREEN,
];

/** The checkout itself, or a page of its own. */
export const isOfCheckout = (checkout: string, screen: string) => screen === checkout || OWN_PAGES.includes(screen);

/**
 * After every move, however it came about: whoever has left the checkout by a notification, a link or with the
 * connection is no longer in it. Its method and its way back would otherwise meet the next payment.
 */
export function endCheckoutOutside(screen: string | undefined) {
  const { getExistCheckoutRouteContext, clearCheckoutContext } = useCheckoutContextStore.getState();
  const checkout = getExistCheckoutRouteContext();
  if (screen && checkout && !isOfCheckout(checkout.name, screen)) clearCheckoutContext();
}
