import { CHECKOUT_ESTIMATE_BILL_TYPE, getCheckoutEstimateBill } from '@/models/checkout/getCheckoutEstimateBill';
import type { RideBill } from '@/models/records/rideBill';
import { UserCoupon } from '@/models/userCoupon';

/** The coins that were there for a ride, or owed. Nothing is paid for one that was returned at once, no coins either. */
export const coinsOfRide = ({ isSpecialReturnWithoutAnyPayment, points = 0 }: RideBill) =>
  isSpecialReturnWithoutAnyPayment ? 0 : points;

/** What a bill came to, with the coupon and the coins that it names itself. */
export const estimateOfRide = (bill: RideBill) =>
  getCheckoutEstimateBill(CHECKOUT_ESTIMATE_BILL_TYPE.RIDE, {
    originalBill: bill,
    userCoupon: new UserCoupon(bill.userCoupon),
    userRavoCoin: coinsOfRide(bill),
  });
