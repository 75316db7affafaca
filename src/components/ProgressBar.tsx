/*
 * Draws a bar as two nested boxes, the inner one as wide as the progress made.
 */
import { type ColorValue, type DimensionValue, useWindowDimensions, View } from 'react-native';
import { Colors } from '@/styles/colors';

type Props = {
  progressHeight?: number;
  /** The window's by default. One in per cent needs `percentWidth`. */
  progressWidth?: DimensionValue;
  /** 0 to 100. */
  percent?: number;
  /** In place of `percent`. */
  percentWidth?: DimensionValue;
  borderRadius?: number;
  color?: ColorValue;
  backgroundColor?: ColorValue;
};

export function ProgressBar({
  progressHeight = 4,
  progressWidth,
  percent = 0,
  percentWidth = 0,
  borderRadius = 0,
  color = Colors.PRIMARY_1,
  backgroundColor = Colors.TRANSPARENT,
}: Props) {
  const window = useWindowDimensions();
  const width = progressWidth ?? window.width;
  // A given width wins, unless it is 0. Otherwise 25 per cent of a 200-point bar gives 50. A bar
  // sized by a string can't be reckoned with, so its fill is 0. Nothing is clamped here: the
  // caller keeps the percentage in range.
  const filled = percentWidth || (typeof width === 'number' ? (width * percent) / 100 : 0);
  return (
    <View role="progressbar" style={{ width, height: progressHeight, borderRadius, backgroundColor }}>
      <View style={{ width: filled, height: progressHeight, borderRadius, backgroundColor: color }} />
    </View>
  );
}
