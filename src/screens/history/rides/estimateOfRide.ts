import { CHECKOUT_ESTIMATE_BILL_TYPE, getCheckoutEstimateBill } from '@/models/checkout/getCheckoutEstimateBill';
import type { RideBill } from '@/models/records/rideBill';
import { UserCoupon } from '@/models/userCoupon';

/** What a bill came to, with the coupon and the coins that it names itself. */
export const estimateOfRide = (bill: RideBill) =>
  getCheckoutEstimateBill(CHECKOUT_ESTIMATE_BILL_TYPE.RIDE, {
    originalBill: bill,
    userCoupon: new UserCoupon(bill.userCoupon),
    userRavoCoin: bill.points,
  });
