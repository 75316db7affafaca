/*
 * Draws a progress ring in SVG: a white disc, a full grey ring, and over it a coloured arc. The
 * arc is one dash as long as the whole circle, pushed out of sight by an offset that shrinks as
 * progress grows. Reanimated moves that offset, so the ring glides between values without
 * rendering again.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedProps, useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { Colors } from '@/styles/colors';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

type Props = {
  size?: number;
  strokeWidth?: number;
  /** 0 to 100. */
  progress?: number;
  progressColor?: string;
  backgroundColor?: string;
  duration?: number;
  children?: ReactNode;
};

/** A ring that closes clockwise from the top, around whatever is rendered in it. */
export function CircularProgress({
  size = 120,
  strokeWidth = 8,
  progress = 0,
  progressColor = '#4BC58A',
  backgroundColor = '#E5E5E5',
  duration = 800,
  children,
}: Props) {
  // A stroke lies half on each side of its path. With size 274 and stroke 8 the radius is 133, and
  // 133 + 4 just reaches the edge at 137.
  const radius = (size - strokeWidth) / 2;
  const around = 2 * Math.PI * radius;
  const shown = useSharedValue(0);
  useEffect(() => {
    // A new value that arrives during a movement starts from where the arc is now, so it doesn't
    // jump.
    shown.set(withTiming(progress, { duration }));
  }, [shown, progress, duration]);
  // At 25 three quarters of the circle are offset, which leaves a quarter drawn; at 100 the offset
  // is 0.
  const arc = useAnimatedProps(() => ({ strokeDashoffset: around * (1 - shown.get() / 100) }));

  const middle = { cx: size / 2, cy: size / 2 };
  const ring = { ...middle, r: radius, strokeWidth, fill: 'none' };
  return (
    <View
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={progress}
      style={[styles.frame, { width: size, height: size }]}
    >
      <Svg width={size} height={size} style={[StyleSheet.absoluteFill]}>
        <Circle {...middle} r={size / 2} fill={Colors.WHITE} />
        <Circle {...ring} stroke={backgroundColor} />
        <AnimatedCircle
          {...ring}
          stroke={progressColor}
          strokeLinecap="round"
          strokeDasharray={around}
          animatedProps={arc}
          transform={`rotate(-90 ${size / 2} ${size / 2})`}
        />
      </Svg>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { alignItems: 'center', justifyContent: 'center' } });
