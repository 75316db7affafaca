import { useEffect, useState } from 'react';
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

/** Then the rider goes on with the pictures that are there. */
const PATIENCE_MS = 5000;

type Props = {
  /** How far the lessons have come, in per cent; without it no bar is shown. */
  bar?: number;
  onFinish: () => void;
  onLeave: () => void;
};

/** How to get a scooter moving, and how to stop it: the rider does it on pictures. */
export function RidingDemo({ bar, onFinish, onLeave }: Props) {
  const [index, setIndex] = useState(0);
  // Those of all steps at once, so that later steps hardly ever have to wait.
  const preloads = [
    usePreloadImageSources(bracketPictures),
    usePreloadImageSources(riderPictures),
    usePreloadImageSources(brakePictures),
  ];
  const [isPatient, setIsPatient] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setIsPatient(false), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  const isWaiting = isPatient && !preloads[index]?.loaded;
  useLoadingWhile(isWaiting);
  const { Step, caption } = STEPS[index] ?? STEPS[0];

  return (
    <View style={styles.page}>
      {bar !== undefined && <ProgressBar percent={bar} />}
      {preloads.map(({ RenderPreload }, step) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
        <RenderPreload key={step} />
      ))}
      <ScrollView contentContainerStyle={styles.content}>
        {/* There from the start: the step brings the header with the way back. */}
        <View style={isWaiting && styles.waiting}>
          <Step
            onNextTutorial={() => (index < STEPS.length - 1 ? setIndex(index + 1) : onFinish())}
            onPrevTutorial={() => (index > 0 ? setIndex(index - 1) : onLeave())}
          />
        </View>
      </ScrollView>
      <Text style={styles.caption}>{caption}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, justifyContent: 'center' },
  waiting: { opacity: 0 },
  caption: {
    ...Typography.text,
    marginBottom: 100,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
    textAlign: 'center',
  },
});
