import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { NavigationService } from '@/navigation/NavigationService';
import { hasCameraPermission, requestCameraPermission } from '@/platform/camera';
import { useTrackUserLogAndCustomEvent } from './useTrackUserLogAndCustomEvent';

/** Asks for the camera when a screen opens. Answers whether it may run now: only the screen in sight holds it. */
export function useCameraAccess(): 'ASKING' | 'ON' | 'OFF' {
  const isFocused = useIsFocused();
  const [isGranted, setIsGranted] = useState<boolean | null>(null);
  const track = useTrackUserLogAndCustomEvent('Press');

  useEffect(() => {
    const ask = async () => {
      if (await hasCameraPermission().catch(() => false)) return true;
      const buttonId = `${NavigationService.getCurrentRouteName()}_${BUTTON_ID.MAIN.CONFIRM}`;
      const answer = await requestCameraPermission().catch(() => false);
      track({ buttonId, payload: { event: 'photo_permission_popup_show' } });
      track({
        buttonId,
        payload: { event: 'photo_permission_popup_pressed', answer: answer ? 'granted' : 'not_granted' },
      });
      return answer;
    };
    void ask().then(setIsGranted);
  }, [track]);

  if (isGranted === null) return 'ASKING';
  return isFocused && isGranted ? 'ON' : 'OFF';
}
