import { useRef, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { useNoviceChecklist } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Lesson } from './chain';

/** Notes that the rider has gone through a lesson, and leads on to the next one. One at a time, whoever presses. */
export function useFinishLesson() {
  const { push } = useAppNavigation();
  const isShown = useIsShown();
  const { noviceChecklistProcess: process, hasRecord, createMissingRecord } = useNoviceChecklist();
  const isRunning = useRef(false);
  const [isBusy, setIsBusy] = useState(false);
  useLoadingWhile(isBusy);

  return async ({ finish, next }: Lesson) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      if (!hasRecord) await createMissingRecord();
      for (const step of finish) await process[step]();
      if (isShown.current) push(next);
    } catch (error) {
      tellRider(error);
    }
    // The screen changes one turn after the move; until then another press would finish the lesson again.
    setTimeout(() => {
      isRunning.current = false;
      setIsBusy(false);
    });
  };
}
