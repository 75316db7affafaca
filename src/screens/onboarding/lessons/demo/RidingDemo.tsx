import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ProgressBar } from '@/components/ProgressBar';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { KickGroundToRide, riderPictures } from './KickGroundToRide';
import { bracketPictures, PackUpScooterBracket } from './PackUpScooterBracket';
import { brakePictures, UseBarker } from './UseBarker';
import { usePreloadImageSources } from './usePreloadImageSources';

const STEPS = [
  { Step: PackUpScooterBracket, caption: '踢起側柱，準備騎乘' },
  {
    Step: KickGroundToRide,
    caption: '點擊腳步，用力蹬地滑行\n（3.0 車體較重）\n確保提供滑板車初始速度達到 3 km/h',
  },
  { Step: UseBarker, caption: '請注意：僅有 3.0 車款有雙煞系統' },
] as const;

/** Those of all steps at once, so that no later step has to wait. */
const PICTURES = [...bracketPictures, ...riderPictures, ...brakePictures];

type Props = {
  /** How far the lessons have come, in per cent; without it no bar is shown. */
  bar?: number;
  onFinish: () => void;
  onLeave: () => void;
};

/** How to get a scooter moving, and how to stop it: the rider does it on pictures. */
export function RidingDemo({ bar, onFinish, onLeave }: Props) {
  const [index, setIndex] = useState(0);
  const { RenderPreload, loaded } = usePreloadImageSources(PICTURES);
  useLoadingWhile(!loaded);
  const { Step, caption } = STEPS[index] ?? STEPS[0];

  return (
    <View style={styles.page}>
      {bar !== undefined && <ProgressBar percent={bar} />}
      <RenderPreload />
      <ScrollView contentContainerStyle={styles.content}>
        {loaded && (
          <Step
            onNextTutorial={() => (index < STEPS.length - 1 ? setIndex(index + 1) : onFinish())}
            onPrevTutorial={() => (index > 0 ? setIndex(index - 1) : onLeave())}
          />
        )}
      </ScrollView>
      <Text style={styles.caption}>{caption}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, justifyContent: 'center' },
  caption: {
    ...Typography.text,
    marginBottom: 100,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
    textAlign: 'center',
  },
});
