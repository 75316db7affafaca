import { useDeleteUserCards, useUpdateProfile } from '@/hooks/mutations/mutationHooks';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';

let underWay: Promise<unknown> | null = null;

/**
 * The rider's new card takes the place of the old one. The link back from the bank opens the page anew while the page
 * before may still be at it: whoever comes second waits for the first, and finds the card selected.
 */
export function useNewCard() {
  const { mutateAsync: saveProfile } = useUpdateProfile();
  const { mutate: deleteCard } = useDeleteUserCards();

  const select = async () => {
    const { id: accountId } = useUserStore.getState().user;
    await Promise.all([useUserCreditCard.fetchAfresh(), useUserProfile.fetchAfresh(accountId)]);
    const { latestValidCreditCard: card, selectedCreditCardId: oldId, userCards } = useUserStore.getState().user;
    if (!card?.id) return false;
    if (card.id === oldId) return true;
    await saveProfile({ selectedCreditCardId: card.id });
    // Only now: a rider must not be left without any card. Should it fail, the old one stays bound and is never charged.
    if (oldId && userCards.some(({ id }) => id === oldId)) deleteCard(oldId);
    return true;
  };

  /** Answers whether the rider's newest card is the one that is charged now. */
  const selectNewCard = async () => {
    while (underWay) await underWay;
    const run = select();
    const ended = run.then(
      () => {},
      () => {},
    );
    underWay = ended;
    try {
      return await run;
    } finally {
      if (underWay === ended) underWay = null;
    }
  };
  return { selectNewCard };
}
