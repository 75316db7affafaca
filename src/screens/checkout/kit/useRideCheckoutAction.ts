import { quietly } from '@/api/queryClient';
import { useCheckout, useCheckoutByLinePay } from '@/hooks/mutations/machineContractMutationHooks';
import { useDeleteUserMetaByKey, useUpdateMissionProgress } from '@/hooks/mutations/mutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import { useBill } from '@/hooks/queries/queryHooks';
import { useRentalLogs, useUserMissionsMeta, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import { getPaymentInfo } from '@/models/checkout/paymentInfo';
import { findRide, isRidePaid, keyOfBill, type RideToPay, receiptOfLog } from '@/models/checkout/rideToPay';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import type { RideBill } from '@/models/records/rideBill';
import { RentalLogsFactory } from '@/models/rentalLog';
import { UserCoupon } from '@/models/userCoupon';
import { useUserStore } from '@/stores/userStore';
import type { Purchase } from './checkout';
import { endReturn } from './returnedRide';
import { usePaymentRun } from './usePaymentRun';

type Options = {
  ride: RideToPay;
  paidBy: Purchase<CheckoutReply>['paidBy'];
  /** Of the return photo; under a plan it may be missing altogether. */
  uploadImageId?: number | string | null;
  prime?: string | null;
  /**
   * A coupon that the service has still to apply. It reaches the service with a bill request alone: the payment names
   * none.
   */
  coupon?: { userCouponId: number; rentalEndedAt?: string } | null;
  /** What the button says. */
  shownCost: number;
};

export const subjectOfRide = ({ type, id }: Pick<RideToPay, 'type' | 'id'>) => `ride/${type}/${id}`;

/** What is charged for a bill, with the coins that the rider has now. */
export const costOf = (bill: RideBill) => {
  const userCoupon = bill.userCoupon && new UserCoupon(bill.userCoupon);
  const userRavoCoin = useUserStore.getState().user.points;
  return new RideCheckoutEstimateBill({ originalBill: bill, userCoupon, userRavoCoin }).getEstimateBillCost(bill);
};

/** Pays a ride, whatever kind of checkout shows it. */
export function useRideCheckoutAction({ ride, paidBy, uploadImageId, prime, coupon, shownCost }: Options) {
  const accountId = useUserStore(({ user }) => user.id) as number;
  const { mutateAsync: payByCard } = useCheckout();
  const { mutateAsync: payByLinePay } = useCheckoutByLinePay();
  const { mutateAsync: deleteMeta } = useDeleteUserMetaByKey();
  const { mutateAsync: updateMissions } = useUpdateMissionProgress();
  const { data: missions } = useUserMissionsMeta(accountId);

  return usePaymentRun<CheckoutReply>({
    subject: subjectOfRide(ride),
    paidBy,

    prepare: async () => {
      const log = findRide(useUserStore.getState().user.rentalLogs, ride);
      if (log && isRidePaid(log)) return receiptOfLog(log);
      if (paidBy === 'none') return undefined;
      // Quietly: the failure page tells of a failure. The coins may have been spent since, also from another phone.
      await quietly(useUserProfile.key(), () => useUserProfile.fetchAfresh(accountId));
      if (!coupon) return costOf(ride.bill) > shownCost ? 'ask again' : undefined;
      const bill = await quietly(useBill.key(), () => useBill.fetchAfresh(ride.type, { ...coupon }));
      // The rider may be on another ride by now, from another phone.
      if (!bill || keyOfBill(bill)?.id !== ride.id) throw new Error('The bill is that of another ride.');
      return costOf(bill) > shownCost ? 'ask again' : undefined;
    },

    send: async (method): Promise<Payment<CheckoutReply>> => {
      const { selectedCreditCardId } = useUserStore.getState().user;
      const payload = getPaymentInfo(
        { uploadImageId, userSelectedCreditCardId: selectedCreditCardId, returnDevice: ride.machine, bill: ride.bill },
        // A free ride has no prime, and goes out in the form of a card payment.
        paidBy === 'none' ? {} : { userPaymentMethod: method, prime },
      ) as CheckoutRequest;
      if (!payload.rentalLogId) return { kind: 'refused', reason: undefined };
      const pay = method === 'linePay' ? payByLinePay : payByCard;
      return paymentOf(pay({ type: ride.type, payload }));
    },

    lastBooked: async () => {
      const log = findRide(RentalLogsFactory.createRentalLogs(await useRentalLogs.fetchAfresh(accountId)), ride);
      return log && isRidePaid(log) ? { id: log.id, receipt: receiptOfLog(log) } : null;
    },

    afterwards: () =>
      Promise.allSettled([ride.isLatest && endReturn(accountId, deleteMeta), missions.length > 0 && updateMissions()]),
  });
}
