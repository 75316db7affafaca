/*
 * Shows the spinner image turning without end for as long as it is mounted, in the tint it is
 * given.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Platform } from 'react-native';
import spinner from '@/styles/images/SpinLoading/spin_loading.png';

const TURN_MS = 500;

export function LoadingSpinAnimation({ tintColor }: { tintColor?: string }) {
  // The initializer function makes one value for the component's life; re-renders don't reset the
  // turn.
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const timing = { toValue: 1, duration: TURN_MS, easing: Easing.linear, useNativeDriver: Platform.OS !== 'web' };
    const turning = Animated.loop(Animated.timing(turn, timing));
    turning.start();
    return () => turning.stop();
  }, [turn]);

  // A full circle, so the loop's jump from 1 back to 0 can't be seen.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['-180deg', '180deg'] });
  return (
    <Animated.Image
      source={spinner}
      accessibilityLabel="載入中"
      style={{ width: 36, height: 36, tintColor, transform: [{ rotate }] }}
    />
  );
}
