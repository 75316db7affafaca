/*
 * Shows a failed plan payment with its reason, a button to the pay setting and one to customer
 * service. The reason goes through `planFailureText`, and the resulting text decides which lines
 * the card shows. A line about the ended old plan comes first when what is left to buy belongs to
 * a conversion.
 */
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { ResultPage, useCardTextWidth } from '@/components/ResultPage';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { OLD_PLAN_HAS_ENDED } from '@/screens/plans/purchase/oldPlanEnded';
import { CARD_REFUSED, planFailureText } from '@/screens/plans/purchase/planFailure';
import { openCSPhone } from '@/services/openCSPhone';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import failBanner from '@/styles/images/CheckOut/fail_checkout_banner.png';
import { Typography } from '@/styles/typography';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** What the service has said. */
    FAILED_CHECKOUT_SCREEN: { reason?: unknown };
  }
}

/**
 * These two lines stand in for the single `CARD_REFUSED` sentence. Each line on the card is its
 * own React key, so no two of them may read the same.
 */
const CARD_LINES = ['付款的信用卡失效，請變更付款方式', '如果還是付款失敗，請透過回報問題聯絡我們'];

/** A plan's payment has failed. The pay setting leads back to its checkout. */
export function FailedCheckoutScreen({ route }: ScreenProps<'FAILED_CHECKOUT_SCREEN'>) {
  const { push } = useAppNavigation();
  const mobileNumber = useUserStore(({ user }) => user.mobileNumber);
  const { data: left } = usePlanLeftToBuy();
  // The screen can be opened without params; the reason is then undefined and `planFailureText`
  // still has to give a text.
  const text = planFailureText({ reason: route?.params?.reason, isCharge: true, mobileNumber });
  // The case is recognised by comparing the finished text with the constant, so `planFailureText`
  // must return `CARD_REFUSED` unaltered for the two lines to appear.
  const lines = text === CARD_REFUSED ? CARD_LINES : [text];
  const width = useCardTextWidth();
  return (
    <ResultPage
      banner={failBanner}
      title="付款失敗"
      cardEnd={[...(left?.isConversion ? [OLD_PLAN_HAS_ENDED] : []), ...lines].map((line) => (
        <EvenText key={line} width={width} style={styles.line}>
          {line}
        </EvenText>
      ))}
      buttons={[
        {
          id: BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN),
          title: '編輯付款方式',
          onPress: () => push(ScreenNames.PAY_SETTING_SCREEN),
        },
        { id: BUTTON_ID.MAIN.CS_PHONE, title: '撥打客服', isSecond: true, onPress: openCSPhone },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  line: { ...Typography.text, color: Colors.DARK_ORANGE, textAlign: 'center' },
});
