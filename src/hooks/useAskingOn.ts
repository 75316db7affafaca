import { useEffect } from 'react';
import { useLatest } from '@/utils/useLatest';

const ASK_ON_MS = 3000;

/** For a page that shows something unconfirmed: it asks on by itself, one question after the other. */
export function useAskingOn(isOpen: boolean, ask: () => Promise<unknown>, everyMs = ASK_ON_MS) {
  const latest = useLatest(ask);
  useEffect(() => {
    if (!isOpen) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isOver = false;
    const askLater = () => {
      if (!isOver) timer = setTimeout(() => void latest.current().then(askLater, askLater), everyMs);
    };
    askLater();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [isOpen, everyMs]);
}
