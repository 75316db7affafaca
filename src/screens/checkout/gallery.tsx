/*
 * Draws samples of checkout parts for the gallery: the payment rows in their variants, and the
 * page that asks the rider to look again. Both are built from fixed values, so they need neither
 * an account nor a payment.
 */
import { StyleSheet, View } from 'react-native';
import { ChangeTag, CheckoutLinePay, CreditCardRow, UnboundCreditCardRow } from '@/components/checkout/paymentRows';
import type { Sample } from '@/components/gallery/sample';
import { CreditCard } from '@/models/creditCard';
import { CheckoutPage, LOOK_AGAIN } from './kit/CheckoutPage';

const card = new CreditCard({ id: 1, cardType: 1, lastFour: '4242' });

/**
 * CreditCardRow appears with a card and without one, as both are states it has to draw.
 */
const Rows = () => (
  <View style={styles.rows}>
    <CreditCardRow creditCard={card}>
      <ChangeTag />
    </CreditCardRow>
    <CreditCardRow />
    <CheckoutLinePay>
      <ChangeTag />
    </CheckoutLinePay>
    <UnboundCreditCardRow />
  </View>
);

/**
 * Callout and button text come from LOOK_AGAIN, so the sample changes along with that constant.
 */
const PerhapsPaid = () => (
  <CheckoutPage
    callout={LOOK_AGAIN.callout}
    fields={[{ title: '費用', children: [{ title: '總價', info: '$ 45', isTotal: true }] }]}
    method={<CheckoutLinePay />}
    button={{ id: 'sample', text: LOOK_AGAIN.text, isDisabled: false, onPress: () => {} }}
  />
);

/** Parts of these screens in states that are hard to reach. */
export const checkoutSamples: Sample[] = [
  { name: 'payment-rows', group: 'checkout', render: Rows },
  { name: 'checkout-perhaps-paid', group: 'checkout', render: PerhapsPaid },
];

const styles = StyleSheet.create({ rows: { padding: 20, gap: 12 } });
