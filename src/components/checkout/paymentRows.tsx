/*
 * Draws the ways to pay as rows of equal height: a bound card, LINE Pay, or a notice that no card
 * is bound yet. The first two put the method on the left and the caller's children on the right,
 * while the notice brings its own link. `CardNumber` and `ChangeTag` are exported as well, for
 * rows built elsewhere.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ScreenNames } from '@/constants/screenNames';
import { Colors } from '@/styles/colors';
import linePay from '@/styles/images/line_pay_icon.png';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from '../buttonId';
import { Text } from '../Text';
import { TrackedButton } from '../TrackedButton';

/**
 * The number is printed whole, not cut to four digits, so callers pass only the digits that should
 * be seen. Null leaves just the dots.
 */
type CardNumberProps = { userCardNumber?: string | null; color?: string };

/** The last four digits after four dots, as cards show them. */
export const CardNumber = ({ userCardNumber, color = Colors.PRIMARY_2 }: CardNumberProps) => (
  <View style={styles.number}>
    {[1, 2, 3, 4].map((dot) => (
      <View key={dot} style={[styles.dot, { backgroundColor: color }]} />
    ))}
    <Text style={[styles.digits, { color }]}>{userCardNumber ?? ''}</Text>
  </View>
);

/**
 * `customStyles` comes last in each row and so wins over the row's own styles.
 */
type RowProps = { customStyles?: StyleProp<ViewStyle> /** At the right end. */; children?: ReactNode };
type Card = { icon?: ImageSourcePropType; number?: string | null };

/**
 * Without a card the row still shows the dots, with no icon or digits.
 */
export const CreditCardRow = ({ creditCard = {}, customStyles, children }: RowProps & { creditCard?: Card }) => (
  <View style={[styles.row, customStyles]}>
    <View style={styles.method}>
      <Image source={creditCard.icon} style={styles.card} />
      <CardNumber userCardNumber={creditCard.number} />
    </View>
    {children}
  </View>
);

export const CheckoutLinePay = ({ customStyles, children }: RowProps) => (
  <View style={[styles.row, customStyles]}>
    <View style={styles.method}>
      <Image source={linePay} style={styles.linePay} />
      <Text style={styles.name}>使用 LINE Pay 付款</Text>
    </View>
    {children}
  </View>
);

/**
 * Takes no children, since the right end is already filled by the link.
 */
type UnboundProps = Pick<RowProps, 'customStyles'> & { onNavigationCreateCreditCard?: () => void };

/**
 * The id only names the screen that the press is about; going there is left to the callback, and
 * without one a press leads nowhere. The tint replaces the white of `row` because `unbound`
 * follows it in the list.
 */
export const UnboundCreditCardRow = ({ customStyles, onNavigationCreateCreditCard = () => {} }: UnboundProps) => (
  <View style={[styles.row, styles.unbound, customStyles]}>
    <Text style={styles.name}>你還尚未綁卡 請先完成綁卡動作</Text>
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN)}
      hitSlop={12}
      onPress={onNavigationCreateCreditCard}
    >
      <Text style={styles.link}>變更</Text>
    </TrackedButton>
  </View>
);

/** The small label at the end of a row that can be changed. */
export const ChangeTag = ({ text = '變更' }: { text?: string }) => <Text style={styles.tag}>{text}</Text>;

/**
 * `method` may shrink, so long text gives way to the children at the right end. `tag` needs
 * `overflow: 'hidden'` because on iOS a `Text` doesn't clip its background to rounded corners
 * otherwise.
 */
const styles = StyleSheet.create({
  row: {
    height: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 14,
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
  },
  unbound: { backgroundColor: Colors.PRIMARY_1_OPACITY20 },
  method: { flexDirection: 'row', alignItems: 'center', gap: 12, flexShrink: 1 },
  card: { width: 50, height: 50, resizeMode: 'contain' },
  linePay: { width: 58, height: 16 },
  name: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500', flexShrink: 1 },
  number: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  digits: { ...Typography.text, fontWeight: '500', marginLeft: 4 },
  link: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
  tag: {
    ...Typography.caption1,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: Colors.LIGHT_PRIMARY_2,
  },
});
