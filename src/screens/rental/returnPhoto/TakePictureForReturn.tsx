import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { ReturnPhotoCameraScreen } from './ReturnPhotoCameraScreen';
import { returnedMachine } from './returnedMachine';

/** How the machine was left: the rider's proof if there is a dispute about parking. */
export function TakePictureForReturn() {
  const { navigate } = useAppNavigation();
  return (
    <ReturnPhotoCameraScreen
      deviceType={returnedMachine()?.type === 'SCOOTER' ? 'SCOOTER' : 'VEHICLE'}
      onTakePicture={(pictureData) => navigate(ScreenNames.DISPLAY_PICTURE_AND_UPLOAD, { pictureData })}
    />
  );
}
