/*
 * Two pieces of advice for the plan page. One is for riders with a monthly plan: it offers extra
 * minutes through a card that opens the top-up screen, then introduces the plans listed below. The
 * other reminds buyers of a day pass, over a picture, to buy before they ride. Neither takes props
 * or decides whether it is shown; the page does that from the kind of plan and the rider's plan
 * state.
 */
import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import arrow from '@/styles/images/icon_arrow_right_gary.png';
import tipsBackground from '@/styles/images/RidePlan/hourly_ride_plan_tips_background.png';
import { Typography } from '@/styles/typography';

/** For riders who have monthly minutes: more of them, or another plan. The options below it serve the second. */
export function TipsForRidePlanUser() {
  // `replace` puts the top-up screen in the place of the plan page, so going back from there
  // doesn't return to this choice.
  const { replace } = useAppNavigation();
  return (
    <View style={styles.tips}>
      <View>
        <Text style={styles.question}>時數快用完怎麼辦？</Text>
        <Text style={styles.answer}>時數加值讓你聰明咘！</Text>
      </View>
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.TOP_UP_MINUTES_SCREEN)}
        style={styles.card}
        onPress={() => replace(ScreenNames.TOP_UP_MINUTES_SCREEN)}
      >
        <View style={styles.words}>
          <Text style={styles.name}>時數加值</Text>
          <Text style={styles.price}>免起步價，最低 1.6 元</Text>
        </View>
        <Image source={arrow} style={styles.arrow} />
      </TrackedButton>
      <View style={styles.change}>
        <Text style={styles.question}>這期的方案不適合您？</Text>
        <Text style={styles.answer}>可以更換下期方案！</Text>
      </View>
    </View>
  );
}

/**
 * The proportions of the background picture, used to work out its size for the window at hand.
 */
const TIPS = { width: 700, height: 168 };

/**
 * The picture takes nine tenths of the window, in line with the 90% wide blocks around it. In a
 * window 390 wide that is 351, and keeping 700 to 168 asks for a height of about 84. The computed
 * size comes last in the style array, so it wins over anything set in `usage`.
 */
export function HourlyRidePlanUsageTips() {
  const { width } = useWindowDimensions();
  return (
    <ImageBackground
      source={tipsBackground}
      style={[styles.usage, computeImageScaleHeight(TIPS, width * 0.9)]}
      imageStyle={styles.usagePicture}
    >
      <Text style={styles.usageText}>需在騎乘前購買悠遊券，騎乘後購券無效！</Text>
    </ImageBackground>
  );
}

/**
 * `change` adds its margin of 24 to the gap of 12, so the second question stands clearly apart
 * from the card above it. The round corners are in `usagePicture` because they have to apply to
 * the image itself, not to the box around it.
 */
const styles = StyleSheet.create({
  tips: { width: '90%', alignSelf: 'center', gap: 12 },
  question: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center' },
  answer: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  card: { ...cardFace, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16 },
  words: { flex: 1, gap: 4 },
  name: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  price: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  arrow: { width: 24, height: 24 },
  change: { marginTop: 24 },
  usage: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center', paddingHorizontal: 16 },
  usagePicture: { borderRadius: 12, backgroundColor: Colors.LIGHT_GREEN_6 },
  usageText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
});
