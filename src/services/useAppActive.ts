import { useEffect, useRef, useState } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/appState';

type Subscription = { remove: () => void };

/**
 * Calls back each time the rider returns to the app. The callback is the one given at mount: read changing values
 * through stores or references.
 */
export function useAppActive({ onAppActivated }: { onAppActivated: () => void }): Subscription | undefined {
  const [subscription, setSubscription] = useState<Subscription>();
  const callback = useRef(onAppActivated);

  useEffect(() => {
    let before = currentAppState();
    const remove = onAppStateChange((state) => {
      if (state === 'active' && /inactive|background/.test(before)) callback.current();
      before = state;
    });
    setSubscription({ remove });
    return remove;
  }, []);
  return subscription;
}
