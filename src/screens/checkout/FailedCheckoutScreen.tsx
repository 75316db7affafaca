/*
 * Shows a fixed result page for a failed payment: a banner, two lines of advice and two buttons,
 * one to the pay setting and one to call customer service. It reads no route parameters and loads
 * nothing, so it looks the same whatever the payment has failed for.
 */
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ResultPage } from '@/components/ResultPage';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openCSPhone } from '@/services/openCSPhone';
import { Colors } from '@/styles/colors';
import failBanner from '@/styles/images/CheckOut/fail_checkout_banner.png';
import { Typography } from '@/styles/typography';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    FAILED_CHECKOUT_SCREEN: NoParams;
  }
}

/**
 * Each text is also its React key below, so no two lines may be the same.
 */
const LINES = ['付款的信用卡失效，請變更付款方式', '如果還是付款失敗，請透過回報問題聯絡我們'];

/** A plan's payment has failed. The pay setting leads back to its checkout. */
export function FailedCheckoutScreen() {
  const { push } = useAppNavigation();
  return (
    <ResultPage
      banner={failBanner}
      title="付款失敗"
      cardEnd={LINES.map((line) => (
        <Text key={line} style={styles.line}>
          {line}
        </Text>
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

/**
 * textWrap is spread in as a bare object, so the compiler doesn't hold it against the text styles
 * it knows.
 */
const styles = StyleSheet.create({
  line: {
    ...Typography.text,
    color: Colors.DARK_ORANGE,
    textAlign: 'center',
    ...({ textWrap: 'balance' } as object),
  },
});
