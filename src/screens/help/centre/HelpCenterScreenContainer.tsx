/*
 * Draws the help centre: two cards of entries that lead to other screens, frequent questions below
 * them, and a link to the FAQ's main page. Whether the rider is signed in decides which entries
 * the first card gets, and whether a machine is rented decides which questions are asked for. Both
 * come from hooks, so a change in either redraws the screen while it is open. The screen keeps no
 * state of its own.
 */
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { FAQAccordion } from '@/components/FAQAccordion';
import { computeImageScaleHeight } from '@/components/imageSize';
import { HEADER_HEIGHT, HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import airPlane from '@/styles/images/HelpCenter/air_plane.png';
import background from '@/styles/images/HelpCenter/background.png';
import eFence from '@/styles/images/HelpCenter/e_fence_information.png';
import report from '@/styles/images/HelpCenter/question_report.png';
import tutorial from '@/styles/images/HelpCenter/scooter_ride_tutorial.png';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { Typography } from '@/styles/typography';
import { type HelpEntry, HelpEntryCard } from './HelpEntryCard';

/**
 * Merges this screen's name into the app's map of screen parameters. NoParams says that nothing is
 * handed over on the way here.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    HELP_CENTER_SCREEN: NoParams;
  }
}

const { COMMON_WHILE_RIDE, COMMON_AMONG_USERS } = ZENDESK_CONFIG.FAQ_LABELS;

/**
 * The order here is the order on the card. An entry marked isForRidersOnly is dropped at render
 * for whoever isn't signed in, so a visitor sees the report but not the chat.
 */
const PEOPLE: HelpEntry[] = [
  {
    screen: S.CUSTOMER_SERVICE_CHAT_BOT,
    title: '傳送訊息',
    subtitle: '快速解決您遇到的問題',
    picture: airPlane,
    isForRidersOnly: true,
  },
  { screen: S.QUESTION_REPORT_SCREEN, title: '問題回報', subtitle: '遇到問題了嗎？聯繫客服', picture: report },
];
/**
 * Passed on unfiltered: a mark for riders only would have no effect in this list.
 */
const LESSONS: HelpEntry[] = [
  {
    screen: S.SCOOTER_RIDE_TUTORIAL_SCREEN,
    title: '騎乘教學',
    subtitle: '輕鬆掌握滑板車的騎乘方法',
    picture: tutorial,
  },
  { screen: S.E_FENCE_INTRODUCTION_SCREEN, title: '圍籬介紹', subtitle: '了解圍籬區域的範圍', picture: eFence },
];

/**
 * Goes to computeImageScaleHeight with the window's width, so the picture's size follows the
 * window. A new picture needs its own numbers here.
 */
const BACKGROUND = { width: 1125, height: 780 };

export function HelpCenterScreenContainer() {
  const { goBack } = useAppNavigation();
  const { width } = useWindowDimensions();
  const isRider = useUserStore(({ user }) => user.isLogin);
  // Null is the one value that counts as not riding.
  const isRiding = useRentingMachine().data !== null;
  // Also the accordion's key below. When a ride starts or ends, the new key mounts a new
  // accordion, so nothing of the old one's state carries over to the other questions.
  const label = isRiding ? COMMON_WHILE_RIDE : COMMON_AMONG_USERS;

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Image source={background} style={[styles.background, computeImageScaleHeight(BACKGROUND, width)]} />
      <View style={styles.header}>
        <View style={styles.side}>
          <TrackedButton id={BUTTON_ID.MAIN.GO_BACK} accessibilityLabel="關閉" style={styles.close} onPress={goBack}>
            <Image source={closeIcon} style={styles.icon} />
          </TrackedButton>
        </View>
        <Text role="heading" style={styles.title}>
          幫助中心
        </Text>
        <View style={styles.side} />
      </View>
      <View style={styles.cards}>
        <HelpEntryCard entries={PEOPLE.filter(({ isForRidersOnly }) => isRider || !isForRidersOnly)} />
        <HelpEntryCard entries={LESSONS} />
      </View>
      <FAQAccordion key={label} label={label} />
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(FAQ_LINK.MAIN)}
        hitSlop={12}
        style={styles.all}
        onPress={() => openAddress(FAQ_LINK.MAIN).catch(tellRider)}
      >
        <Text style={styles.link}>查看所有 FAQ</Text>
      </TrackedButton>
    </ScrollView>
  );
}

/**
 * The background is absolute and comes first in the tree: it takes no room, and what follows is
 * drawn over it. The title and both sides have flex 1, so the empty side balances the close button
 * and keeps the title in the middle.
 */
const styles = StyleSheet.create({
  page: { paddingTop: HEADER_MARGIN_TOP, paddingBottom: 24 + HOME_BAR_HEIGHT },
  background: { position: 'absolute', top: 0, left: 0 },
  header: { flexDirection: 'row', alignItems: 'center', height: HEADER_HEIGHT, paddingHorizontal: 13 },
  side: { flex: 1, alignItems: 'flex-start' },
  close: { padding: 7 },
  icon: { width: 30, height: 30 },
  title: { ...Typography.title2, flex: 1, color: Colors.PRIMARY_2, fontWeight: '500', textAlign: 'center' },
  cards: { gap: 16, padding: 20 },
  all: { alignSelf: 'center', marginTop: 24 },
  link: { ...Typography.text, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
