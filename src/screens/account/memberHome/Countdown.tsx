/*
 * Shows how many hours and minutes remain until an end time, and counts down while it is mounted.
 * The ticking clock is the component's state, while timeLeft is a pure function of the end and the
 * current time, so it can be tested with a fixed clock.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { instantOf } from '@/models/period';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { convertMillisecondsToTimeUnit } from '@/utils/timeUnits';

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Hours are not cut off at a day: a pass of 100 hours starts with 100. */
export function timeLeft(endsAt: string | null, now: number) {
  // The subtraction comes before ||, so a NaN difference turns into 0.
  const { hours, minutes } = convertMillisecondsToTimeUnit(instantOf(endsAt) - now || 0);
  // Whole hours are shown apart, so minutes wrap at 60: 125 minutes leave 05 beside the hours.
  return { hours: twoDigits(hours), minutes: twoDigits(minutes % 60) };
}

/** What is left of an hourly pass. It keeps the clock, so that nothing around it is rendered every second. */
export function Countdown({ endsAt }: { endsAt: string | null }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    // Reads the clock anew on each tick instead of adding a second, so late ticks don't add up to
    // an error.
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);

  const { hours, minutes } = timeLeft(endsAt, now);
  return (
    <View style={styles.row}>
      <Text style={styles.text}>剩餘時間</Text>
      <Text style={styles.box}>{hours}</Text>
      <Text style={styles.text}>時</Text>
      <Text style={styles.box}>{minutes}</Text>
      <Text style={styles.text}>分</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 6 },
  text: { ...Typography.caption1, flexShrink: 0, color: Colors.WHITE },
  box: {
    ...Typography.text,
    minWidth: 32,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: Colors.WHITE,
    color: Colors.PRIMARY_2,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
  },
});
