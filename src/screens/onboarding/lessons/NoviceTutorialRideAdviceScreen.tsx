/*
 * Shows the riding rules as a scrolling list above a panel that stays at the bottom. From the
 * panel the rider can open more safety advice, agree, or leave for the dashboard. Agreeing hands
 * LESSONS.ADVICE to the finish function, an entry that names both the checklist step and the
 * screen that follows. Leaving only navigates, so nothing is finished by it.
 */
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { PrimaryButton } from '@/components/PrimaryButton';
import { ProgressBar } from '@/components/ProgressBar';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { Colors } from '@/styles/colors';
import age from '@/styles/images/NoviceTutorial/ride_advice1.png';
import passenger from '@/styles/images/NoviceTutorial/ride_advice2.png';
import drink from '@/styles/images/NoviceTutorial/ride_advice3.png';
import slope from '@/styles/images/NoviceTutorial/ride_advice4.png';
import building from '@/styles/images/NoviceTutorial/ride_advice5.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { LESSONS } from './chain';
import { useFinishLesson } from './useFinishLesson';
import { useLessonHeader, useWayBack } from './useLessonHeader';

/**
 * Shown in this order. The text is also the key of its row, so no two rules may read the same. The
 * line break in the slope rule splits it at a chosen place; elsewhere the wrapping depends on the
 * width.
 */
const ADVICE = [
  { icon: age, text: '年滿 14 歲才可以騎乘' },
  { icon: passenger, text: 'ravo 禁止載人' },
  { icon: drink, text: '飲酒後請勿騎乘' },
  { icon: slope, text: '遇到下坡或不平整的路面，\n請按煞車減速或下車牽行' },
  { icon: building, text: '請勿騎入建築物內' },
];

// What is recorded of a press here is read for its step: each button brings a record, if an empty one.
const NO_STEP = {};

/** The rules that a new member agrees to. */
export function NoviceTutorialRideAdviceScreen() {
  const { push } = useAppNavigation();
  // Follows the window when it is turned or resized. The buttons take nine tenths of it: 351 in a
  // window 390 wide.
  const { width } = useWindowDimensions();
  const finish = useFinishLesson();
  useLessonHeader(LESSONS.ADVICE.title, useWayBack());

  // Opening the advice page can fail, and the catch passes the error to tellRider instead of
  // leaving a rejected promise unhandled. The link is small type, so hitSlop widens its touch area
  // by 12 on each side. The id of the agreeing button names the inspection screen by hand, while
  // the entry in LESSONS has its own next: if the order of lessons changes, both have to change.
  return (
    <View style={styles.page}>
      <ProgressBar percent={LESSONS.ADVICE.bar} />
      <ScrollView contentContainerStyle={styles.content}>
        {ADVICE.map(({ icon, text }) => (
          <View key={text} style={styles.advice}>
            <Image source={icon} style={styles.icon} />
            <EvenText style={styles.text}>{text}</EvenText>
          </View>
        ))}
      </ScrollView>
      <View style={styles.panel}>
        <View style={styles.more}>
          <Text style={styles.moreText}>關於更多安全性說明，點擊</Text>
          <TrackedButton
            id={BUTTON_ID.MAIN.OPEN(FAQ_LINK.RIDE_ADVICE)}
            payload={NO_STEP}
            hitSlop={12}
            onPress={() => openAddress(FAQ_LINK.RIDE_ADVICE).catch(tellRider)}
          >
            <Text style={[styles.moreText, styles.link]}>查看更多</Text>
          </TrackedButton>
        </View>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.GO_TO(ScreenNames.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN)}
          payload={LESSONS.ADVICE.payload}
          title="我同意並遵守上述注意事項"
          width={width * 0.9}
          onPress={() => finish(LESSONS.ADVICE)}
        />
        <TrackedButton
          render={SecondButton}
          id={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
          payload={NO_STEP}
          title="我再想想看"
          width={width * 0.9}
          borderColor={Colors.TRANSPARENT}
          onPress={() => push(ScreenNames.DASHBOARD_SCREEN)}
        />
      </View>
    </View>
  );
}

/**
 * The panel lies over the list and takes no room in the layout, so the list's bottom padding has
 * to exceed the panel's height: 220 against 200 leaves 20 free below the last rule. Whoever makes
 * the panel higher must raise the padding too. In a row, flex: 1 gives the text the width that the
 * icon and gap leave, so long rules wrap instead of running off the edge.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { gap: 18, paddingTop: 20, paddingHorizontal: SIDE_MARGIN, paddingBottom: 220 },
  advice: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icon: { width: 60, height: 60 },
  text: { ...Typography.text, flex: 1, color: Colors.PRIMARY_2, fontWeight: '500' },
  panel: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 200,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  more: { flexDirection: 'row', marginBottom: 24 },
  moreText: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  link: { color: Colors.DARK_GREEN, fontWeight: '700', textDecorationLine: 'underline' },
});
