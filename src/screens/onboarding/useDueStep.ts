import { useEffect, useRef, useState } from 'react';
import type { ScreenNames } from '@/constants/screenNames';
import { findNextStep } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';

type Step = typeof ScreenNames.REQUEST_PERMISSIONS_SCREEN | typeof ScreenNames.ONBOARD_INVESTIGATION_SCREEN;

/**
 * Links lead to the last steps of the registration too, and a step writes a new rider's record: whoever has it behind him
 * is led on instead, as after the check of the device.
 */
export function useDueStep(step: Step) {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const [isChecking, setIsChecking] = useState(true);
  const isDue = useRef(false);

  /** Answers whether the step is still to be done. Rejects when nobody can tell. */
  const check = async () => {
    if (isDue.current) return true;
    const next = await findNextStep();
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
