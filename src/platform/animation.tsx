/*
 * Plays drawing data with the native Lottie view, in a box of exactly the given size.
 */
import LottieView from 'lottie-react-native';
import type { DrawnAnimationProps } from './animation.types';

export const DrawnAnimation = ({ source, width, height, loop = false }: DrawnAnimationProps) => (
  <LottieView source={source} autoPlay loop={loop} style={{ width, height }} />
);
