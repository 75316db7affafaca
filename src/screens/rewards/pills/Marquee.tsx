import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, Platform, StyleSheet, View } from 'react-native';

const PASS_MS = 4000;

/** One line that runs past, again and again. */
export function Marquee({ children }: { children: ReactNode }) {
  const [way] = useState(() => new Animated.Value(0));
  const [width, setWidth] = useState(0);
  useEffect(() => {
    const timing = { toValue: 1, duration: PASS_MS, easing: Easing.linear, useNativeDriver: Platform.OS !== 'web' };
    const running = Animated.loop(Animated.timing(way, timing));
    running.start();
    return () => running.stop();
  }, [way]);

  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [0, -width] });
  return (
    <View style={styles.window}>
      <Animated.View style={[styles.line, { transform: [{ translateX }] }]}>
        <View style={styles.text} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
          {children}
        </View>
        {/* Follows at once, so that the end and the next beginning are seen together. */}
        <View style={styles.text} aria-hidden importantForAccessibility="no-hide-descendants">
          {children}
        </View>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  window: { alignSelf: 'stretch', overflow: 'hidden' },
  // Wider than any text: within the window it would break or be cut.
  line: { flexDirection: 'row', width: 2000 },
  text: { flexDirection: 'row', flexShrink: 0 },
});
