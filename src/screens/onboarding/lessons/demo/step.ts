import { StyleSheet } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

export type StepProps = {
  /** The step is done. */
  onNextTutorial?: () => void;
  onPrevTutorial?: () => void;
};

export const HINT_PICTURE = { width: 80, height: 43 };

/** Nobody sees it, but it is rendered: a picture that waits at 0 is blank for a moment when its turn comes. */
export const UNSEEN = 0.004;

export const stepStyles = StyleSheet.create({
  // What slides or lies beside the picture must not widen the page.
  step: { width: '100%', alignItems: 'center', overflow: 'hidden' },
  whole: { position: 'absolute', width: '100%', height: '100%' },
  unseen: { opacity: UNSEEN },
  success: {
    ...Typography.largeTitle,
    // It lies on the picture.
    textShadowColor: Colors.WHITE,
    textShadowRadius: 8,
    color: Colors.PRIMARY_2,
    fontWeight: '700',
  },
});
