import { useEstimateBill } from '@/hooks/queries/queryHooks';
import type { CheckoutEstimateBill, RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';

/** Asks the service what the bill comes to with the model's coupon; nothing while it doesn't know. */
type Provider<Model, Estimate> = (model: Model) => Estimate | null | undefined;

/** The amounts of a checkout, with the rider's coupon and coins. */
export function useCheckoutEstimateBill<Bill extends object, Estimate extends object, Model>(
  model: Model & CheckoutEstimateBill<Bill, Estimate>,
  useProvider: Provider<Model, Estimate>,
) {
  const estimateBill = useProvider(model);
  const before = model.getOriginalBillIfEstimated();
  // A bill that carries its coupon is what will be charged, whatever an estimate says.
  const current = model.getExistEstimatedBill(estimateBill) ?? before;
  const isNewRate = model.userCoupon?.coupon.isDiscountTypeAboutRidePlan;

  return {
    /** As it was before any coupon. */
    originalBill: before,
    /** The provider's own answer. */
    estimateBill,
    estimateCost: model.getCost(estimateBill),
    /** For the rows: discounts have rows of their own, a new rate hasn't. */
    getCurrentBill: (): Bill => (isNewRate ? (current as Bill) : before),
    getUsedRavoCoinCost: () => model.getUsedRavoCoinCost(current),
    getCouponDiscount: () => model.getCouponDiscount(estimateBill),
    getCouponDiscountCost: () => model.getCouponDiscountCost(estimateBill),
    /** What is to pay. */
    getEstimatedBillCost: () => model.getEstimateBillCost(current),
    getTotalDiscountCost: () => model.getUsedRavoCoinCost(current) + model.getCouponDiscountCost(estimateBill),
  };
}

/** An answer without a cost is none: it would pass for a free ride. */
export function useGetEstimateRideBill(model: RideCheckoutEstimateBill) {
  const { data: bill } = useEstimateBill(model.getEstimateBillParams());
  return bill?.rentalCost === undefined ? null : bill;
}
