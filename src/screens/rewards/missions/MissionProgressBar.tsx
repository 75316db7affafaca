/*
 * Draws how far a mission has got as a bar of fixed width, with the days left beside it until the
 * mission is achieved or claimed. It keeps no state, and `memo` skips a render when the four plain
 * values are unchanged.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';

/**
 * Track and filled part share this measure: a progress of 0.25 fills 42 of 168.
 */
const WIDTH = 168;

type Props = { isAchieved: boolean; isClaimed: boolean | null; missionProgress: number; leftDays: number };

export const MissionProgressBar = memo(function MissionProgressBar({
  isAchieved,
  isClaimed,
  missionProgress,
  leftDays,
}: Props) {
  // A null `isClaimed` counts as not claimed.
  const isDone = isAchieved || isClaimed;
  // What the service has not judged yet may lie past the target.
  const share = isDone ? 1 : Math.min(1, missionProgress);
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        {missionProgress !== 0 && <View style={[styles.filled, { width: WIDTH * share }]} />}
      </View>
      {!isDone && <Text style={styles.left}>{`還剩 ${leftDays} 天`}</Text>}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  track: { width: WIDTH, height: 10, borderRadius: 5, backgroundColor: Colors.PRIMARY_1_OPACITY20 },
  filled: { height: 10, borderRadius: 5, backgroundColor: Colors.PRIMARY_1_ENHANCED },
  left: { fontFamily: 'Noto Sans TC', fontSize: 10, fontWeight: '700', color: Colors.PRIMARY_2 },
});
