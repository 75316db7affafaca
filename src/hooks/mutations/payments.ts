/*
 * Removes a saved card and pays a fine, as two separate mutations. The removal goes in steps: the
 * service deletes the card, the cached list drops it, and the saved payment method is cleared if
 * it was the credit card. Its result holds the cards that remain in the user store, which is read
 * but not written here.
 */
import { accountApi } from '@/api/accountApi';
import { PAYMENT_METHODS, USER_META_KEYS } from '@/constants/app';
import { useUserCreditCard } from '@/hooks/queries/account';
import { USER_META } from '@/hooks/queries/userMeta';
import { useUserStore } from '@/stores/userStore';
import { defineMutation, reload } from './defineMutation';
import { orCodeError, orJsonError, replyOf } from './replies';

export const useDeleteUserCards = defineMutation({
  call: async (cardId: number, assertSameRider) => {
    await replyOf(accountApi.deleteUserCards(cardId), orCodeError);
    // Checked again after the later read as well: the rider may have changed during a request.
    assertSameRider();
    // The card is gone now, whatever becomes of the steps below: nobody may pay with it any more.
    useUserCreditCard.change((cards) => cards.filter(({ id }) => id !== cardId));
    const userCards = useUserStore.getState().user.userCards.filter(({ id }) => id !== cardId);

    const rows = await replyOf(accountApi.getUserMeta());
    const method = rows?.find(({ metaKey }) => metaKey === USER_META_KEYS.PAYMENT_METHOD)?.metaValue;
    assertSameRider();
    // Any other method, or none saved, stays untouched.
    if (method === PAYMENT_METHODS.CREDIT_CARD) {
      await replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.PAYMENT_METHOD, metaValue: null }));
    }
    return { userCards };
  },
  onSuccess: () => reload(USER_META),
});

export const useSuspendedImposeFineCheckout = defineMutation({
  call: (penaltyId: number) => replyOf(accountApi.suspendedImposeFineCheckout(penaltyId), orJsonError),
});
