import { useDeleteUserCards, useUpdateUserProfile } from '@/hooks/mutations/mutationHooks';
import { useUserCreditCard } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';

const isBound = (cardId: number) => useUserStore.getState().user.userCards.some(({ id }) => id === cardId);

/** Deletes the card that is charged. `tell` gets the words for each step. */
export function useDeleteSelectedCard(tell: (text: string) => void) {
  const { mutateAsync: deleteCard, isLoading: isDeleting } = useDeleteUserCards();
  const { mutateAsync: saveProfile } = useUpdateUserProfile();

  const deleteSelectedCard = async (cardId: number) => {
    try {
      await deleteCard(cardId);
    } catch {
      // The answer may have been lost, or a later step have failed: the list tells whether the card is gone.
      await useUserCreditCard.fetchAfresh().catch(() => {});
      if (isBound(cardId)) {
        tell('刪除失敗');
        return;
      }
    }
    tell('刪除成功');
    if (useUserStore.getState().user.selectedCreditCard) return;
    await saveProfile({ selectedCreditCardId: null }).then(
      () => tell('更新成功'),
      () => tell('更新失敗'),
    );
  };
  return { deleteSelectedCard, isDeleting };
}
