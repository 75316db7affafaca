/*
 * Draws the rows of the payment settings: LINE Pay, the selected card or an invitation to add one,
 * and the invoice type. The rows hold no choice of their own; the parent passes the current method
 * in, and a press only reports back through `onPress` or `onDelete`. Buttons that lead to an
 * editing screen do the navigating themselves and replace the current screen. All rows share the
 * styles at the end, where the stacking of tip and cover matters.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CircleColoredCheckbox } from '@/components/CircleColoredCheckbox';
import { CardNumber, ChangeTag } from '@/components/checkout/paymentRows';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';
import { invoiceTypeNameMap } from '@/constants/invoice';
import type { CreditCard } from '@/models/creditCard';
import type { PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import add from '@/styles/images/Button/icon_add.png';
import card from '@/styles/images/Button/icon_credit_card.png';
import linePay from '@/styles/images/line_pay_icon.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

type LabelProps = { icon: ImageSourcePropType; iconWidth: number; name: string; caption: string };

/**
 * `iconWidth` comes from the caller because the icons share a height of 16 but differ in shape: 58
 * for LINE Pay, 24 for the card.
 */
const Label = ({ icon, iconWidth, name, caption }: LabelProps) => (
  <View style={styles.label}>
    <View style={styles.name}>
      <Image source={icon} style={[styles.icon, { width: iconWidth }]} />
      <Text style={styles.nameText}>{name}</Text>
    </View>
    <Text style={styles.caption}>{caption}</Text>
  </View>
);

type LinePayProps = { disabled?: boolean; currentPaymentMethod?: PaymentMethod | null; onPress?: () => void };

/**
 * Without `onPress` the row looks as usual but a press has no effect; the settings page uses this
 * while the plan is still loading. `disabled` is different: it also greys the row and says why.
 */
export function LinePayPaymentMethod({ disabled = false, currentPaymentMethod, onPress = () => {} }: LinePayProps) {
  // When disabled, three layers lie in the band: the row at the bottom, the half-transparent cover
  // over all of it, and the tip on top. The cover only greys the row; what stops the press is
  // `disabled` on the button.
  return (
    <View style={styles.band}>
      {disabled && <Text style={styles.tip}>提醒您，目前套用的方案無法使用 Line Pay 付款。</Text>}
      <TrackedButton
        id={BUTTON_ID.MAIN.SELECT(PAYMENT_METHODS.LINE_PAY)}
        accessibilityRole="radio"
        aria-checked={currentPaymentMethod === PAYMENT_METHODS.LINE_PAY}
        disabled={disabled}
        style={styles.row}
        onPress={onPress}
      >
        <CircleColoredCheckbox
          checked={currentPaymentMethod === PAYMENT_METHODS.LINE_PAY}
          question={
            <Label icon={linePay} iconWidth={58} name="LINE Pay" caption="請確認已啟用 LINE Pay 以保障騎乘權利" />
          }
        />
      </TrackedButton>
      {disabled && <View style={styles.cover} />}
    </View>
  );
}

/**
 * Stands where the selected card would be and is no radio button, as there is nothing to choose
 * yet. `replace` puts the card screen in this one's place, so the settings page doesn't remain
 * beneath it with an outdated state.
 */
export function CreditCardPaymentMethod({ redirectionScreen }: { redirectionScreen: PlainScreenName }) {
  const { replace } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(redirectionScreen)}
      style={styles.row}
      onPress={() => replace(redirectionScreen)}
    >
      <CircleColoredCheckbox
        customIcon={add}
        question={<Label icon={card} iconWidth={24} name="新增信用卡/金融卡" caption="您尚未設定信用卡" />}
      />
    </TrackedButton>
  );
}

type ChangeProps = { redirectionUpdateScreen: PlainScreenName };

/**
 * A button of its own beside the choice, not inside it, so pressing it doesn't also select the
 * card.
 */
function ChangeButton({ redirectionUpdateScreen }: ChangeProps) {
  const { replace } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(redirectionUpdateScreen)}
      style={styles.small}
      onPress={() => replace(redirectionUpdateScreen)}
    >
      <ChangeTag />
    </TrackedButton>
  );
}

type SelectedCardProps = ChangeProps & {
  /**
   * Just the two fields that are drawn, so a caller needn't have a whole card.
   */
  creditCard: Pick<CreditCard, 'icon' | 'number'>;
  currentPaymentMethod?: PaymentMethod | null;
  onPress?: () => void;
  /** Left out as long as nobody knows whether the card may go. */
  onDelete?: () => void;
};

export function SelectedCreditCard({
  creditCard: { icon, number },
  currentPaymentMethod,
  redirectionUpdateScreen,
  onPress = () => {},
  onDelete,
}: SelectedCardProps) {
  // The choice takes the width that is left (`flex: 1`), and the small buttons keep theirs at the
  // right, so the row still fills up when the delete button is missing. A card without a number is
  // read out as "信用卡" alone, thanks to the empty fallback, and not with the word "undefined".
  return (
    <View style={styles.withButtons}>
      <TrackedButton
        id={BUTTON_ID.MAIN.SELECT(PAYMENT_METHODS.CREDIT_CARD)}
        accessibilityRole="radio"
        aria-checked={currentPaymentMethod === PAYMENT_METHODS.CREDIT_CARD}
        accessibilityLabel={`信用卡 ${number ?? ''}`}
        style={[styles.row, styles.choice]}
        onPress={onPress}
      >
        <CircleColoredCheckbox
          checked={currentPaymentMethod === PAYMENT_METHODS.CREDIT_CARD}
          question={
            <View style={styles.name}>
              <Image source={icon} style={styles.card} />
              <CardNumber userCardNumber={number} color={Colors.BLACK} />
            </View>
          }
        />
      </TrackedButton>
      <ChangeButton redirectionUpdateScreen={redirectionUpdateScreen} />
      {onDelete && (
        <TrackedButton id={BUTTON_ID.MAIN.DELETE} style={styles.small} onPress={onDelete}>
          <ChangeTag text="刪除" />
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * The box is fixed as checked because the row shows the one type in force and offers no
 * alternative; changing it happens on the other screen. A type without a name in the map gives an
 * empty text.
 */
export const SelectedInvoiceInfo = ({
  currentInvoiceType,
  redirectionUpdateScreen,
}: ChangeProps & { currentInvoiceType: string }) => (
  <View style={styles.withButtons}>
    <View style={[styles.row, styles.choice]}>
      <CircleColoredCheckbox checked question={invoiceTypeNameMap[currentInvoiceType] ?? ''} />
    </View>
    <ChangeButton redirectionUpdateScreen={redirectionUpdateScreen} />
  </View>
);

/**
 * `cover` fills its nearest positioned parent, the band, and therefore needs to be drawn inside
 * it. `small` has a minimum height of 44 to keep the short texts easy to hit.
 */
const styles = StyleSheet.create({
  band: { backgroundColor: Colors.WHITE },
  row: { paddingVertical: 16, paddingHorizontal: SIDE_MARGIN, backgroundColor: Colors.WHITE },
  withButtons: { flexDirection: 'row', alignItems: 'center', paddingRight: 12, backgroundColor: Colors.WHITE },
  choice: { flex: 1, paddingRight: 8 },
  small: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 4 },
  card: { width: 40, height: 20, resizeMode: 'contain' },
  label: { flexShrink: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { height: 16, resizeMode: 'contain' },
  nameText: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '500' },
  caption: { ...Typography.caption2, color: Colors.TEXT_GRAY_1, marginTop: 4 },
  // Above the cover: the reason must stay readable.
  tip: { ...Typography.caption1, color: Colors.ORANGE, paddingHorizontal: SIDE_MARGIN, paddingTop: 12, zIndex: 2 },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: Colors.LIGHT_GRAY, opacity: 0.5, zIndex: 1 },
});
