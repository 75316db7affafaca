import { useEffect } from 'react';
import { useAppActive } from '@/services/useAppActive';
import { isBinding, useNewCard } from './useNewCard';

/** For pages that charge or show the card: one that was bound while the app was closed is in its place at once. */
export function useBindingLeft(onNewCard: () => void) {
  const { selectNewCard } = useNewCard();

  const look = async () => {
    try {
      if ((await isBinding()) && (await selectNewCard())) onNewCard();
    } catch {
      // The next visit looks again, and the page's own reads tell of a failure.
    }
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => void look(), []);
  // The bank may have taken its time.
  useAppActive({ onAppActivated: () => void look() });
}
