/*
 * Teaches one step of the riding demo. A press on the circle swaps the scooter's picture for the
 * one with its stand up and puts a word of success in the circle's place; half a second later the
 * next step is called for. All this hangs on isDone, which turns true once and is not set back, so
 * a repeat needs a new mount.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import hint from '@/styles/images/TeachingForUse/press_hint.png';
import standDown from '@/styles/images/TeachingForUse/scooter.png';
import standUp from '@/styles/images/TeachingForUse/scooter_pack_up_bracket.png';
import { useLatest } from '@/utils/useLatest';
import { useLessonHeader } from '../useLessonHeader';
import { HINT_SIZE, HintPressButton } from './HintPressButton';
import { HINT_PICTURE, type StepProps, stepStyles } from './step';

const SUCCESS_MS = 500;

export const bracketPictures = [standDown, standUp];

export function PackUpScooterBracket({ onNextTutorial = () => {}, onPrevTutorial = () => {} }: StepProps) {
  useLessonHeader('踢起側柱', onPrevTutorial);
  const window = useWindowDimensions();
  // In a window 390 wide the picture is given a width of 330.
  const size = computeImageScaleHeight({ width: 313, height: 320 }, window.width - 60);
  const [isDone, setIsDone] = useState(false);
  // The timer reads the callback through this ref when it ends, so a new onNextTutorial doesn't
  // start the wait again.
  const next = useLatest(onNextTutorial);

  useEffect(() => {
    if (!isDone) return;
    const timer = setTimeout(() => next.current(), SUCCESS_MS);
    // A rider who goes back within the half second is not carried forward afterwards.
    return () => clearTimeout(timer);
  }, [isDone]);

  // Both pictures stay mounted on top of each other, so the swap has nothing to load.
  return (
    <View style={stepStyles.step}>
      <View style={size}>
        <Image source={standDown} fadeDuration={0} style={[stepStyles.whole, isDone && stepStyles.unseen]} />
        <Image source={standUp} fadeDuration={0} style={[stepStyles.whole, !isDone && stepStyles.unseen]} />
      </View>
      <View style={[styles.row, { left: -size.width * 0.1 }]} pointerEvents="box-none">
        {isDone ? (
          <View style={styles.success}>
            <Text style={stepStyles.success}>成功</Text>
          </View>
        ) : (
          <>
            <Image source={hint} fadeDuration={0} style={HINT_PICTURE} />
            <HintPressButton label="踢起側柱" onPress={() => setIsDone(true)} />
          </>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', bottom: 0, width: '100%', alignItems: 'center' },
  // Above the deck, where it can be read.
  success: { height: HINT_SIZE },
});
