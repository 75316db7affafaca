import { useRef, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useIsShown } from '@/hooks/useIsShown';
import type { CameraHandle, Photo } from '@/platform/camera.types';
import { useCameraAccess } from '@/services/useCameraAccess';

/** Asks for the back camera when it is first used. `cameraInstance` goes to the `CameraView`, shown while `isPhotoTakeable`. */
export function useTakePhotoByCamera({ onTakePhoto }: { onTakePhoto: (photo: Photo) => void }) {
  const access = useCameraAccess();
  const cameraInstance = useRef<CameraHandle>(null);
  const isShown = useIsShown();
  const [isPhotoHandling, setIsPhotoHandling] = useState(false);
  useLoadingWhile(isPhotoHandling, 'HANDLING');

  const takePicture = async () => {
    setIsPhotoHandling(true);
    try {
      if (!cameraInstance.current) throw new Error('Camera ref is null!');
      const photo = await cameraInstance.current.takePhoto();
      if (isShown.current) onTakePhoto(photo);
    } catch (error) {
      // The camera stays open: the rider presses again.
      console.log('Failed to take photo!', error);
    } finally {
      setIsPhotoHandling(false);
    }
  };
  return {
    cameraInstance,
    isPhotoTakeable: access === 'ON',
    isPhotoHandling,
    /** It is not known yet whether there will be a camera. */
    isWaiting: access === 'ASKING',
    takePicture,
  };
}
