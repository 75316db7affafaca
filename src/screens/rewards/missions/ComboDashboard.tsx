/*
 * Draws a bordered panel of two rows from missionInfo: two figures side by side, then a caption
 * with a row of hearts. The values arrive ready to show; the panel only counts the filled hearts
 * for its spoken label and fits its width to the window.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import heart from '@/styles/images/Mission/heart.png';
import emptyHeart from '@/styles/images/Mission/heart_empty.png';
import { Typography } from '@/styles/typography';
import type { ScooterRentalComboMissionInfo } from './comboStatus';

/**
 * Worked out once when the module loads, because the hearts do not depend on the window: 24 wide,
 * half of the picture's 48.
 */
const HEART = computeImageScaleHeight({ width: 48, height: 40 }, 24);

/**
 * The count is nested in the outer text, so label, number and unit run on as one paragraph and
 * wrap together.
 */
const Figure = ({ label, count, unit }: { label: string; count: number; unit: string }) => (
  <View style={styles.half}>
    <Text style={styles.text}>
      {label}
      <Text style={styles.count}>{` ${count} `}</Text>
      {unit}
    </Text>
  </View>
);

/** How long the rider is at it, the best streak, and how well the present one is protected. */
export function ComboDashboard({ missionInfo }: { missionInfo: ScooterRentalComboMissionInfo }) {
  // The panel takes nine tenths of the window, but aims for at least 320 as long as 16 remain
  // beside it. A window of 400 gives 360, one of 340 gives 320 instead of 306, and one of 300
  // gives 284.
  const { width } = useWindowDimensions();
  const { hearts, startedDays, recordHighCombo } = missionInfo;
  // A status of [true, true, false] counts as 2. The row of hearts is one accessible image, so
  // this number is what a screen reader tells instead of single pictures.
  const filled = hearts.status.filter(Boolean).length;
  return (
    <View style={[styles.panel, { width: Math.max(width * 0.9, Math.min(320, width - 16)) }]}>
      <View style={[styles.row, styles.top]}>
        <Figure label="開啟任務" count={startedDays} unit="日" />
        <View style={styles.line} />
        <Figure label="連擊歷史新高" count={recordHighCombo} unit="次" />
      </View>
      <View style={[styles.row, styles.bottom]}>
        <Text style={[styles.text, styles.caption]}>{hearts.caption}</Text>
        <View accessible role="img" accessibilityLabel={`剩餘 ${filled} 顆愛心`} style={styles.hearts}>
          {hearts.status.map((isFilled, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: hearts have nothing but their place
            <Image key={index} source={isFilled ? heart : emptyHeart} style={HEART} />
          ))}
        </View>
      </View>
    </View>
  );
}

/**
 * The dividing line needs alignSelf stretch, as the row centres its children and a view with only
 * a width would have no height. The caption may shrink, so a long one wraps instead of pushing the
 * hearts out.
 */
const styles = StyleSheet.create({
  panel: { borderWidth: 2, borderColor: Colors.PRIMARY_1_ENHANCED, borderRadius: 12, backgroundColor: Colors.WHITE },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 48 },
  top: { borderBottomWidth: 1, borderColor: Colors.PRIMARY_1_ENHANCED },
  half: { flex: 1, alignItems: 'center', paddingHorizontal: 4 },
  line: { width: 1, alignSelf: 'stretch', backgroundColor: Colors.PRIMARY_1_ENHANCED },
  text: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  count: { fontWeight: '700' },
  bottom: { justifyContent: 'space-between', paddingHorizontal: 14, gap: 12 },
  caption: { flexShrink: 1, fontWeight: '500' },
  hearts: { flexDirection: 'row', gap: 6 },
});
