/*
 * Draws a task of the checklist as a card that can be pressed as a whole, and lends its look to
 * the campus card. What it shows comes ready in checklistItem: the picture, the title, either a
 * bar or a subtitle, and the screen to open. Nothing is worked out or stored here, so a change to
 * the order or the state of the lessons belongs where the items are made.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { ProgressBar } from '@/components/ProgressBar';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import arrow from '@/styles/images/icon_arrow_right_white.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import type { ChecklistItem } from './checklistCards';

/**
 * Exported for the campus card as well, so that both kinds of card mark a finished task alike.
 */
export const Done = () => <Text style={styles.done}>已完成</Text>;

/** One task of the checklist. Also one that is done leads on: its lessons can be looked at again. */
export function RegisterChecklistItemCard({ checklistItem }: { checklistItem: ChecklistItem }) {
  const { push } = useAppNavigation();
  // progressBarConfig.percent is a fraction, not a percentage: 0.5 becomes the width "50%". If the
  // bar is visible it takes the place of the subtitle, which is then not shown.
  const { imgSource, imgScale, title, subtitle, done, progressBarConfig, goTo, itemButtonPayload } = checklistItem;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(goTo)}
      payload={itemButtonPayload}
      hitSlop={0}
      style={cardStyles.card}
      onPress={() => push(goTo)}
    >
      <Image source={imgSource} style={computeImageScaleHeight(imgScale, 24)} />
      <View style={cardStyles.texts}>
        <Text style={cardStyles.title}>{title}</Text>
        {progressBarConfig.visible ? (
          <ProgressBar
            progressHeight={12}
            progressWidth="100%"
            percentWidth={`${progressBarConfig.percent * 100}%`}
            borderRadius={10}
            backgroundColor={Colors.LIGHT_GREEN_6}
          />
        ) : (
          <Text style={cardStyles.caption}>{subtitle}</Text>
        )}
      </View>
      {done ? (
        <Done />
      ) : (
        <View style={styles.disc}>
          <Image source={arrow} style={styles.arrow} />
        </View>
      )}
    </TrackedButton>
  );
}

/**
 * Shared with the campus card: a change here alters both. In texts, flex: 1 takes the width that
 * is left, which keeps the mark or the arrow at the right edge.
 */
export const cardStyles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 72,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: Colors.WHITE,
    ...Shadows.CARD,
  },
  texts: { flex: 1, gap: 4 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  caption: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});

/**
 * The disc is round because its radius of 14 is half of its side of 28; they have to change
 * together.
 */
const styles = StyleSheet.create({
  done: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500' },
  disc: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: Colors.PRIMARY_2,
  },
  arrow: { width: 8, height: 14 },
});
