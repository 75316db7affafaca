import { useEffect } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { getDeviceId } from '@/platform/device';
import { workbenchRequest } from '@/platform/workbench';
import { useUserStore } from '@/stores/userStore';

/** Whether phone number and device of the signed-in rider are settled, as far as is known: only then may he ride. */
export async function isRiderSettled() {
  const deviceId = await getDeviceId().catch(() => null);
  const { isMobileVerified, boundDeviceImei } = useUserStore.getState().user;
  return isMobileVerified && deviceId !== null && boundDeviceImei === deviceId;
}

/**
 * For the map. Links and notifications open pages that lead on to it, past the number and the check of the device: whoever
 * has these still to settle comes to the register screen, which leads on by itself.
 */
export function useSettledRidersOnly() {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const isKnown = useUserStore(({ user }) => user.id !== null);

  useEffect(() => {
    // The workbench opens the map without what comes before it.
    if (!isKnown || workbenchRequest()) return;
    void isRiderSettled().then((isSettled) => {
      if (isSettled || !isShown.current) return;
      replace(ScreenNames.REGISTER_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
    });
  }, [isKnown, replace, isShown]);
}
