import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { owePositionAlert } from '@/utils/location';
import { stepAfterSignIn } from './registerRules';

/** Nobody waits for the answer: a fix may take long, and whoever rides needs his ride. */
function askForPosition() {
  const { user } = useUserStore.getState();
  const asked = user.checkHasLocationPermission({ ignorePermissionAlertWhenBlocked: true });
  owePositionAlert(asked);
  void asked.then(async (isThere) => {
    if (isThere) await useGeoLocation.fetchQuietly().catch(() => {});
  });
}

/**
 * Leads a signed-in rider on: to the phone number, or to the device while the position is asked for. Whoever `isLeading`
 * must not press anything meanwhile.
 */
export function useSignInRoute() {
  const { replace } = useAppNavigation();
  const isRouting = useRef(false);
  const step = useUserStore(({ user, isAlreadyCheckedUpdate }) => stepAfterSignIn(user, isAlreadyCheckedUpdate));

  useEffect(() => {
    if (step === 'stay' || isRouting.current) return;
    isRouting.current = true;
    if (step === 'verifyPhone') {
      replace(ScreenNames.PHONE_NUMBER_VERIFY_SCREEN);
      return;
    }
    askForPosition();
    replace(ScreenNames.DETECT_DEVICE_BIND_SCREEN);
  }, [step, replace]);

  // Under the landing of a link nobody is led anywhere.
  const isLeading = useIsFocused() && step !== 'stay';
  return { isRouting, isLeading };
}
