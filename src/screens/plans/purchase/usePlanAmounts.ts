import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import type { CheckoutEstimateBill } from '@/models/checkout/estimateBill';
import type { CouponBill } from '@/models/coupon';
import type { UserCoupon } from '@/models/userCoupon';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutEstimateBill } from '@/screens/checkout/kit/estimates';
import { getCouponCheckoutField, getCouponDiscountField } from '@/screens/checkout/kit/fieldRows';
import { type UserCouponInput, useCheckoutUserCoupon } from '@/screens/checkout/kit/useCheckoutUserCoupon';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';

type Options<Bill extends object, Estimate extends object, Model> = {
  /** The same object while nothing has changed. */
  bill: Bill;
  /** Of the route. */
  chosen: UserCouponInput;
  /** Where the coupon list comes back to. */
  route: CheckoutRoute;
  EstimateBill: new (options: {
    originalBill: Bill;
    userCoupon: UserCoupon | null;
  }) => Model & CheckoutEstimateBill<Bill, Estimate>;
  useProvider: (model: Model) => Estimate | null | undefined;
};

/** The coupon of a plan's checkout, and what is to pay with it. */
export function usePlanAmounts<Bill extends object, Estimate extends object, Model>({
  bill,
  chosen,
  route,
  EstimateBill,
  useProvider,
}: Options<Bill, Estimate, Model>) {
  const { navigate } = useAppNavigation();
  const choice = useCheckoutUserCoupon({ bill: bill as CouponBill, chosen });
  const { userCoupon, hasUserCouponCanUse, isLoading, onRetry } = choice;
  // Whoever pays before it is known would pay without it.
  useLoadingWhile(isLoading);
  const amounts = useCheckoutEstimateBill(new EstimateBill({ originalBill: bill, userCoupon }), useProvider);
  const couponDiscount = amounts.getCouponDiscount();

  return {
    userCoupon,
    /** For the button: whether it is known what is to pay. */
    isReady: !isLoading && !onRetry,
    billCost: amounts.getEstimatedBillCost(),
    currentBill: amounts.getCurrentBill(),
    /** Members of every field model. */
    coupons: {
      couponDiscount,
      couponCheckoutField: getCouponCheckoutField({
        userCoupon,
        originalBill: bill,
        checkoutScreenRoute: route,
        hasUserCouponCanUse,
        onNavigate: navigate,
        onRetry,
      }),
      couponDiscountField: getCouponDiscountField({ userCoupon, couponDiscount }),
    },
  };
}
