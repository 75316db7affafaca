import { useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { useWindowDimensions } from '@/platform/window';
import hint from '@/styles/images/TeachingForUse/press_hint.png';
import rider1 from '@/styles/images/TeachingForUse/scooter_rider_1.png';
import rider2 from '@/styles/images/TeachingForUse/scooter_rider_2.png';
import rider3 from '@/styles/images/TeachingForUse/scooter_rider_3.png';
import rider4 from '@/styles/images/TeachingForUse/scooter_rider_4.png';
import { useLatest } from '@/utils/useLatest';
import { useLessonHeader } from '../useLessonHeader';
import { HINT_SIZE, HintPressButton } from './HintPressButton';
import { HINT_PICTURE, type StepProps, stepStyles, UNSEEN } from './step';

const FRAMES = [rider1, rider2, rider3, rider4];
export const riderPictures = [...FRAMES, hint];

const PICTURE = { width: 300, height: 448 };
/** The middle of the shoe that pushes, as a part of the picture's width and height. */
const SHOE = { x: 0.6, y: 0.835 };
const HEADER_AND_CAPTION = 250;

const LAST_FRAME = FRAMES.length - 1;
const PUSH_MS = LAST_FRAME * 100;
const SLIDE_MS = 1000;

/** One of the pictures that lie on each other: shown when its turn comes, without React rendering anything. */
function Frame({ source, index, frame }: { source: ImageSourcePropType; index: number; frame: SharedValue<number> }) {
  const turn = useAnimatedStyle(() => {
    // The first step of a movement can lie a little before its beginning.
    const current = Math.max(0, Math.floor(frame.value));
    return { opacity: current === index ? 1 : UNSEEN };
  });
  return <Animated.Image source={source} fadeDuration={0} style={[stepStyles.whole, turn]} />;
}

export function KickGroundToRide({ onNextTutorial = () => {}, onPrevTutorial = () => {} }: StepProps) {
  useLessonHeader('用力蹬地滑行 2-3 次', onPrevTutorial);
  const window = useWindowDimensions();
  // On low screens as high as header and caption leave room: the rider presses at the lower edge.
  const highest = Math.max(0, window.height - HEADER_AND_CAPTION);
  const size = computeImageScaleHeight(
    PICTURE,
    Math.min(window.width - 70, (highest * PICTURE.width) / PICTURE.height),
  );
  const way = 35 + 0.85 * size.width;
  const [isDone, setIsDone] = useState(false);
  const frame = useSharedValue(0);
  const offset = useSharedValue(0);
  const next = useLatest(onNextTutorial);

  const ride = () => {
    setIsDone(true);
    frame.value = withTiming(LAST_FRAME, { duration: PUSH_MS, easing: Easing.linear });
    offset.value = withDelay(PUSH_MS, withTiming(-way, { duration: SLIDE_MS, easing: Easing.linear }));
  };
  useEffect(() => {
    if (!isDone) return;
    // Phones that show less motion skip the ride, but not the lesson.
    const timer = setTimeout(() => next.current(), PUSH_MS + SLIDE_MS);
    return () => clearTimeout(timer);
  }, [isDone]);

  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.value }] }));
  return (
    <View style={stepStyles.step}>
      {isDone && <Text style={[stepStyles.success, styles.success, { top: window.height * 0.2 }]}>成功</Text>}
      <Animated.View style={[size, slide]}>
        {FRAMES.map((source, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
          <Frame key={index} source={source} index={index} frame={frame} />
        ))}
        {!isDone && (
          <View
            style={[
              styles.hint,
              {
                left: size.width * SHOE.x - HINT_SIZE / 2,
                // What reaches below the picture is cut off.
                bottom: Math.max(0, size.height * (1 - SHOE.y) - HINT_SIZE / 2),
              },
            ]}
          >
            <Image source={hint} fadeDuration={0} style={HINT_PICTURE} />
            <HintPressButton label="用力蹬地" onPress={ride} />
          </View>
        )}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  success: { position: 'absolute' },
  hint: { position: 'absolute', alignItems: 'center' },
});
