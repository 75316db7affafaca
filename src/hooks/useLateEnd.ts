import { useRef, useState } from 'react';
import { mayStillCome } from './mutations/outcomeOf';
import { useAskingOn } from './useAskingOn';
import { useIsShown } from './useIsShown';

type Press = { order: number; sentAt: number; isDone: () => Promise<boolean>; goOn: () => void };

/** Of all pages and buttons: whoever has pressed something else since waits for that alone. */
let newest = 0;

/**
 * For a press that may be repeated and has got no answer: the page says that it isn't finished, asks on by itself, and
 * goes on as soon as the service shows it as done.
 */
export function useLateEnd() {
  const isShown = useIsShown();
  const own = useRef(0);
  const [open, setOpen] = useState<Press | null>(null);
  const [isUnfinished, setIsUnfinished] = useState(false);
  useAskingOn(open !== null, async () => {
    if (!open) return;
    if (!mayStillCome(open.sentAt) || open.order !== newest) setOpen(null);
    if (open.order !== newest || !(await open.isDone())) return;
    if (open.order !== newest || !isShown.current) return;
    setOpen(null);
    open.goOn();
  });
  return {
    isUnfinished: isUnfinished && own.current === newest,
    begin: () => {
      own.current = ++newest;
      setOpen(null);
      setIsUnfinished(false);
    },
    follow: (isDone: Press['isDone'], goOn: Press['goOn']) => {
      setOpen({ order: own.current, sentAt: Date.now(), isDone, goOn });
      setIsUnfinished(true);
    },
  };
}
