/*
 * Takes the rider through both brakes on one picture of the handlebar, left first, then right. A
 * single state, the side whose turn it is, decides the header, the place of circle and words, and
 * which hand and hint can be seen. Pressing the left button moves on to the right side; pressing
 * the right one calls onNextTutorial.
 */
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import leftHand from '@/styles/images/TeachingForUse/left_hand.png';
import leftHint from '@/styles/images/TeachingForUse/press_left_brake_hint.png';
import rightHint from '@/styles/images/TeachingForUse/press_right_brake_hint.png';
import rightHand from '@/styles/images/TeachingForUse/right_hand.png';
import handlebar from '@/styles/images/TeachingForUse/scooter_dashboard.png';
import { useLessonHeader } from '../useLessonHeader';
import { HINT_SIZE, HintCircle, HintPressButton } from './HintPressButton';
import { type StepProps, stepStyles } from './step';

export const brakePictures = [handlebar, leftHand, rightHand, leftHint, rightHint];

export function UseBarker({ onNextTutorial = () => {}, onPrevTutorial = () => {} }: StepProps) {
  const [side, setSide] = useState<'LEFT' | 'RIGHT'>('LEFT');
  const isLeft = side === 'LEFT';
  // Going back from the right side returns to the left one within this step; only from the left
  // side does it leave the step.
  useLessonHeader(isLeft ? '先按左煞車' : '再按右煞車', isLeft ? onPrevTutorial : () => setSide('LEFT'));

  const window = useWindowDimensions();
  const bar = computeImageScaleHeight({ width: 353, height: 230 }, window.width - 20);
  const left = computeImageScaleHeight({ width: 379, height: 680 }, bar.width * 0.28);
  const right = computeImageScaleHeight({ width: 422, height: 961 }, bar.width * 0.3);
  const circle = isLeft
    ? { left: bar.width * 0.06, top: bar.height * 0.14 }
    : { left: bar.width * 0.98 - HINT_SIZE, top: -bar.height * 0.04 };
  // On the right side HINT_SIZE cancels out: the words end 60 short of the circle's right edge.
  // With a bar 353 wide that edge is at 345.94, so they run from 60.94 to 285.94.
  const label = isLeft
    ? { left: circle.left + 20, top: circle.top - 50 }
    : { left: circle.left + HINT_SIZE - 60 - LABEL.width, top: circle.top - 20 };

  // Both hands and both hints stay mounted, so a change of side only swaps their opacity. Circle
  // and button have keys made from the side and are mounted anew for each. The button comes last,
  // so it lies above the pictures that overlap it.
  return (
    <View style={[stepStyles.step, styles.step]}>
      <View style={bar}>
        <Image source={handlebar} fadeDuration={0} style={stepStyles.whole} />
        <Image
          source={leftHand}
          fadeDuration={0}
          style={[styles.laid, left, { left: 0, top: bar.height * 0.16 }, !isLeft && stepStyles.unseen]}
        />
        <Image
          source={rightHand}
          fadeDuration={0}
          style={[styles.laid, right, { right: 0, top: -bar.height * 0.22 }, isLeft && stepStyles.unseen]}
        />
        {/* The words may cover the circle; all of it can be pressed all the same. */}
        <View key={`${side} circle`} style={[styles.laid, circle]} pointerEvents="none">
          <HintCircle />
        </View>
        <Image source={leftHint} fadeDuration={0} style={[styles.laid, LABEL, label, !isLeft && stepStyles.unseen]} />
        <Image source={rightHint} fadeDuration={0} style={[styles.laid, LABEL, label, isLeft && stepStyles.unseen]} />
        <HintPressButton
          key={side}
          label={isLeft ? '按下左煞車' : '按下右煞車'}
          style={[styles.laid, styles.press, circle]}
          onPress={() => (isLeft ? setSide('RIGHT') : onNextTutorial())}
        />
      </View>
    </View>
  );
}

/**
 * The component above can use this because it runs only after the whole module has been evaluated.
 */
const LABEL = { width: 225, height: 52 };

const styles = StyleSheet.create({
  step: { paddingVertical: 70 },
  laid: { position: 'absolute' },
  press: { opacity: 0.1 },
});
