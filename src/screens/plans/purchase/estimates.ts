import { useEffect, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import {
  useEstimatePurchaseContract,
  useEstimatePurchaseContractTopUpMinutes,
} from '@/hooks/mutations/machineContractMutationHooks';
import type {
  CheckoutEstimateBill,
  PurchaseContractCheckoutEstimateBill,
  PurchaseContractTopUpMinutesCheckoutEstimateBill,
} from '@/models/checkout/estimateBill';
import { UserContract } from '@/models/userContract';

/** Asks the service what a bill comes to with its coupon. */
export type Estimator<Model, Estimate> = () => (model: Model) => Promise<Estimate>;

/** For a plan. */
export const useGetEstimatePurchaseContractBill: Estimator<
  PurchaseContractCheckoutEstimateBill,
  { amount?: number } | undefined
> = () => {
  const { mutateAsync: estimate } = useEstimatePurchaseContract();
  return async (model) => {
    const [firstPeriod] = new UserContract(await estimate(model.getEstimateBillParams())).activateDatas;
    return firstPeriod;
  };
};

/** For more minutes. */
export const useGetEstimatePurchaseContractTopUpMinutesBill: Estimator<
  PurchaseContractTopUpMinutesCheckoutEstimateBill,
  Awaited<ReturnType<ReturnType<typeof useEstimatePurchaseContractTopUpMinutes>['mutateAsync']>>
> = () => {
  const { mutateAsync: estimate } = useEstimatePurchaseContractTopUpMinutes();
  return (model) => estimate(model.getEstimateBillParams());
};

type Model<Bill extends object, Estimate extends object> = CheckoutEstimateBill<Bill, Estimate>;

/** Asks once for each coupon and bill. Without a coupon, or without an answer, the bill itself counts. */
export function useEstimateOfCoupon<Bill extends object, Estimate extends object>(
  { originalBill, userCoupon }: Model<Bill, Estimate>,
  ask: () => Promise<Estimate | undefined>,
) {
  const [answer, setAnswer] = useState<{ bill: Bill; couponId: number; estimate: Estimate | null } | null>(null);
  const couponId = userCoupon?.id;
  const isAnswered = answer?.couponId === couponId && answer?.bill === originalBill;
  // The rider would pay another amount than the one shown.
  useLoadingWhile(!!couponId && !isAnswered);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the coupon and the bill alone decide
  useEffect(() => {
    if (!couponId) return;
    let isAsked = true;
    const keep = (estimate: Estimate | null) => isAsked && setAnswer({ bill: originalBill, couponId, estimate });
    ask().then(
      (estimate) => keep(estimate ?? null),
      // The failure has passed the error chain.
      () => keep(null),
    );
    return () => {
      isAsked = false;
    };
  }, [couponId, originalBill]);
  return isAnswered ? answer?.estimate : null;
}
