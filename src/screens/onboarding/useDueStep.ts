import { useEffect, useRef, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import type { ScreenNames } from '@/constants/screenNames';
import { type FinishedRegisterProcess, stepAfterDeviceCheck } from '@/hooks/coreInfo/registerProcess';
import { coreInfoIn, USER_META } from '@/hooks/queries/userMeta';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';

type Step = typeof ScreenNames.REQUEST_PERMISSIONS_SCREEN | typeof ScreenNames.ONBOARD_INVESTIGATION_SCREEN;

/**
 * Links lead to the last steps of the registration too, and a step writes a new rider's record: whoever has it behind him
 * is led on instead, as after the check of the device.
 */
export function useDueStep(step: Step, process: FinishedRegisterProcess) {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const [isChecking, setIsChecking] = useState(true);
  const isDue = useRef(false);

  /** Answers whether the step is still to be done. Rejects when nobody can tell. */
  const check = async () => {
    if (isDue.current) return true;
    // The check of the device has read it, and each saved step renews it.
    const known = readEntry(USER_META);
    if (!known) await process.loadPreviousProcess();
    const next = stepAfterDeviceCheck((known && coreInfoIn(known).REGISTER_PROCESS) ?? process);
    isDue.current = next === step;
    if (!isDue.current && isShown.current) replace(next, {}, { ignoreAddCurrentPageToRouteHistory: true });
    return isDue.current;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: as the page opens
  useEffect(() => {
    check()
      .catch(() => {
        // The press asks again, and tells.
      })
      .finally(() => setIsChecking(false));
  }, []);
  return { isChecking, check };
}
