/*
 * Takes the photo of one side of a document. The look gives the size, texts, outline and shutter,
 * the hook follows the access to the camera, and `DocumentPage` puts the live picture in its
 * window with the bubble and shutter below. A press runs `takePicture`, which reaches the
 * `CameraView` through the ref and passes the photo on to `onPhotoTaken`.
 */
import { Image, ImageBackground, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { CameraView } from '@/platform/camera';
import type { Photo } from '@/platform/camera.types';
import { Colors } from '@/styles/colors';
import bubble from '@/styles/images/ApplyPassport/chat_box.png';
import shutterIcon from '@/styles/images/Camera/icon_80px_shutter_3x.png';
import { Typography } from '@/styles/typography';
import { DocumentPage } from './DocumentPage';
import type { DocumentLook } from './documentLooks';
import { useTakePhotoByCamera } from './useTakePhotoByCamera';

const PhotoHint = ({ text }: { text: string }) => (
  <ImageBackground source={bubble} style={styles.bubble}>
    <Text style={styles.hint}>{text}</Text>
  </ImageBackground>
);

/**
 * `onPhotoTaken` is not called for a failed shot: the hook catches the error, and the shutter can
 * be pressed again.
 */
type Props = { look: DocumentLook; onPhotoTaken: (photo: Photo) => void };

/** The camera for one side of a document. */
export function DocumentCamera({ look, onPhotoTaken }: Props) {
  const { outline, hint, shutter, isShutterAlwaysShown } = look.camera;
  // `isWaiting` matters only to a shutter that is always shown, as the other kind appears when
  // access is already 'ON'. `isPhotoHandling` keeps either kind disabled until the shot has
  // succeeded or failed.
  const { cameraInstance, isPhotoTakeable, isPhotoHandling, isWaiting, takePicture } = useTakePhotoByCamera({
    onTakePhoto: onPhotoTaken,
  });
  return (
    <DocumentPage
      look={look}
      part="camera"
      overlays={outline ? [outline] : []}
      window={isPhotoTakeable && <CameraView ref={cameraInstance} style={styles.camera} />}
    >
      {hint && <PhotoHint text={hint} />}
      {(isPhotoTakeable || isShutterAlwaysShown) && (
        <TrackedButton
          id={BUTTON_ID.MAIN.TAKE_PICTURE}
          accessibilityLabel="拍照"
          disabled={isPhotoHandling || isWaiting}
          onPress={takePicture}
        >
          <Image source={shutterIcon} style={{ width: shutter, height: shutter }} />
        </TrackedButton>
      )}
    </DocumentPage>
  );
}

const styles = StyleSheet.create({
  camera: { flex: 1 },
  // Its tip takes the upper quarter.
  bubble: { width: 288, height: 42, paddingTop: 9, alignItems: 'center', justifyContent: 'center' },
  hint: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
});
