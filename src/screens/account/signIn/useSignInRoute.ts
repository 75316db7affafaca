import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { beginDeviceCheck } from '@/hooks/queries/deviceCheck';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { owePositionAlert } from '@/utils/location';
import { stepAfterSignIn } from './registerRules';

const SCREEN_COMES_WITHIN_MS = 5000;

/**
 * Leads a signed-in rider on: to the phone number, or past the position to the device. A fix may take long, and whoever
 * `isLeading` must not press anything meanwhile.
 */
export function useSignInRoute() {
  const { replace } = useAppNavigation();
  const { refetch: takePosition } = useGeoLocation();
  const isShown = useIsShown();
  const isRouting = useRef(false);
  const step = useUserStore(({ user, isAlreadyCheckedUpdate }) => stepAfterSignIn(user, isAlreadyCheckedUpdate));

  useEffect(() => {
    if (step === 'stay' || isRouting.current) return;
    if (step === 'verifyPhone') {
      isRouting.current = true;
      replace(ScreenNames.PHONE_NUMBER_VERIFY_SCREEN);
      return;
    }
    const bindDevice = async () => {
      // All that loads for a rider begins now, and would be sent before the check has its turn.
      const endCheck = beginDeviceCheck();
      const { user } = useUserStore.getState();
      if (await user.checkHasLocationPermission({ ignorePermissionAlertWhenBlocked: true })) await takePosition();
      else owePositionAlert();
      // Permission and fix take their time: the rider may have gone elsewhere, or be signed out by now.
      isRouting.current = isShown.current && useUserStore.getState().user.isLogin;
      if (isRouting.current) replace(ScreenNames.DETECT_DEVICE_BIND_SCREEN);
      // That screen begins a check of its own, as soon as it is there.
      setTimeout(endCheck, isRouting.current ? SCREEN_COMES_WITHIN_MS : 0);
    };
    isRouting.current = true;
    void bindDevice();
  }, [step, replace, takePosition, isShown]);

  // Under the landing of a link nobody is led anywhere.
  const isLeading = useIsFocused() && step !== 'stay';
  return { isRouting, isLeading };
}
