import { useDeleteUserCards, useUpdateProfile } from '@/hooks/mutations/mutationHooks';
import { defineNotes } from '@/hooks/notes';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';
import { inTurn } from '@/utils/inTurn';

/** Which cards there were when the rider opened the binding page on this phone, and which one was charged. */
type Binding = { id: string; openedAt: number; cardIds: (number | null)[]; chargedId: number | null };

const ID = 'card';
const DAY_MS = 86_400_000;
/** On the device, since the system may end the app while the rider is at the bank. */
const bindings = defineNotes<Binding>('cardBinding', ({ openedAt }) => Date.now() - openedAt > DAY_MS);

export const isBinding = async () => (await bindings.find()).length > 0;

/** As the binding page opens. Back from the bank it may open anew: what was noted before stays. */
export async function noteBinding() {
  const cards = await useUserCreditCard.fetchAfresh();
  if (await isBinding()) return;
  const { selectedCreditCardId: chargedId } = useUserStore.getState().user;
  await bindings.keep({ id: ID, openedAt: Date.now(), cardIds: cards.map(({ id }) => id), chargedId });
}

/** The link back from the bank opens the page anew while the page before may still be at it. */
const takeTurn = inTurn();

type Options = {
  /** The rider comes back to the binding page: who has no card selected then gets the newest, whenever it was bound. */
  isBack?: boolean;
  /** It is being selected. */
  onFound?: () => void;
};

/** The rider's new card takes the place of the old one. */
export function useNewCard() {
  const { mutateAsync: saveProfile } = useUpdateProfile();
  const { mutate: deleteCard } = useDeleteUserCards();

  const select = async ({ isBack = false, onFound = () => {} }: Options) => {
    const { id: accountId } = useUserStore.getState().user;
    await Promise.all([useUserCreditCard.fetchAfresh(), useUserProfile.fetchAfresh(accountId)]);
    const [binding] = await bindings.find();
    const { latestValidCreditCard: card, selectedCreditCard, userCards } = useUserStore.getState().user;
    if (!card?.id) return null;
    // Anybody can send a link that says that a card was bound: only one that is new here replaces another.
    const isNew = binding !== undefined && !binding.cardIds.includes(card.id);
    if (!isNew && (selectedCreditCard || !isBack)) return null;
    onFound();
    // An earlier save may have been done without an answer.
    if (card.id !== selectedCreditCard?.id) await saveProfile({ selectedCreditCardId: card.id });
    // Only now: a rider must not be left without any card. Should it fail, the old one stays bound and is never charged.
    const oldId = binding?.chargedId;
    if (oldId && oldId !== card.id && userCards.some(({ id }) => id === oldId)) deleteCard(oldId);
    await bindings.forget(ID);
    return isNew ? 'NEW' : 'OLDER';
  };

  /** Answers which card has just been selected: one that was bound here, or an older one. null: none. */
  const selectNewCard = (options: Options = {}) => takeTurn(() => select(options));
  return { selectNewCard };
}
