/*
 * Draws a callout that is one button as a whole and opens one of two screens, depending on whether
 * a conversion is left. The target is worked out at render and serves both the button's id and the
 * move, so the id names the screen that a press opens.
 */
import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import arrow from '@/styles/images/icon_30px_arrow-next-inv_3x.png';
import background from '@/styles/images/MemberInfo/callout_background_dark.png';
import { Typography } from '@/styles/typography';
import { useIsConversionLeft } from './oldPlan/useConversion';

/** Offers riders on an old monthly rent the plans of today. Where the old one has ended for it, only the purchase is left. */
export function SwitchToMonthlySubscriptionPlan() {
  const { push } = useAppNavigation();
  const { width } = useWindowDimensions();
  // True leads to the checkout of the conversion, false to the introduction of the monthly
  // subscription.
  const target = useIsConversionLeft()
    ? ScreenNames.CONVERT_CONTRACT_CHECKOUT_SCREEN
    : ScreenNames.MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN;
  // `push` keeps the current screen below, so the rider can come back to it.
  return (
    <TrackedButton id={BUTTON_ID.MAIN.GO_TO(target)} style={{ width: width * 0.9 }} onPress={() => push(target)}>
      <ImageBackground source={background} resizeMode="stretch" style={styles.callout} imageStyle={styles.picture}>
        <View style={styles.texts}>
          <Text adjustsFontSizeToFit numberOfLines={1} style={styles.title}>
            提前轉換到新方案？
          </Text>
          <Text style={styles.subtitle}>提前轉換即可享第一個月新方案優惠</Text>
        </View>
        <Image source={arrow} style={styles.arrow} />
      </ImageBackground>
    </TrackedButton>
  );
}

/**
 * The height is fixed at 100 while the width follows the window, 351 of 390, so the background is
 * stretched to fit. `picture` rounds the image itself, because a radius on `callout` alone would
 * not clip it.
 */
const styles = StyleSheet.create({
  callout: {
    width: '100%',
    height: 100,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingTop: 12,
  },
  picture: { borderRadius: 10 },
  texts: { flex: 1 },
  title: { ...Typography.title, color: Colors.WHITE, fontWeight: '700' },
  subtitle: { ...Typography.caption1, color: Colors.WHITE },
  arrow: { width: 30, height: 30 },
});
