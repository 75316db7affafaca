/*
 * Lists the rows of a paid ride's bill and, below them, the card or LINE Pay that covered the
 * rest. A ride that has no bill or isn't paid renders nothing. The amounts come from an estimate
 * built anew from the bill with its own coupon and coins; fieldsOf gathers them, and
 * RentalLogFields makes the list of rows.
 */
import { StyleSheet, View } from 'react-native';
import { CheckoutDetailField } from '@/components/checkout/CheckoutDetailField';
import {
  getCouponCheckoutField,
  getCouponDiscountField,
  getInArrearsRavoCoinsField,
  getRavoCoinsCheckoutField,
  getRidePlanCheckoutField,
  getRidePlanRemainingMinutesField,
} from '@/components/checkout/fieldRows';
import { PaidCreditCard } from '@/components/checkout/PaidCreditCard';
import { CheckoutLinePay } from '@/components/checkout/paymentRows';
import { ScreenNames } from '@/constants/screenNames';
import { CreditCard } from '@/models/creditCard';
import type { RideBill } from '@/models/records/rideBill';
import type { RentalLog } from '@/models/rentalLog';
import { RentalLogFields } from '@/models/rentalLogFields';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { coinsOfRide, estimateOfRide } from './estimateOfRide';

function fieldsOf(bill: RideBill, billCost: number) {
  const estimate = estimateOfRide(bill);
  const { userCoupon } = estimate;
  const originalBill = estimate.getOriginalBillIfEstimated();
  // Coins may be negative, which means owed. They then raise the cost: 100 with -20 coins comes to
  // 120.
  const coins = coinsOfRide(bill);
  // A discount has a row of its own, a new rate hasn't: there the figures are those that were billed.
  const shownBill = userCoupon?.coupon.isDiscountTypeAboutRidePlan ? bill : originalBill;
  const couponDiscount = estimate.getCouponDiscount(bill);
  const usedRavoCost = estimate.getUsedRavoCoinCost(bill);
  // The caller hands in billCost, so the rows and the choice of a payment method below rest on the
  // same figure.
  return new RentalLogFields({
    bill: shownBill,
    billCost,
    userRavoCoin: coins,
    usedRavoCost,
    ridePlanInfoField: getRidePlanCheckoutField(bill),
    ridePlanRemainingMinutesField: getRidePlanRemainingMinutesField(bill),
    couponDiscount,
    couponDiscountField: getCouponDiscountField({ userCoupon, couponDiscount }),
    ravoCoinsCheckoutField: getRavoCoinsCheckoutField({ usedRavoCoinCost: usedRavoCost }),
    inArrearsRavoCoinsField: getInArrearsRavoCoinsField({ userPoints: coins }),
    couponCheckoutField: getCouponCheckoutField({
      userCoupon,
      originalBill,
      checkoutScreenRoute: { name: ScreenNames.RENTAL_LOG_DETAILS_SCREEN },
    }),
  });
}

type Props = { isPaid: boolean; rentalLog: RentalLog };

/** What a paid ride came to, and what paid for it. */
export function RentalLogDetailsFields({ isPaid, rentalLog }: Props) {
  const { billObject: bill, isCheckoutByLinePay } = rentalLog;
  if (!bill || !isPaid) return null;
  const billCost = estimateOfRide(bill).getEstimateBillCost(bill);
  // A card type or number that the bill lacks becomes null, not undefined.
  const { cardType = null, lastFour = null } = bill;
  // Titles serve as keys, so two rows of one bill must not share a title. When nothing was left to
  // pay, no payment method is shown: a bill of 100 with 150 coins uses 100 of them and comes to 0.
  return (
    <View style={styles.groups}>
      {fieldsOf(bill, billCost).value.map((field) => (
        <CheckoutDetailField key={field.title} field={field} />
      ))}
      {billCost !== 0 &&
        (isCheckoutByLinePay ? (
          <CheckoutLinePay customStyles={styles.linePay} />
        ) : (
          <PaidCreditCard creditCard={new CreditCard({ cardType, lastFour })} customStyles={styles.card} />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  groups: { gap: 10 },
  linePay: { borderRadius: 0, paddingHorizontal: SIDE_MARGIN },
  card: { backgroundColor: Colors.WHITE },
});
