/*
 * Draws one card of the section carousel. A section's record becomes a picture beside its name and
 * description, the closing item becomes a button that passes its press to the caller, and without
 * an item nothing is drawn. Both kinds have the same height, which keeps the row level while it is
 * swiped.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { WarningSectionRecord } from '@/models/records/station';
import { Colors } from '@/styles/colors';
import check from '@/styles/images/icon_check_success_white.png';
import { Typography } from '@/styles/typography';
import { LESSONS } from './chain';

/**
 * The two kinds are told apart by whether isLastItem is present, not by its value, so a record
 * must not carry a field of that name.
 */
export type SectionCard = WarningSectionRecord | { isLastItem: true };

type Props = { warningSection?: SectionCard; onConfirm?: () => void };

/** A stretch of road to take care on; the last card ends the lesson. */
export function WarningSection({ warningSection, onConfirm = () => {} }: Props) {
  if (!warningSection) return null;
  if ('isLastItem' in warningSection) {
    return (
      <TrackedButton
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={LESSONS.WARNING_SECTION.payload}
        hitSlop={0}
        style={styles.last}
        onPress={() => onConfirm()}
      >
        <Image source={check} style={styles.check} />
        <Text style={styles.lastText}>我瞭解</Text>
      </TrackedButton>
    );
  }
  // Without an image address the coloured block still takes the picture's place, so the texts
  // begin at the same distance on each card.
  const { imgSrc, name, description } = warningSection;
  return (
    <View style={styles.card}>
      {imgSrc ? <Image source={{ uri: imgSrc }} style={styles.picture} /> : <View style={styles.picture} />}
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.description}>{description}</Text>
      </View>
    </View>
  );
}

const HEIGHT = 182;

/**
 * Beside the picture 300 - 133 = 167 remain for the texts, or 143 within their padding.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    width: 300,
    height: HEIGHT,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: Colors.WHITE,
  },
  picture: { width: 133, height: '100%', backgroundColor: Colors.LIGHT_GREEN_6 },
  texts: { flex: 1, gap: 6, padding: 12 },
  name: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  description: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  last: {
    width: 150,
    height: HEIGHT,
    gap: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    backgroundColor: Colors.PRIMARY_2,
  },
  check: { width: 40, height: 28 },
  lastText: { ...Typography.text, color: Colors.WHITE, fontWeight: '700' },
});
