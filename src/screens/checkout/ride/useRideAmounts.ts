import { useMemo, useState } from 'react';
import { useEstimateBill } from '@/hooks/queries/queryHooks';
import { type UserCouponInput, useCheckoutUserCoupon } from '@/hooks/useCheckoutUserCoupon';
import { billBeforeCoupon, RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import { isRidePaid, type RideToPay } from '@/models/checkout/rideToPay';
import { UserCoupon } from '@/models/userCoupon';
import { useUserStore } from '@/stores/userStore';
import { useCheckoutEstimateBill, useGetEstimateRideBill } from '../kinds/useCheckoutEstimateBill';

const useNoEstimate = () => useEstimateBill().data;

type Options = {
  /** Nothing is charged, no coupon counts. */
  isFree?: boolean;
  /** Of the route: what the coupon list has brought back. */
  chosen: UserCouponInput;
};

/** The coupon of a ride, and what is to pay with it. */
export function useRideAmounts(known: RideToPay, { isFree = false, chosen }: Options) {
  const points = useUserStore(({ user }) => user.points);
  // A ride whose payment got no answer may come here once more: it cost what it cost, whatever the rider holds today.
  const [wasPaid] = useState(!!known.log && isRidePaid(known.log));
  const userRavoCoin = wasPaid ? known.bill.points : points;

  const mayChoose = !wasPaid && known.isLatest && known.type === 'SCOOTER' && !isFree;
  const choice = useCheckoutUserCoupon({ bill: known.bill, chosen, isFixed: !mayChoose });
  const ownCoupon = known.bill.userCoupon ? new UserCoupon(known.bill.userCoupon) : null;
  const offered = wasPaid ? ownCoupon : choice.userCoupon;
  // What the service has worked out with another coupon than the rider's is not what is to pay.
  const isAsBilled = offered?.id === ownCoupon?.id;
  const ride = useMemo(
    () => (isAsBilled ? known : { ...known, bill: { ...billBeforeCoupon(known.bill), userCoupon: null } }),
    [known, isAsBilled],
  );

  // Estimates are always of the latest ride, and a bill that carries its coupon needs none.
  const isEstimated = mayChoose && !ride.bill.userCoupon;
  const modelWith = (userCoupon: UserCoupon | null) =>
    new RideCheckoutEstimateBill({ originalBill: ride.bill, userCoupon, userRavoCoin });
  // The amount without the coupon that the page names is not what the rider agrees to.
  const { data: withOffered, isLoading: isEstimateAwaited } = useEstimateBill(
    isEstimated && offered ? modelWith(offered).getEstimateBillParams() : undefined,
  );
  // A new rate can cost more than the plan's minutes. Only the rider himself would take such a coupon.
  const isLoss = !chosen && (withOffered?.rentalCost ?? 0) > (ride.bill.rentalCost ?? 0);
  const userCoupon = isLoss ? null : offered;
  const model = modelWith(userCoupon);
  const amounts = useCheckoutEstimateBill(model, isEstimated ? useGetEstimateRideBill : useNoEstimate);
  // Without a coupon the bill itself is charged, whatever an estimate says.
  const paidCost = userCoupon ? amounts.getEstimatedBillCost() : model.getEstimateBillCost(ride.bill);
  // On a free ride a coupon would be spent for nothing.
  const isCouponOpen = !!amounts.originalBill.rentalCost;

  return {
    /** Its bill carries no other coupon than the one that counts. */
    ride,
    amounts,
    /** For the rows. Without its coupon a bill still names the rate of that. */
    bill: (!isAsBilled && !userCoupon && amounts.estimateBill) || amounts.getCurrentBill(),
    billCost: isFree ? 0 : paidCost,
    usedRavoCost: userCoupon ? amounts.getUsedRavoCoinCost() : model.getUsedRavoCoinCost(ride.bill),
    userCoupon,
    isCouponOpen,
    /** It is known what is to pay. */
    isReady: !isEstimateAwaited && !(mayChoose && isCouponOpen && (choice.isLoading || choice.onRetry)),
    coupons: {
      mayChoose,
      hasUserCouponCanUse: choice.hasUserCouponCanUse,
      isLoading: mayChoose && choice.isLoading,
      onRetry: mayChoose ? choice.onRetry : undefined,
    },
  };
}
