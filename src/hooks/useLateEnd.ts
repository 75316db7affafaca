import { useState } from 'react';
import { mayStillCome } from './mutations/outcomeOf';
import { useAskingOn } from './useAskingOn';
import { useIsShown } from './useIsShown';

type Press = { sentAt: number; isDone: () => Promise<boolean>; goOn: () => void };

/**
 * For a press that may be repeated and has got no answer: the page says that it isn't finished, asks on by itself, and
 * goes on as soon as the service shows it as done.
 */
export function useLateEnd() {
  const isShown = useIsShown();
  const [open, setOpen] = useState<Press | null>(null);
  const [isUnfinished, setIsUnfinished] = useState(false);
  useAskingOn(open !== null, async () => {
    if (!open) return;
    if (!mayStillCome(open.sentAt)) setOpen(null);
    if (!(await open.isDone()) || !isShown.current) return;
    setOpen(null);
    open.goOn();
  });
  return {
    isUnfinished,
    begin: () => {
      setOpen(null);
      setIsUnfinished(false);
    },
    follow: (isDone: Press['isDone'], goOn: Press['goOn']) => {
      setOpen({ sentAt: Date.now(), isDone, goOn });
      setIsUnfinished(true);
    },
  };
}
