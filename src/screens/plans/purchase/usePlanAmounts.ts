import { refusalCode } from '@/api/errorRecord';
import { getCouponCheckoutField, getCouponDiscountField } from '@/components/checkout/fieldRows';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useUserCouponsOrNull } from '@/hooks/queries/rewards';
import { type UserCouponInput, useCheckoutUserCoupon } from '@/hooks/useCheckoutUserCoupon';
import { type CheckoutEstimateBill, PurchaseContractCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import type { CouponBill } from '@/models/coupon';
import type { UserCoupon } from '@/models/userCoupon';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutEstimateBill } from '@/screens/checkout/kinds/useCheckoutEstimateBill';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { type Estimator, useEstimateOfCoupon, useGetEstimatePurchaseContractBill } from './estimates';
import { type CataloguePlan, readPlanBill } from './useCataloguePlan';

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
  useEstimator: Estimator<Model, Estimate | undefined>;
  /** The bill as the service has it now; the page draws it from then on. Null: it is not sold any more. */
  readBill: () => Promise<Bill | null>;
};

/** The coupon of a plan's checkout, and what is to pay with it. */
export function usePlanAmounts<Bill extends object, Estimate extends object, Model>({
  bill,
  chosen,
  route,
  EstimateBill,
  useEstimator,
  readBill,
}: Options<Bill, Estimate, Model>) {
  const { navigate } = useAppNavigation();
  const choice = useCheckoutUserCoupon({ bill: bill as CouponBill, chosen });
  const { userCoupon, hasUserCouponCanUse, isLoading, onRetry } = choice;
  // Whoever pays before it is known would pay without it.
  useLoadingWhile(isLoading);
  const estimate = useEstimator();
  const shown = new EstimateBill({ originalBill: bill, userCoupon });
  const answer = useEstimateOfCoupon<Bill, Estimate>(shown, () => estimate(shown));
  const amounts = useCheckoutEstimateBill(shown, () => answer);
  const couponDiscount = amounts.getCouponDiscount();
  const billCost = amounts.getEstimatedBillCost();

  /** What is to pay by now; null where the coupon or the plan is gone. */
  const readCost = async () => {
    const refused = (error: unknown) => {
      if (refusalCode(error) === null) throw error;
      return null;
    };
    const estimated = userCoupon?.id ? await estimate(shown).catch(refused) : undefined;
    const now = estimated === undefined ? await readBill() : estimated;
    return now && shown.getEstimateBillCost(now);
  };
  const checkPrice = async () => {
    const cost = await readCost();
    if (cost !== null && cost <= billCost) return undefined;
    // The page shows both from here on: another phone may have spent the coupon.
    await Promise.all([useUserCouponsOrNull.fetchAfresh(), readBill()]);
    return 'ask again' as const;
  };

  return {
    userCoupon,
    /** For the button: whether it is known what is to pay. */
    isReady: !isLoading && !onRetry,
    billCost,
    /** For the press: a price that has risen shows, and waits for another one. */
    checkPrice,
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

/** The amounts of what is sold from the catalogue. */
export const useCatalogueAmounts = (
  { ridePlan, contract, bill }: CataloguePlan,
  { chosen, route }: { chosen: UserCouponInput; route: CheckoutRoute },
) =>
  usePlanAmounts({
    bill,
    chosen,
    route,
    EstimateBill: PurchaseContractCheckoutEstimateBill,
    useEstimator: useGetEstimatePurchaseContractBill,
    readBill: () => readPlanBill({ ridePlanId: ridePlan.id, contractId: contract.id }),
  });
