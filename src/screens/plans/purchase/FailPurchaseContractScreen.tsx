/*
 * Tells the rider why a plan was not bought or changed, and offers a way on beside a call to
 * customer service. The route's `error` is read twice: here to choose the title, and in
 * `planFailureText` to choose the sentence on the card. `isFree` steers title, text and first
 * button together, since another payment method is no help where nothing was charged. A further
 * line about the old plan appears when `usePlanLeftToBuy` has something to report.
 */
import { StyleSheet } from 'react-native';
import { UNHANDLED } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { type ResultButton, ResultPage, useCardTextWidth } from '@/components/ResultPage';
import { ScreenNames } from '@/constants/screenNames';
import { isCouponLeft } from '@/hooks/mutations/contractChanges';
import { usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useReCheckoutByCheckoutRouteContext } from '@/screens/checkout/kit/useReCheckout';
import { openCSPhone } from '@/services/openCSPhone';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import failBanner from '@/styles/images/CheckOut/fail_checkout_banner.png';
import { Typography } from '@/styles/typography';
import { OLD_PLAN_HAS_ENDED } from './oldPlanEnded';
import { planFailureText } from './planFailure';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    FAIL_PURCHASE_CONTRACT_SCREEN: {
      /** What the payment run says. */
      error: unknown;
      /** Nothing was to be charged: the change may simply be sent again. */
      isFree?: boolean;
    };
  }
}

/** A plan was not bought, or not changed. The checkout stays noted, and both ways on lead back to it. */
export function FailPurchaseContractScreen({ route }: ScreenProps<'FAIL_PURCHASE_CONTRACT_SCREEN'>) {
  // A route without `isFree` counts as a charge. Both checkouts that sell, for a plan and for more
  // minutes, send `error` alone and rely on this.
  const { error: reason, isFree = false } = route.params;
  const { push } = useAppNavigation();
  const { goToReCheckoutScreen } = useReCheckoutByCheckoutRouteContext();
  const mobileNumber = useUserStore(({ user }) => user.mobileNumber);
  const { data: left } = usePlanLeftToBuy();
  const width = useCardTextWidth();

  // Without an answer some of it may be done.
  const isUnfinished = isCouponLeft(reason) || (isFree && (reason as { error?: unknown } | null)?.error === UNHANDLED);
  const wayOn: ResultButton = isFree
    ? { id: BUTTON_ID.MAIN.GO_BACK, title: '返回', onPress: goToReCheckoutScreen }
    : {
        id: BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN),
        title: '編輯付款方式',
        onPress: () => push(ScreenNames.PAY_SETTING_SCREEN),
      };
  // The title asks `isUnfinished` before `isFree`. A free change that ended as `UNHANDLED` is
  // therefore titled 變更尚未完成 and not 變更失敗, while the same error on a charge gives 付款失敗 unless
  // `isCouponLeft` holds.
  return (
    <ResultPage
      banner={failBanner}
      title={isUnfinished ? '變更尚未完成' : isFree ? '變更失敗' : '付款失敗'}
      cardEnd={
        <>
          <EvenText width={width} style={styles.text}>
            {planFailureText({ reason, isCharge: !isFree, mobileNumber })}
          </EvenText>
          {left && (
            <EvenText width={width} style={styles.text}>
              {OLD_PLAN_HAS_ENDED}
            </EvenText>
          )}
        </>
      }
      buttons={[wayOn, { id: BUTTON_ID.MAIN.CS_PHONE, title: '撥打客服', isSecond: true, onPress: openCSPhone }]}
    />
  );
}

const styles = StyleSheet.create({
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center' },
});
