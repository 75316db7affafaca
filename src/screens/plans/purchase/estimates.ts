import { useEffect, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import {
  useEstimatePurchaseContract,
  useEstimatePurchaseContractTopUpMinutes,
} from '@/hooks/mutations/machineContractMutationHooks';
import type {
  PurchaseContractCheckoutEstimateBill,
  PurchaseContractTopUpMinutesCheckoutEstimateBill,
} from '@/models/checkout/estimateBill';
import { UserContract } from '@/models/userContract';

/** Asks once for each coupon that is chosen. Without one, or without an answer, the bill itself counts. */
function useEstimateOfCoupon<Estimate>(couponId: number | null | undefined, ask: () => Promise<Estimate>) {
  const [answer, setAnswer] = useState<{ couponId: number; estimate: Estimate | null } | null>(null);
  // The rider would pay another amount than the one shown.
  useLoadingWhile(!!couponId && answer?.couponId !== couponId);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the coupon alone decides
  useEffect(() => {
    if (!couponId) return;
    let isAsked = true;
    ask().then(
      (estimate) => isAsked && setAnswer({ couponId, estimate }),
      // The failure has passed the error chain.
      () => isAsked && setAnswer({ couponId, estimate: null }),
    );
    return () => {
      isAsked = false;
    };
  }, [couponId]);
  return answer?.couponId === couponId ? answer?.estimate : null;
}

/** What a plan comes to with the chosen coupon. */
export function useGetEstimatePurchaseContractBill(model: PurchaseContractCheckoutEstimateBill) {
  const { mutateAsync: estimate } = useEstimatePurchaseContract();
  return useEstimateOfCoupon(model.userCoupon?.id, async () => {
    const [firstPeriod] = new UserContract(await estimate(model.getEstimateBillParams())).activateDatas;
    return firstPeriod;
  });
}

/** The same for more minutes. */
export function useGetEstimatePurchaseContractTopUpMinutesBill(
  model: PurchaseContractTopUpMinutesCheckoutEstimateBill,
) {
  const { mutateAsync: estimate } = useEstimatePurchaseContractTopUpMinutes();
  return useEstimateOfCoupon(model.userCoupon?.id, () => estimate(model.getEstimateBillParams()));
}
