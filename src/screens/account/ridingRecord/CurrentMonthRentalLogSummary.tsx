/*
 * Draws a card with this month's date range, total minutes and number of rides. The hook loads the
 * records and hands over the months as [previous, current]; the card takes the second one and has
 * it condensed into three figures. It shows a retry box, a spinner or the figures, in that order
 * of precedence. Pressing it replaces the current screen instead of stacking another on top.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { getCurrentMonthRentalLogSummary } from './monthlyRides';
import { useLastTwoMonthsRentalLogsBarChartGenerator } from './useLastTwoMonthsRentalLogsBarChartGenerator';

/**
 * The text is held to one line and shrinks to fit, so a long range or a large number can't wrap
 * and make the card taller.
 */
function Figure({ label, value, isWide = false }: { label: string; value: string | number; isWide?: boolean }) {
  return (
    <View style={isWide ? styles.wideColumn : styles.column}>
      <Text style={styles.label}>{label}</Text>
      <Text numberOfLines={1} adjustsFontSizeToFit style={isWide ? styles.range : styles.number}>
        {value}
      </Text>
    </View>
  );
}

/** This month's scooter rides in figures. */
export function CurrentMonthRentalLogSummary() {
  const { replace } = useAppNavigation();
  const rides = useLastTwoMonthsRentalLogsBarChartGenerator();
  const { isLoading, hasFailed, reload, lastTwoMonthsRentalLogsBarChartGenerator: months } = rides;
  // While the months are still being worked out the array is empty, so months[1] is undefined and
  // the summary gives zeros and no range. The spinner hides these.
  const { count, ceilMin, duration } = getCurrentMonthRentalLogSummary(months[1]);

  // Tested before isLoading: when the records never arrive no months are computed, isLoading stays
  // true, and the spinner would turn for ever.
  if (hasFailed) return <LoadFailed fit="card" what="本月騎乘" onRetry={reload} />;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.RAVO_LIFE_CIRCLE_SCREEN)}
      style={styles.card}
      onPress={() => replace(ScreenNames.RAVO_LIFE_CIRCLE_SCREEN)}
    >
      {isLoading ? (
        <LoadingAnimation />
      ) : (
        <>
          <Figure isWide label="本月騎乘" value={duration} />
          <Figure label="總分鐘" value={ceilMin} />
          <Figure label="總次數" value={count} />
        </>
      )}
    </TrackedButton>
  );
}

/**
 * The columns share the width as 2.4 : 1 : 1, so the date range gets 2.4 / 4.4, about 55% of what
 * padding and gaps leave.
 */
const styles = StyleSheet.create({
  card: {
    ...cardFace,
    minHeight: 84,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 14,
  },
  column: { flex: 1, alignItems: 'center', gap: 4 },
  wideColumn: { flex: 2.4, gap: 4 },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  range: { ...Typography.caption1, lineHeight: 28, color: Colors.PRIMARY_2, fontWeight: '500' },
  number: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
});
