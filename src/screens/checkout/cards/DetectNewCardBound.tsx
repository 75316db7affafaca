import { type ReactNode, useEffect } from 'react';
import { useUserCreditCard } from '@/hooks/queries/userQueryHooks';
import { useAppActive } from '@/services/useAppActive';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';

type Props = {
  children: ReactNode;
  onCardBindingSuccess: () => void;
  /** The bank says that a card was bound: it is looked for at once, and may be the one selected by now. */
  isReported?: boolean;
};

/** Looks for a newly bound card whenever the rider comes back, as from the bank's page in the browser. */
export function DetectNewCardBound({ children, onCardBindingSuccess, isReported = false }: Props) {
  const latest = useLatest(onCardBindingSuccess);

  const look = async (maySelectedOneCount: boolean) => {
    try {
      await useUserCreditCard.fetchAfresh();
    } catch {
      // The rider stays on the page, and the next return looks again.
      return;
    }
    const { latestValidCreditCard: card, selectedCreditCardId } = useUserStore.getState().user;
    if (card && (maySelectedOneCount || card.id !== selectedCreditCardId)) latest.current();
  };

  useAppActive({ onAppActivated: () => void look(false) });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each report
  useEffect(() => {
    if (isReported) void look(true);
  }, [isReported]);

  return children;
}
