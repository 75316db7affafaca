/*
 * Draws a ride as two stops, one above the other and joined by a line, each with its label, time
 * and station. The upper one is the start, the lower one the return.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { instantOf } from '@/models/period';
import type { RentalLog } from '@/models/rentalLog';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { DateClass, type DateInput } from '@/utils/date';

/** Empty for a ride that still runs. */
const timeOf = (date: DateInput) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).Hm);

type StopProps = { label: string; time: string; station: string; isLast?: boolean };

/**
 * The line fills the left column below the dot, so it grows with the texts beside it. The padding
 * under those texts keeps the stops apart, and the last stop has neither line nor padding.
 */
const Stop = ({ label, time, station, isLast = false }: StopProps) => (
  <View style={styles.stop}>
    <View style={styles.way}>
      <View style={styles.dot} />
      {!isLast && <View style={styles.line} />}
    </View>
    <View style={[styles.texts, !isLast && styles.joined]}>
      <View style={styles.row}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.label}>{time}</Text>
      </View>
      <Text style={styles.station}>{station}</Text>
    </View>
  </View>
);

/** Where and when the ride began and ended. */
export function StationInfo({ rentalLog }: { rentalLog: RentalLog }) {
  const { startStationName, endStationName, lastRentalStartedAt, lastRentalEndedAt } = rentalLog;
  return (
    <View>
      <Text role="heading" style={styles.heading}>
        站點資訊
      </Text>
      <Stop label="起租站" time={timeOf(lastRentalStartedAt)} station={startStationName} />
      <Stop label="歸還站" time={timeOf(lastRentalEndedAt)} station={endStationName} isLast />
    </View>
  );
}

/**
 * The margins of dot and line belong together: each dot starts 5 below the top of its stop, so the
 * line runs 5 past the bottom of its own stop to meet the next dot. Whoever changes one has to
 * change the other.
 */
const styles = StyleSheet.create({
  heading: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700', marginBottom: 10 },
  stop: { flexDirection: 'row', gap: 12 },
  way: { width: 10, alignItems: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5, marginTop: 5, backgroundColor: Colors.PRIMARY_1 },
  line: { flex: 1, width: 1, marginBottom: -5, backgroundColor: Colors.PRIMARY_1 },
  texts: { flex: 1 },
  joined: { paddingBottom: 14 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  station: { ...Typography.text, color: Colors.TEXT_BLACK },
});
