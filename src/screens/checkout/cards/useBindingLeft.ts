import { useEffect } from 'react';
import { isBinding, useNewCard } from './useNewCard';

/** For pages that charge or show the card: one that was bound while the app was closed is in its place at once. */
export function useBindingLeft(onNewCard: () => void) {
  const { selectNewCard } = useNewCard();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => {
    const look = async () => {
      if ((await isBinding()) && (await selectNewCard())) onNewCard();
    };
    look().catch(() => {
      // The next visit looks again, and the page's own reads tell of a failure.
    });
  }, []);
}
