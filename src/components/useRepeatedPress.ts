import { useRef, useState } from 'react';
import { mayStillCome, Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useIsShown } from '@/hooks/useIsShown';
import { tellRider } from './tellRider';

/** Of all pages and buttons: whoever has pressed something else since waits for that alone. */
let newest = 0;

/**
 * For a press that may be repeated: where it gets no answer the page says that it isn't finished, and presses again by
 * itself as soon as the service has an end for it. Of all other failures the rider is told.
 */
export function useRepeatedPress(job: () => Promise<unknown>) {
  const isShown = useIsShown();
  const own = useRef(0);
  const [open, setOpen] = useState<{
    sentAt: number;
    isOver: () => Promise<boolean>;
    again: () => Promise<void>;
  } | null>(null);

  /** As it was pressed, whatever the rider has chosen on the page since. */
  const run = async (pressed: typeof job) => {
    own.current = ++newest;
    setOpen(null);
    try {
      await pressed();
    } catch (error) {
      if (error instanceof Unconfirmed)
        setOpen({ sentAt: Date.now(), isOver: error.isOver, again: () => run(pressed) });
      else tellRider(error);
    }
  };
  const isWanted = () => isShown.current && own.current === newest;
  useAskingOn(open !== null, async () => {
    if (open && isWanted() && mayStillCome(open.sentAt) && (await open.isOver()) && isWanted()) await open.again();
  });

  return { press: () => run(job), isUnfinished: open !== null && own.current === newest };
}
