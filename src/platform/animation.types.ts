import type { AnimationObject } from 'lottie-react-native';

/** `source`: drawing data of `styles/animations`. It starts by itself and plays once, unless it loops. */
export type DrawnAnimationProps = { source: AnimationObject; width: number; height: number; loop?: boolean };
