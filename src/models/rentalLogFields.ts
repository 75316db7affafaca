/*
 * Builds the groups of rows that tell a rider about a paid ride: first the coupon, if the bill has
 * one, then the time, then the cost. The constructor demands a bill, and the getters work out
 * their groups from the same options at each read, with `value` joining them in display order.
 */
import type { CheckoutFieldGroup, CheckoutFieldRow } from './checkout/fieldGroup';
import { assertGiven, costGroup, discountGroup, timeGroup } from './checkout/rideFields';
import type { DiscountInfo } from './coupon';
import type { RideBill } from './records/rideBill';

type Options = {
  /** As it was before its coupon. */
  bill: RideBill | null | undefined;
  /** What was to pay. */
  billCost: number;
  /** Below 0 they were owed, and paid along with the ride. */
  userRavoCoin?: number;
  usedRavoCost?: number;
  ridePlanInfoField: CheckoutFieldRow;
  ridePlanRemainingMinutesField: CheckoutFieldRow;
  couponDiscount: DiscountInfo | null;
  couponDiscountField: CheckoutFieldRow;
  ravoCoinsCheckoutField: CheckoutFieldRow;
  inArrearsRavoCoinsField: CheckoutFieldRow;
  couponCheckoutField: CheckoutFieldRow;
};

/** What the rider reads of a ride that was paid. */
export class RentalLogFields {
  constructor(private readonly options: Options) {
    assertGiven('RentalLogFields', { bill: options.bill });
  }

  get discountFields(): CheckoutFieldGroup[] {
    const { bill, couponCheckoutField } = this.options;
    // An array rather than a group or null, so that spreading it in `value` adds nothing when no
    // coupon was used.
    return bill?.userCoupon?.id ? [discountGroup(couponCheckoutField)] : [];
  }

  get rentalTimeField() {
    const { bill, ridePlanRemainingMinutesField } = this.options;
    const planRows = bill?.userRidePlanId ? [ridePlanRemainingMinutesField] : [];
    return timeGroup(bill?.rentalDurationCeilMin, this.options, planRows);
  }

  get billInfoField() {
    const { userRavoCoin = 0, inArrearsRavoCoinsField } = this.options;
    // A balance of -20 adds the row for owed coins; 0 or a missing balance adds none.
    return costGroup('騎乘費用', this.options, userRavoCoin < 0 ? [inArrearsRavoCoinsField] : []);
  }

  get value(): CheckoutFieldGroup[] {
    return [...this.discountFields, this.rentalTimeField, this.billInfoField];
  }
}
