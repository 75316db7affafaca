/*
 * Draws a warning in a tinted box, or nothing when the text is false, undefined or empty, so
 * callers can pass a condition joined with && as it is.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/** What the last press has left undone; false: nothing. */
export function UnfinishedNotice({ text }: { text: string | false | undefined }) {
  return text ? <Text style={styles.notice}>{text}</Text> : null;
}

/**
 * Without `overflow: 'hidden'`, a Text on iOS can paint its background past the round corners.
 */
const styles = StyleSheet.create({
  notice: {
    ...Typography.caption1,
    marginHorizontal: SIDE_MARGIN,
    marginBottom: 12,
    padding: 12,
    borderRadius: 8,
    overflow: 'hidden',
    color: Colors.WARN_ORANGE,
    backgroundColor: Colors.WARN_ORANGE_BACKGROUND,
  },
});
