/*
 * Shows a short text over the screen, fades it in, holds it and fades it out. The text is no prop:
 * callers use `show` on the ref, which puts a notice into state, and the effect on that state
 * announces it and runs the motion. A motion that reaches its end clears the state, and nothing is
 * rendered until the next call.
 */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  AccessibilityInfo,
  Animated,
  Platform,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import type { ToastHandle } from '@/stores/toastStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { Text } from '../Text';

export const PositionEnum = { TOP: 'top', CENTER: 'center', BOTTOM: 'bottom' } as const;
type Position = (typeof PositionEnum)[keyof typeof PositionEnum];

type Props = {
  ref?: Ref<ToastHandle>;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  position?: Position;
  positionValue?: number;
  fadeInDuration?: number;
  fadeOutDuration?: number;
  opacity?: number;
};

const JUSTIFY = { top: 'flex-start', center: 'center', bottom: 'flex-end' } as const;
const useNativeDriver = Platform.OS !== 'web';

/** A notice that goes away by itself. A new one replaces the one that shows. */
export const ToastView = Object.assign(
  function ToastView({
    ref,
    style,
    textStyle,
    position = PositionEnum.TOP,
    positionValue = 0,
    fadeInDuration = 750,
    fadeOutDuration = 1000,
    opacity = 0.8,
  }: Props) {
    const { width } = useWindowDimensions();
    const [notice, setNotice] = useState<{ text: string; durationMs: number } | null>(null);
    const [shown] = useState(() => new Animated.Value(0));
    // Kept from the first render: later values of these props don't reach the motion, nor does a
    // re-render restart it.
    const timings = useRef({ fadeInDuration, fadeOutDuration, opacity });

    // Each call makes a new object, so the same text shown twice runs the effect again and gets
    // its full time.
    useImperativeHandle(ref, () => ({ show: (text, durationMs) => setNotice({ text, durationMs }) }), []);

    useEffect(() => {
      if (!notice) return;
      // Android reads out what appears in a live region; iOS wants to be told.
      if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(notice.text);
      const { fadeInDuration: duration, fadeOutDuration: out, opacity: toValue } = timings.current;
      // With the default fades and a notice of 2000 ms, this takes 750 + 2000 + 1000 = 3750 ms.
      const motion = Animated.sequence([
        Animated.timing(shown, { toValue, duration, useNativeDriver }),
        Animated.delay(notice.durationMs),
        Animated.timing(shown, { toValue: 0, duration: out, useNativeDriver }),
      ]);
      // A stopped motion ends with `finished` false. So the old one, stopped by the cleanup below
      // when a new notice comes, can't clear that new notice.
      motion.start(({ finished }) => finished && setNotice(null));
      return () => motion.stop();
    }, [notice, shown]);

    if (!notice) return null;
    // In a window 390 wide the box is 360 wide, centred by the layer. Touches pass through to what
    // lies below.
    return (
      <View pointerEvents="none" style={[styles.layer, { justifyContent: JUSTIFY[position], padding: positionValue }]}>
        <Animated.View
          role="status"
          accessibilityLiveRegion="polite"
          style={[styles.box, { width: width - 30, opacity: shown }, style]}
        >
          <Text style={[styles.text, textStyle]}>{notice.text}</Text>
        </Animated.View>
      </View>
    );
  },
  { PositionEnum },
);

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', zIndex: 3000 },
  box: { backgroundColor: Colors.PRIMARY_2, borderRadius: 20, padding: 20 },
  text: { ...Typography.text, color: Colors.TEXT_WHITE, textAlign: 'center' },
});
