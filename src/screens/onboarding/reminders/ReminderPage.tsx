/*
 * Lays out a reminder: logo and title, picture and bulleted rules in a scrolling part, with the
 * caller's buttons in a panel under it. The panel lies outside the ScrollView, which is why it
 * keeps its place. The window height sets two margins, so that more of the rules shows on low
 * windows; it is read through a hook, and a resize lays the page out anew.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, type ImageStyle, ScrollView, StyleSheet, View } from 'react-native';
import { EvenText } from '@/components/EvenText';
import { computeImageScaleHeight } from '@/components/imageSize';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import logo from '@/styles/images/logo_simple_style1_3x.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

type Props = {
  title: string;
  picture: ImageSourcePropType;
  pictureSize: Pick<ImageStyle, 'width' | 'height'>;
  /**
   * Each rule is also the React key of its row, so no two in one list may be equal.
   */
  rules: readonly string[];
  /** The buttons. They stay in sight while the rules scroll. */
  children: ReactNode;
};

/** What first-time riders read before they park or return the machine. */
export function ReminderPage({ title, picture, pictureSize, rules, children }: Props) {
  // The height becomes a share from 0 to 1, clamped at both ends. A window of 684 gives (684 -
  // 568) / 232 = 0.5, hence 24 + 48 = 72 above the title and 16 + 28 = 44 under the picture.
  const { height } = useWindowDimensions();
  // On low windows the rules would begin out of sight.
  const room = Math.min(1, Math.max(0, (height - LOW_WINDOW) / (FULL_WINDOW - LOW_WINDOW)));
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={[styles.titleRow, { marginTop: 24 + 96 * room }]}>
          <Image source={logo} accessibilityLabel="ravo" style={LOGO_SIZE} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
        <Image source={picture} style={[styles.picture, pictureSize, { marginBottom: 16 + 56 * room }]} />
        <View style={styles.rules}>
          {rules.map((rule) => (
            <View key={rule} style={styles.rule}>
              <Text style={styles.text}>•</Text>
              <EvenText style={[styles.text, styles.ruleText]}>{rule}</EvenText>
            </View>
          ))}
        </View>
      </ScrollView>
      <View style={styles.panel}>{children}</View>
    </View>
  );
}

/** Window heights between which the margins grow. */
const LOW_WINDOW = 568;
/**
 * From here up the margins stay at 120 and 72; at LOW_WINDOW and below they are 24 and 16. It must
 * stay above LOW_WINDOW, or the share would divide by zero or run backwards.
 */
const FULL_WINDOW = 800;

const LOGO_SIZE = computeImageScaleHeight({ width: 333, height: 120 }, 99.9);

/**
 * The flex of ruleText keeps wrapped lines beside the bullet instead of under it. The panel's
 * bottom padding is 30, or HOME_BAR_HEIGHT where that is more.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { alignItems: 'center', paddingHorizontal: SIDE_MARGIN, paddingBottom: 24 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 16 },
  title: { ...Typography.middleTitle, color: Colors.PRIMARY_2, fontWeight: '700' },
  picture: { marginTop: 24 },
  rules: { alignSelf: 'stretch', gap: 12 },
  rule: { flexDirection: 'row', gap: 8 },
  text: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  ruleText: { flex: 1 },
  panel: {
    gap: 12,
    alignItems: 'center',
    paddingTop: 30,
    paddingBottom: Math.max(30, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    // On low windows rules go on below it.
    ...Shadows.AT_BOTTOM,
  },
});
