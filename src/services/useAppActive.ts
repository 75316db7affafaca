import { useEffect, useRef, useState } from 'react';
import { onAppActive } from '@/platform/appState';

type Subscription = { remove: () => void };

/**
 * Calls back each time the rider returns to the app. The callback is the one given at mount: read changing values
 * through stores or references.
 */
export function useAppActive({ onAppActivated }: { onAppActivated: () => void }): Subscription | undefined {
  const [subscription, setSubscription] = useState<Subscription>();
  const callback = useRef(onAppActivated);

  useEffect(() => {
    const remove = onAppActive(() => callback.current());
    setSubscription({ remove });
    return remove;
  }, []);
  return subscription;
}
