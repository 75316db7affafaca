import { StyleSheet, View } from 'react-native';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';

/** What the circle leaves free above and below. */
const AROUND_CIRCLE = 335;

/** The circle that the rider looks through. */
export function useCircle() {
  const { width, height } = useWindowDimensions();
  const top = 215;
  const diameter = Math.min(height - AROUND_CIRCLE, width * 0.9);
  return { top, diameter, roomBelow: height - top - diameter };
}

/** Darkens the camera's picture but for the circle: one ring, wide enough to reach every corner. */
export function HollowCircleMask() {
  const { width, height } = useWindowDimensions();
  const { top, diameter } = useCircle();
  const ring = Math.ceil(Math.hypot(width, height));
  return (
    <View pointerEvents="none" style={styles.window}>
      <View
        style={{
          position: 'absolute',
          left: (width - diameter) / 2 - ring,
          top: top - ring,
          width: diameter + 2 * ring,
          height: diameter + 2 * ring,
          borderWidth: ring,
          borderRadius: diameter / 2 + ring,
          borderColor: Colors.BLACK_OPACITY60,
        }}
      />
    </View>
  );
}

/** Hides the camera's picture while a number is typed. */
export const WholeMask = () => <View style={[styles.window, styles.whole]} />;

const styles = StyleSheet.create({
  window: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  whole: { backgroundColor: Colors.TEXT_BLACK },
});
