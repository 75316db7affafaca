/*
 * Tells the rider that the report has arrived and that an answer will follow by email. It keeps no
 * state and decides nothing about the way on: the close button calls `onClose`, and
 * QuestionReport, which renders this in its bottom sheet once the form has sent a message, moves
 * on after the sheet has closed.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { DrawnAnimation } from '@/platform/animation';
import thumbsUpAnimation from '@/styles/animations/thumbsUpAnimation.json';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { iconSizeTokens } from '@/styles/tokens';
import { Typography } from '@/styles/typography';

/** The help desk has the rider's report. */
export function QuestionReportSuccessContent({ onClose }: { onClose: () => void }) {
  // The animation is a square as wide as the window: 390 wide gives 390 by 390. `picture` takes
  // the height that the texts leave and hides the overflow, so on a low screen the drawing is cut
  // instead of running over the texts.
  const { width } = useWindowDimensions();
  return (
    <View style={styles.content}>
      <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.close} onPress={onClose}>
        <Image source={closeIcon} style={iconSizeTokens.normal} />
      </TrackedButton>
      <View style={styles.texts}>
        <Text role="heading" style={styles.title}>
          已收到你的回報
        </Text>
        <EvenText style={styles.text}>
          客服將盡快處理，後續會用 Email 與你聯繫。你可以安心離開，無需在現場等待。
        </EvenText>
        <Text style={styles.note}>*若確認為系統或車機異常，期間不會額外計費。</Text>
      </View>
      <View style={styles.picture}>
        <DrawnAnimation source={thumbsUpAnimation} width={width} height={width} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, backgroundColor: Colors.WHITE },
  close: { alignSelf: 'flex-start', paddingHorizontal: SIDE_MARGIN, paddingVertical: 10 },
  texts: { gap: 8, paddingHorizontal: SIDE_MARGIN, paddingTop: 8 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
  note: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
