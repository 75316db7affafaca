/*
 * Draws a rate's kind as a small rounded label; the size sets both the text style and the least
 * width.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Typography } from '@/styles/typography';

type Props = { type: string; backgroundColor: string; color: string; size?: 'normal' | 'mini' };

/** The kind of a rate, in the rate's own colours. */
export function RidePlanTypeTag({ type, backgroundColor, color, size = 'normal' }: Props) {
  return (
    <View style={[styles.tag, styles[size], { backgroundColor }]}>
      <Text style={[size === 'mini' ? Typography.caption2 : Typography.caption1, { color }]}>{type}</Text>
    </View>
  );
}

/**
 * With a least width, short kinds get labels of equal size, while a longer one can still widen its
 * label.
 */
const styles = StyleSheet.create({
  tag: { alignItems: 'center', paddingHorizontal: 4, paddingVertical: 1, borderRadius: 5 },
  normal: { minWidth: 70 },
  mini: { minWidth: 60 },
});
