/*
 * Draws a group of checkout rows: an optional heading, an optional head row and then the children,
 * each with a title on the left and its info on the right. Titles and infos may be plain values or
 * elements, and `Row` decides how to draw either. The look of a row picks a pair of text styles
 * from `LOOKS`.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { Text } from '../Text';

/**
 * Elements are drawn as they are. Strings, numbers and null go inside a `Text`, as React Native
 * accepts bare text nowhere else.
 */
const isDrawn = (field: ReactNode) => typeof field === 'object' && field !== null;

type RowProps = { title: ReactNode; info: ReactNode; look?: 'head' | 'row' | 'total' };

function Row({ title, info, look = 'row' }: RowProps) {
  // `LOOKS` is declared below, which works because it is read only while rendering, after the
  // module has loaded.
  const [label, value] = LOOKS[look];
  return (
    <View style={[styles.row, look === 'total' && styles.totalRow]}>
      {isDrawn(title) ? title : <Text style={[label, styles.left]}>{title}</Text>}
      {isDrawn(info) ? info : <Text style={[value, styles.right]}>{info}</Text>}
    </View>
  );
}

type Props = { field: CheckoutFieldGroup; containerStyles?: StyleProp<ViewStyle> };

/** One group of rows, as a white band from edge to edge. */
export function CheckoutDetailField({ field: { header, title, info, children }, containerStyles }: Props) {
  // The head row also shows for an info of 0, since only null and undefined count as missing. A
  // row without `isTotal` passes undefined as its look and so gets the default 'row'.
  return (
    <View style={[styles.band, containerStyles]}>
      {header && (
        <Text role="heading" style={styles.head}>
          {header}
        </Text>
      )}
      {(title || info != null) && <Row look="head" title={title} info={info} />}
      {children.map((row, index) => (
        // Rendered rows may share a title.
        <View key={isDrawn(row.info) || isDrawn(row.title) ? index : String(row.title)}>
          <Row look={row.isTotal && 'total'} title={row.title} info={row.info} />
          {row.small && <Text style={styles.small}>{row.small}</Text>}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    gap: 10,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 16,
    backgroundColor: Colors.WHITE,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
  },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  left: { flexShrink: 0, maxWidth: '60%' },
  right: { flex: 1, textAlign: 'right' },
  totalRow: { alignItems: 'center' },
  total: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700' },
  head: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  value: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  small: { ...Typography.caption2, color: Colors.TEXT_GRAY_1, marginTop: 4 },
});

/**
 * The title's style comes first, the info's second. A total keeps the title of a head row and
 * enlarges only the amount.
 */
const LOOKS = {
  head: [styles.head, styles.head],
  row: [styles.label, styles.value],
  total: [styles.head, styles.total],
};
