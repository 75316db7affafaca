/*
 * Draws a row of days, each a footprint picture chosen by its foot type above the number of the
 * day, with today's label highlighted. Combos lays out the row and passes one icon width to each
 * Combo.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import green from '@/styles/images/Mission/foot.png';
import broken from '@/styles/images/Mission/foot_broken.png';
import frozen from '@/styles/images/Mission/foot_frozen.png';
import grey from '@/styles/images/Mission/foot_grey.png';
import { Typography } from '@/styles/typography';
import type { ComboDay, ComboFootType } from './comboStatus';

const FOOT_SIZE = { width: 68, height: 67 };
/**
 * The Record type demands a picture for each ComboFootType, so a type added without one fails to
 * compile.
 */
const FEET: Record<ComboFootType, ImageSourcePropType> = { GREEN: green, FROZEN: frozen, BROKEN: broken, GREY: grey };

/**
 * Gets a whole ComboDay spread into its props; the date is not used here, only as the key in the
 * list.
 */
function Combo({ day, foot, isToday, iconWidth }: ComboDay & { iconWidth: number }) {
  return (
    <View style={styles.day}>
      <Image source={FEET[foot]} style={computeImageScaleHeight(FOOT_SIZE, iconWidth)} />
      <View style={[styles.label, isToday && styles.today]}>
        <Text style={[styles.number, isToday && styles.todayNumber]}>{day}</Text>
      </View>
    </View>
  );
}

/** The days of a streak's cycle, each with its footprint. */
export function Combos({ combos = [], comboIconWidth = 36 }: { combos?: ComboDay[]; comboIconWidth?: number }) {
  // The date is the key, so no two entries of combos may share one. An empty or omitted list
  // leaves an empty row.
  return (
    <View style={styles.row}>
      {combos.map((combo) => (
        <Combo key={combo.date} {...combo} iconWidth={comboIconWidth} />
      ))}
    </View>
  );
}

/**
 * Spare width goes between the days: five icons of 36 take 180 and the rest is shared among four
 * gaps. The minimum label width of 28 keeps the highlight equally wide for numbers of one and two
 * digits.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  day: { alignItems: 'center', gap: 4 },
  label: { minWidth: 28, paddingHorizontal: 4, borderRadius: 8, alignItems: 'center' },
  today: { backgroundColor: Colors.PRIMARY_1_OPACITY20 },
  number: { ...Typography.caption1, color: Colors.LIGHT_GREY },
  todayNumber: { color: Colors.PRIMARY_1_ENHANCED, fontWeight: '700' },
});
