/*
 * One timer and one step counter drive a row of animated values. A turn of the timer takes the
 * next value and sends it up and back down, and the rings redraw from these values without a React
 * render.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';

const STEP_MS = 500;
const HEIGHT = 15;
const RINGS = [0, 1, 2];
const useNativeDriver = Platform.OS !== 'web';

/** Three rings that hop one after the other. */
export function LoadingAnimation({ dotColor = Colors.LIGHT_GREEN_2 as string }) {
  // Kept in state so that the same values outlive renders. New ones would cut a running hop off
  // from its ring.
  const [heights] = useState(() => RINGS.map(() => new Animated.Value(0)));

  useEffect(() => {
    let step = 0;
    const hop = () => {
      // The counter wraps round: steps 0, 1, 2, 3 move rings 0, 1, 2, 0.
      const height = heights[step++ % RINGS.length] as Animated.Value;
      const move = (toValue: number) => Animated.timing(height, { toValue, duration: STEP_MS, useNativeDriver });
      // Up and down take 1000 ms, twice the timer's period, so the next ring rises while this one
      // falls. A ring's turn comes every 1500 ms, which leaves it 500 ms at rest.
      Animated.sequence([move(-HEIGHT), move(0)]).start();
    };
    // The timer first fires after a whole period. Without this call the rings would stand still
    // until then.
    hop();
    const timer = setInterval(hop, STEP_MS);
    return () => clearInterval(timer);
  }, [heights]);

  return (
    <View style={styles.row} accessibilityLabel="載入中">
      {heights.map((translateY, ring) => (
        <Animated.View
          // biome-ignore lint/suspicious/noArrayIndexKey: the rings never change places
          key={ring}
          style={[styles.ring, { borderColor: dotColor, transform: [{ translateY }] }]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 10, gap: 5 },
  ring: { width: 15, height: 15, borderWidth: 5, borderRadius: 10 },
});
