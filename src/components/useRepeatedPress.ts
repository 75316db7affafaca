import { useRef, useState } from 'react';
import { Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useIsShown } from '@/hooks/useIsShown';
import { useLatest } from '@/utils/useLatest';
import { tellRider } from './tellRider';

/** The minute in which a change may still come, which begins later on a slow line, and time to look once more. */
const GOES_ON_FOR_MS = 100_000;

/** Of all pages and buttons: whoever has pressed something else since waits for that alone. */
let newest = 0;

/**
 * For a press that may be repeated: where it gets no answer the page says that it isn't finished, and presses again by
 * itself as soon as the service has an end for it. Of all other failures the rider is told. `chosen`: what the press is
 * for. Whoever has chosen something else on the page since presses himself.
 */
export function useRepeatedPress(job: () => Promise<unknown>, chosen?: string | number) {
  const latestChosen = useLatest(chosen);
  const isShown = useIsShown();
  const own = useRef(0);
  const [open, setOpen] = useState<{
    pressedAt: number;
    isOver: () => Promise<boolean>;
    chosen: typeof chosen;
    again: () => Promise<void>;
  } | null>(null);

  /** As it was pressed, whatever the page has loaded since. */
  const run = async (pressed: typeof job, pressedAt = Date.now()) => {
    own.current = ++newest;
    setOpen(null);
    try {
      await pressed();
    } catch (error) {
      if (error instanceof Unconfirmed)
        setOpen({ pressedAt, isOver: error.isOver, chosen, again: () => run(pressed, pressedAt) });
      else tellRider(error);
    }
  };
  const isWanted = () => isShown.current && own.current === newest && open?.chosen === latestChosen.current;
  useAskingOn(open !== null, async () => {
    const isInTime = open !== null && Date.now() - open.pressedAt < GOES_ON_FOR_MS;
    if (isInTime && isWanted() && (await open.isOver()) && isWanted()) await open.again();
  });

  return { press: () => run(job), isUnfinished: open !== null && own.current === newest };
}
