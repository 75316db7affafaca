/*
 * Draws a dashed circle that swells and shrinks, alone or inside a tracked button. The beat is a
 * Reanimated shared value, so the pulse goes on without React rendering anything. Circle and
 * button share one size, exported so that the steps can lay out around it.
 */
import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';

const PULSE_MS = 1000;
export const HINT_SIZE = 140;

/** Where the rider acts. */
export function HintCircle() {
  const beat = useSharedValue(0);
  useEffect(() => {
    // A count of -1 repeats without end, and each round starts again from 0 because no reversing
    // is asked for.
    beat.value = withRepeat(withTiming(1, { duration: PULSE_MS, easing: Easing.linear }), -1);
  }, [beat]);
  // Beats 0 and 1 both give 0.8, so the jump back to the start can't be seen; 0.25 gives 0.9 and
  // 0.5 the full size.
  const pulse = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(beat.value, [0, 0.5, 1], [0.8, 1, 0.8]) }],
  }));
  return <Animated.View style={[styles.circle, pulse]} />;
}

type Props = {
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
  /** What the rider does there, for those who don't see the picture. */
  label: string;
};

export function HintPressButton({ style, onPress = () => {}, label }: Props) {
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.CONFIRM}
      accessibilityLabel={label}
      hitSlop={0}
      style={[styles.button, style]}
      onPress={() => onPress()}
    >
      <View pointerEvents="none">
        <HintCircle />
      </View>
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  button: { width: HINT_SIZE, height: HINT_SIZE },
  circle: {
    width: HINT_SIZE,
    height: HINT_SIZE,
    borderRadius: HINT_SIZE / 2,
    borderWidth: 4,
    borderStyle: 'dashed',
    borderColor: Colors.PRIMARY_1,
    backgroundColor: Colors.PRIMARY_1_OPACITY20,
  },
});
