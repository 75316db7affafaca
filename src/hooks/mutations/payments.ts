import { accountApi } from '@/api/accountApi';
import { PAYMENT_METHODS, USER_META_KEYS } from '@/constants/app';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/account';
import { USER_CONTRACTS } from '@/hooks/queries/plans';
import { changeRides } from '@/hooks/queries/rentalLogs';
import { USER_META } from '@/hooks/queries/userMeta';
import type { PayUnpaidContractReply } from '@/models/records/contract';
import { RentalLog } from '@/models/rentalLog';
import { useUserStore } from '@/stores/userStore';
import { defineMutation, reload } from './defineMutation';
import { orCodeError, orJsonError, replyOf, responseOf } from './replies';

export const useDeleteUserCards = defineMutation({
  call: async (cardId: number, assertSameRider) => {
    await replyOf(accountApi.deleteUserCards(cardId), orCodeError);
    assertSameRider();
    // The card is gone now, whatever becomes of the steps below: nobody may pay with it any more.
    useUserCreditCard.change((cards) => cards.filter(({ id }) => id !== cardId));
    const userCards = useUserStore.getState().user.userCards.filter(({ id }) => id !== cardId);

    const rows = await replyOf(accountApi.getUserMeta());
    const method = rows?.find(({ metaKey }) => metaKey === USER_META_KEYS.PAYMENT_METHOD)?.metaValue;
    assertSameRider();
    if (method === PAYMENT_METHODS.CREDIT_CARD) {
      await replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.PAYMENT_METHOD, metaValue: null }));
    }
    return { userCards };
  },
  onSuccess: () => reload(USER_META),
});

type UnpaidBillsPayment = ReturnType<typeof sendUnpaidBillsPayment>;
let unpaidBillsPayment: { accountId: number; response: UnpaidBillsPayment } | null = null;

const sendUnpaidBillsPayment = (accountId: number) =>
  responseOf(accountApi.payUnpaidUserContractByUserId(accountId), orCodeError);

/** Several screens pay as they open. A second call while one is under way joins it, or the rider would pay twice. */
export function payUnpaidBillsOnce(): UnpaidBillsPayment {
  const { id, auth } = useUserStore.getState().user;
  const accountId = id ?? auth.accountId;
  if (!accountId) return Promise.reject(new Error('Nobody is signed in.'));
  if (unpaidBillsPayment?.accountId === accountId) return unpaidBillsPayment.response;
  const response = sendUnpaidBillsPayment(accountId).finally(() => {
    if (unpaidBillsPayment?.response === response) unpaidBillsPayment = null;
  });
  unpaidBillsPayment = { accountId, response };
  return response;
}

/** The rides that were charged. */
export const paidRideIds = (reply: PayUnpaidContractReply | null | undefined) =>
  new Set(
    (reply?.payUnpaidRentalLogResult ?? []).flatMap(
      (result) => result?.payUnpaidContractRentalBill?.rentalLogCheckoutSuccess ?? [],
    ),
  );

export const usePayUnpaidUserContract = defineMutation({
  key: ['payUnpaidUserContract', 'userId'],
  call: () => payUnpaidBillsOnce(),
  onSuccess: ({ data }) => {
    const paidIds = paidRideIds(data);
    changeRides((rides) =>
      rides.map((ride) => {
        const { id, hasCost, isBetweenContract } = new RentalLog(ride);
        return paidIds.has(id) || (!hasCost && isBetweenContract) ? { ...ride, isPaid: true } : ride;
      }),
    );
    // Coins may have been spent.
    reload(USER_CONTRACTS, useUserProfile.key());
  },
});

export const useSuspendedImposeFineCheckout = defineMutation({
  call: (penaltyId: number) => replyOf(accountApi.suspendedImposeFineCheckout(penaltyId), orJsonError),
});
