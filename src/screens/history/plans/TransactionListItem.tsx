/*
 * Draws one charge of a plan as a row that can be pressed: what it was for, its days and how it
 * was paid at the left, the amount at the right. The row only reports the press; where it leads is
 * up to onPress, although the button's id already names the minutes screen. TransactionPaymentInfo
 * is exported and asks for three fields alone, so it can be used without a whole transaction.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ListItem } from '@/components/listComponents';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { instantOf } from '@/models/period';
import { Colors } from '@/styles/colors';
import arrow from '@/styles/images/icon_arrow_right_black.png';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { useRowWidth } from '../records/RecordPage';
import type { ContractTransaction } from './contractTransactions';

/**
 * The label is nested in the value's text, so both wrap as one run and read as one string, such as
 * "扣款方式 信用卡 (末四碼 4242)".
 */
const Line = ({ label, value }: { label?: string; value: string }) => (
  <Text style={styles.value}>
    {label && <Text style={styles.label}>{`${label} `}</Text>}
    {value}
  </Text>
);

type Payment = Pick<ContractTransaction, 'paymentMethod' | 'lastFour' | 'amount'>;

/**
 * Checked in order: nothing known about the payment gives no line, a card gives its digits, and
 * the rest gives Line Pay or a line without text. An amount of 0 ends in the last case whatever
 * the method.
 */
export function TransactionPaymentInfo({ transaction }: { transaction: Payment }) {
  const { paymentMethod, lastFour, amount } = transaction;
  // Loose equality covers both null and undefined.
  if (paymentMethod == null && lastFour == null) return null;
  // Digits alone are enough to count as a card, since a charge may come without a payment method.
  if (amount && (paymentMethod === PAYMENT_METHODS.CREDIT_CARD || lastFour)) {
    return <Line label="扣款方式" value={`信用卡 (末四碼 ${lastFour})`} />;
  }
  return <Line value={amount && paymentMethod === PAYMENT_METHODS.LINE_PAY ? 'Line Pay 實付' : ''} />;
}

function TransactionInfo({ transaction }: { transaction: ContractTransaction }) {
  const { name, ridePlanDuration, isGift, date } = transaction;
  // A date that can't be read leaves the value blank instead of being formatted.
  const chargedAt = Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMDHms;
  return (
    <View style={styles.info}>
      <Text style={styles.name}>{name}</Text>
      <Line label="有效時間" value={ridePlanDuration.join(' - ')} />
      <Line label="扣款時間" value={isGift ? '贈送方案' : chargedAt} />
      <TransactionPaymentInfo transaction={transaction} />
    </View>
  );
}

const TransactionAmount = ({ amount }: Pick<ContractTransaction, 'amount'>) => (
  <View style={styles.right}>
    <Text style={styles.amount}>{`NT$ ${amount}`}</Text>
    <Image source={arrow} style={styles.arrow} />
  </View>
);

type Props = { transaction: ContractTransaction; onPress: () => void };

export function TransactionListItem({ transaction, onPress }: Props) {
  const width = useRowWidth();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN)}
      hitSlop={0}
      style={styles.band}
      onPress={onPress}
    >
      <ListItem
        width={width}
        left={<TransactionInfo transaction={transaction} />}
        right={<TransactionAmount amount={transaction.amount} />}
      />
    </TrackedButton>
  );
}

/**
 * `info` takes the width that the amount leaves over, so long names wrap rather than push the
 * amount out.
 */
const styles = StyleSheet.create({
  band: { backgroundColor: Colors.WHITE },
  info: { flex: 1, gap: 2 },
  name: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700', marginBottom: 2 },
  label: { color: Colors.TEXT_GRAY_1 },
  value: { ...Typography.caption2, color: Colors.TEXT_BLACK },
  right: { flexDirection: 'row', alignItems: 'center', gap: 2, paddingLeft: 4 },
  amount: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  arrow: { width: 16, height: 16 },
});
