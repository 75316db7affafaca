import { readEntry } from '@/api/queryClient';
import { ScreenNames } from '@/constants/screenNames';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { ReturnPhotoCameraScreen } from './ReturnPhotoCameraScreen';

/** How the machine was left: the rider's proof if there is a dispute about parking. */
export function TakePictureForReturn() {
  const { navigate } = useAppNavigation();
  return (
    <ReturnPhotoCameraScreen
      deviceType={readEntry(RETURNING_MACHINE)?.type === 'SCOOTER' ? 'SCOOTER' : 'VEHICLE'}
      onTakePicture={(pictureData) => navigate(ScreenNames.DISPLAY_PICTURE_AND_UPLOAD, { pictureData })}
    />
  );
}
