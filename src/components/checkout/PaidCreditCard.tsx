/*
 * Draws a full-width tinted row with a card's icon and number on the left and whatever the caller
 * adds on the right. The number is left to `CardNumber`, which adds the dots.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { CardNumber } from './paymentRows';

type Props = {
  /**
   * Without a card the row is still drawn, with dots but no digits.
   */
  creditCard?: { icon?: ImageSourcePropType; number?: string | null };
  customStyles?: StyleProp<ViewStyle>;
  /** At the right end. */
  children?: ReactNode;
};

/** The card that something was charged to. */
export const PaidCreditCard = ({ creditCard = {}, customStyles, children }: Props) => (
  <View style={[styles.row, customStyles]}>
    <View style={styles.card}>
      <Image source={creditCard.icon} style={styles.icon} />
      <CardNumber userCardNumber={creditCard.number} />
    </View>
    {children}
  </View>
);

/**
 * The card may shrink, so a wide child at the right end keeps its room. `customStyles` is applied
 * after `row` and can override it.
 */
const styles = StyleSheet.create({
  row: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 8,
    backgroundColor: Colors.PRIMARY_1_OPACITY20,
  },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, flexShrink: 1 },
  icon: { width: 50, height: 50, resizeMode: 'contain' },
});
