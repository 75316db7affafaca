/*
 * Shows the payment method in force as a row that leads to the payment settings. LINE Pay needs
 * nothing else; without it, a missing or null method included, the row depends on the card and on
 * how far the reading of the cards has come.
 */
import { BUTTON_ID } from '@/components/buttonId';
import { ChangeTag, CheckoutLinePay, CreditCardRow, UnboundCreditCardRow } from '@/components/checkout/paymentRows';
import { LoadFailed } from '@/components/LoadFailed';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useUserCreditCard } from '@/hooks/queries/userQueryHooks';
import type { CreditCard } from '@/models/creditCard';
import { useAppNavigation } from '@/navigation/useAppNavigation';

type Props = { userPaymentMethod?: PaymentMethod | null; card: CreditCard | undefined };

/** How the rider is about to pay, and the way to another method. */
export function EditUserPaymentMethod({ userPaymentMethod, card }: Props) {
  const { push } = useAppNavigation();
  const { isKnown: areCardsKnown, isError: areCardsUnread, refetch: reloadCards } = useUserCreditCard();
  const goToSetting = () => push(ScreenNames.PAY_SETTING_SCREEN);

  const isLinePay = userPaymentMethod === PAYMENT_METHODS.LINE_PAY;
  // The order of these checks matters. A card at hand is shown even if the list couldn't be read.
  // The failure comes before the unknown state, since a failed read may leave the cards unknown
  // too, and returning null would then hide the retry.
  if (!isLinePay && !card && areCardsUnread) {
    return <LoadFailed fit="card" what="信用卡" onRetry={() => void reloadCards()} />;
  }
  // Until then nobody can say that there is none.
  if (!isLinePay && !card && !areCardsKnown) return null;
  if (!isLinePay && !card) return <UnboundCreditCardRow onNavigationCreateCreditCard={goToSetting} />;
  return (
    <TrackedButton id={BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN)} onPress={goToSetting}>
      {isLinePay ? (
        <CheckoutLinePay>
          <ChangeTag />
        </CheckoutLinePay>
      ) : (
        <CreditCardRow creditCard={card}>
          <ChangeTag />
        </CreditCardRow>
      )}
    </TrackedButton>
  );
}
