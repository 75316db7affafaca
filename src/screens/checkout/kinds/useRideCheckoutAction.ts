import { refusalCode } from '@/api/errorRecord';
import { readEntry, refetchEntries, writeEntry } from '@/api/queryClient';
import { useCheckout, useCheckoutByLinePay } from '@/hooks/mutations/machineContractMutationHooks';
import { useDeleteUserMetaByKey, useUpdateMissionProgress } from '@/hooks/mutations/mutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import { useUserProfile } from '@/hooks/queries/account';
import { ESTIMATES } from '@/hooks/queries/bills';
import { useBill } from '@/hooks/queries/queryHooks';
import { readUserCoupons, useUserCouponsOrNull } from '@/hooks/queries/rewards';
import { useRentalLogs, useUserMissionsMeta } from '@/hooks/queries/userQueryHooks';
import { isStillHeld } from '@/hooks/useCheckoutUserCoupon';
import { billBeforeCoupon, RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import { getPaymentInfo } from '@/models/checkout/paymentInfo';
import {
  findRide,
  isFreeReturn,
  isRidePaid,
  keyOfBill,
  type RideToPay,
  receiptOfLog,
} from '@/models/checkout/rideToPay';
import { subjectOf } from '@/models/checkout/subject';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import type { RideBill } from '@/models/records/rideBill';
import { RentalLogsFactory } from '@/models/rentalLog';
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
  /** What the page shows. */
  shown: Price;
};

type Price = {
  /** What the button says. */
  toPay: number;
  /** The coins that pay the rest. */
  coins: number;
};

/** What is taken for a bill, with the coins that the rider has now. */
export function priceOf(bill: RideBill): Price {
  const userRavoCoin = useUserStore.getState().user.points;
  const model = new RideCheckoutEstimateBill({ originalBill: bill, userRavoCoin });
  return { toPay: model.getEstimateBillCost(bill), coins: model.getUsedRavoCoinCost(bill) };
}

/** Coins are money too: they may hide that the ride costs more. */
const isDearer = (now: Price, shown: Price) =>
  now.toPay > shown.toPay || now.toPay + now.coins > shown.toPay + shown.coins;

/** Pays a ride, whatever kind of checkout shows it. */
export function useRideCheckoutAction({ ride, paidBy, uploadImageId, prime, userCouponId, shown }: Options) {
  const accountId = useUserStore(({ user }) => user.id) as number;
  const selectedCard = useUserStore(({ user }) => user.selectedCreditCardId);
  const { mutateAsync: payByCard } = useCheckout();
  const { mutateAsync: payByLinePay } = useCheckoutByLinePay();
  const { mutateAsync: deleteMeta } = useDeleteUserMetaByKey();
  const { mutateAsync: updateMissions } = useUpdateMissionProgress();
  const { data: missions } = useUserMissionsMeta(accountId);
  const subject = subjectOf.ride(ride);

  const readLog = async (rides: ReturnType<typeof useRentalLogs.fetch>) =>
    findRide(RentalLogsFactory.createRentalLogs(await rides), ride);

  /** The coupon may have been spent elsewhere. */
  const reloadCoupons = () => Promise.allSettled([useUserCouponsOrNull.fetchAfresh(), refetchEntries(ESTIMATES)]);

  /** The payment names no coupon: the service takes that of the last bill request. */
  const readBill = async () => {
    const { rentalEndedAt } = ride.bill;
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
  const billAgain = async () => {
    const { userCoupon: own, rentalCost } = ride.bill;
    if (paidBy === 'none') return undefined;
    if (!ride.isLatest)
      return own && !isStillHeld(own, await readUserCoupons()) ? billBeforeCoupon(ride.bill) : undefined;
    // A request without an answer may have billed it with a coupon that the rider has taken off since.
    const hasCoupons = readEntry(useUserCouponsOrNull.key())?.some((held) => new UserCoupon(held).isUsable);
    return userCouponId || own || (rentalCost && hasCoupons) ? readBill() : undefined;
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
      // Coins pay a part. A ride that is paid already can't be billed, and needs neither.
      const price = Promise.all([billAgain(), useUserProfile.fetchQuietly(accountId)]);
      price.catch(() => {});
      const log = await readLog(useRentalLogs.fetch(accountId));
      if (log && isRidePaid(log)) return receiptOfLog(log);
      const [bill = log?.billObject ?? ride.bill] = await price;
      if (paidBy === 'none' ? isFreeReturn(bill) : !isDearer(priceOf(bill), shown)) return undefined;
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
      const log = await readLog(useRentalLogs.fetchAfresh(accountId));
      return log && isRidePaid(log) ? { id: log.id, receipt: receiptOfLog(log) } : null;
    },

    afterwards: () =>
      Promise.allSettled([ride.isLatest && endReturn(accountId, deleteMeta), missions.length > 0 && updateMissions()]),
  });
}
