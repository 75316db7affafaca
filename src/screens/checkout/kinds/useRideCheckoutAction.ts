import { refusalCode } from '@/api/errorRecord';
import { refetchEntries, writeEntry } from '@/api/queryClient';
import { useCheckout, useCheckoutByLinePay } from '@/hooks/mutations/machineContractMutationHooks';
import { useDeleteUserMetaByKey, useUpdateMissionProgress } from '@/hooks/mutations/mutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import { defineNotes } from '@/hooks/notes';
import { ESTIMATES } from '@/hooks/queries/bills';
import { useBill } from '@/hooks/queries/queryHooks';
import { readUserCoupons, useUserCouponsOrNull } from '@/hooks/queries/rewards';
import { useRentalLogs, useUserMissionsMeta } from '@/hooks/queries/userQueryHooks';
import { billBeforeCoupon, RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import { getPaymentInfo } from '@/models/checkout/paymentInfo';
import { findRide, isRidePaid, keyOfBill, type RideToPay, receiptOfLog } from '@/models/checkout/rideToPay';
import { subjectOf } from '@/models/checkout/subject';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import type { RideBill } from '@/models/records/rideBill';
import { type RentalLog, RentalLogsFactory } from '@/models/rentalLog';
import { UserCoupon } from '@/models/userCoupon';
import { useUserStore } from '@/stores/userStore';
import type { Purchase } from '../kit/checkout';
import { usePaymentRun } from '../kit/usePaymentRun';
import { endReturn } from './returnedRide';

type Options = {
  ride: RideToPay;
  paidBy: Purchase<CheckoutReply>['paidBy'];
  /** Of the return photo; under a plan it may be missing altogether. */
  uploadImageId?: number | string | null;
  prime?: string | null;
  /** The coupon that the page counts with. It reaches the service with a bill request alone: the payment names none. */
  userCouponId?: number | null;
  /** What the button says. */
  shownCost: number;
};

/** What is charged for a bill, with the coins that the rider has now. */
export const costOf = (bill: RideBill) => {
  const userCoupon = bill.userCoupon && new UserCoupon(bill.userCoupon);
  const userRavoCoin = useUserStore.getState().user.points;
  return new RideCheckoutEstimateBill({ originalBill: bill, userCoupon, userRavoCoin }).getEstimateBillCost(bill);
};

/** Rides whose bill was asked for with a coupon. The service may keep it, also where its answer never came. */
const couponRides = defineNotes<{ id: string }>('rideCoupon');

/** Pays a ride, whatever kind of checkout shows it. */
export function useRideCheckoutAction({ ride, paidBy, uploadImageId, prime, userCouponId, shownCost }: Options) {
  const accountId = useUserStore(({ user }) => user.id) as number;
  const selectedCard = useUserStore(({ user }) => user.selectedCreditCardId);
  const { mutateAsync: payByCard } = useCheckout();
  const { mutateAsync: payByLinePay } = useCheckoutByLinePay();
  const { mutateAsync: deleteMeta } = useDeleteUserMetaByKey();
  const { mutateAsync: updateMissions } = useUpdateMissionProgress();
  const { data: missions } = useUserMissionsMeta(accountId);
  const subject = subjectOf.ride(ride);

  const readLog = async () =>
    findRide(RentalLogsFactory.createRentalLogs(await useRentalLogs.fetchAfresh(accountId)), ride);

  /** The coupon may have been spent elsewhere. */
  const reloadCoupons = () => Promise.allSettled([useUserCouponsOrNull.fetchAfresh(), refetchEntries(ESTIMATES)]);

  /** The payment names no coupon: the service takes that of the last bill request. */
  const readBill = async () => {
    const { rentalEndedAt } = ride.bill;
    if (userCouponId) await couponRides.keep({ id: subject });
    // Quietly: the press tells of a failure.
    const query = { rentalEndedAt, userCouponId: userCouponId ?? undefined };
    const bill = await useBill.fetchAfreshQuietly(ride.type, query).catch(async (error) => {
      if (userCouponId && refusalCode(error) !== null) await reloadCoupons();
      throw error;
    });
    // The rider may be on another ride by now, from another phone.
    if (!bill || keyOfBill(bill)?.id !== ride.id) throw new Error('The bill is that of another ride.');
    return bill;
  };

  /** Only the latest ride can be billed again. An older one keeps its coupon, which may be spent by now. */
  const currentBill = async (log: RentalLog | undefined) => {
    const billed = log?.billObject ?? ride.bill;
    const own = billed.userCoupon;
    if (!ride.isLatest) {
      const isSpent =
        own && (await readUserCoupons()).some(({ id, ...held }) => id === own.id && !new UserCoupon(held).isUsable);
      return isSpent ? billBeforeCoupon(billed) : billed;
    }
    const mayHaveCoupon = userCouponId || own || (await couponRides.find()).some(({ id }) => id === subject);
    return mayHaveCoupon ? readBill() : billed;
  };

  /** The page shows from here on what the service says now. */
  const showAfresh = async (bill: RideBill) => {
    if (ride.isLatest) writeEntry(useBill.key(), { ...ride.bill, userCoupon: undefined, ...bill });
    await reloadCoupons();
  };

  return usePaymentRun<CheckoutReply>({
    subject,
    paidBy,
    namesCard: true,

    check: async () => {
      const log = await readLog();
      if (log && isRidePaid(log)) return receiptOfLog(log);
      if (paidBy === 'none') return undefined;
      const bill = await currentBill(log);
      if (costOf(bill) <= shownCost) return undefined;
      await showAfresh(bill);
      return 'ask again';
    },

    send: async (method): Promise<Payment<CheckoutReply>> => {
      const payload = getPaymentInfo(
        { uploadImageId, userSelectedCreditCardId: selectedCard, returnDevice: ride.machine, bill: ride.bill },
        // A free ride has no prime, and goes out in the form of a card payment.
        paidBy === 'none' ? {} : { userPaymentMethod: method, prime },
      ) as CheckoutRequest;
      if (!payload.rentalLogId) return { kind: 'refused', reason: undefined };
      const pay = method === 'linePay' ? payByLinePay : payByCard;
      return paymentOf(pay({ type: ride.type, payload }));
    },

    lastBooked: async () => {
      const log = await readLog();
      return log && isRidePaid(log) ? { id: log.id, receipt: receiptOfLog(log) } : null;
    },

    afterwards: () =>
      Promise.allSettled([
        ride.isLatest && endReturn(accountId, deleteMeta),
        missions.length > 0 && updateMissions(),
        couponRides.forget(subject),
      ]),
  });
}
