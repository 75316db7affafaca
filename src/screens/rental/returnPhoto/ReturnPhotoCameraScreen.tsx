/*
 * Lets the rider take one photo of the machine, lined up with an outline drawn over the camera
 * preview. Camera access decides what is mounted: the preview appears only when it is `ON`, and
 * the shutter is disabled while the rider is being asked. A press goes through `photoOf`, which
 * turns a missing or failing camera into null, and `onTakePicture` receives either result. So a
 * rider without a working camera can still move on.
 */
import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useIsShown } from '@/hooks/useIsShown';
import { CameraView } from '@/platform/camera';
import type { CameraHandle, Photo } from '@/platform/camera.types';
import { useWindowDimensions } from '@/platform/window';
import { useCameraAccess } from '@/services/useCameraAccess';
import { Colors } from '@/styles/colors';
import shutter from '@/styles/images/Camera/icon_80px_shutter_3x.png';
import vehicle from '@/styles/images/Camera/illustration_shot_hint_EM_3x.png';
import scooter from '@/styles/images/Camera/illustration_shot_hint_LM_3x.png';
import scooterWithHelmet from '@/styles/images/Camera/illustration_shot_hint_with_helmet_LM_3x.png';
import { Typography } from '@/styles/typography';

/** What the rider lines the machine up with. */
const OUTLINES = { SCOOTER: scooter, SCOOTER_WITH_HELMET: scooterWithHelmet, VEHICLE: vehicle };

type Props = {
  /** Null: there is no camera, it may not be used, or it has failed. */
  onTakePicture?: (photo: Photo | null) => void;
  /**
   * Picks the outline only; it has no effect on the photo or on what `onTakePicture` gets.
   */
  deviceType?: keyof typeof OUTLINES;
};

/** Title, speech bubble and shutter. */
const AROUND_PREVIEW = 244;

/** Upright, 3 by 4, as large as the window lets it be. */
function usePreviewSize() {
  const window = useWindowDimensions();
  // The smaller of two limits wins: the height left beside the other elements, and the height at
  // which a 3 by 4 picture fills the width. A 390 by 844 window gives min(600, 520) = 520, so 390
  // by 520. At 390 by 667 it is min(423, 520) = 423, and the width shrinks to about 317.
  const height = Math.min(window.height - AROUND_PREVIEW, (window.width * 4) / 3);
  return { width: (height * 3) / 4, height };
}

/**
 * Doesn't reject: each failure is logged and comes back as null, so the caller needs no `catch`
 * and its loading state ends either way.
 */
async function photoOf(camera: CameraHandle | null) {
  try {
    // Thrown inside the `try` so that a missing camera takes the same way out as a broken one.
    if (!camera) throw new Error('There is no camera.');
    // The `await` is needed: with a bare `return` the promise would leave the `try` first, and a
    // rejection would pass the `catch` by.
    return await camera.takePhoto();
  } catch (error) {
    console.log('Failed to take photo!', error);
    return null;
  }
}

export function ReturnPhotoCameraScreen({ onTakePicture = () => {}, deviceType = 'SCOOTER_WITH_HELMET' }: Props) {
  const preview = usePreviewSize();
  const access = useCameraAccess();
  const isShown = useIsShown();
  // Null as long as `CameraView` isn't mounted, so a press without access ends in `photoOf(null)`.
  const camera = useRef<CameraHandle>(null);
  const [isTaking, setIsTaking] = useState(false);
  useLoadingWhile(isTaking, 'HANDLING');

  const takePicture = async () => {
    setIsTaking(true);
    const photo = await photoOf(camera.current);
    setIsTaking(false);
    // The rider may have left while the camera was working; calling back then would navigate from
    // a screen that is no longer shown.
    if (isShown.current) onTakePicture(photo);
  };

  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        拍照還車
      </Text>
      <View style={[styles.preview, preview]}>
        {access === 'ON' && <CameraView ref={camera} style={styles.camera} />}
        <Image
          source={OUTLINES[deviceType]}
          resizeMode="contain"
          style={[styles.outline, { height: preview.height - 110 }]}
        />
        <View style={styles.band}>
          <Text style={styles.notice}>拍照時間不計算費用，還可以保障你的自身權益，避免糾紛</Text>
        </View>
      </View>
      <View style={styles.bubble}>
        <View style={styles.tip} />
        <Text style={styles.hint}>請讓車牌、ravo 停車格一起入鏡</Text>
      </View>
      <View style={styles.bar}>
        <TrackedButton
          id={BUTTON_ID.MAIN.TAKE_PICTURE}
          accessibilityLabel="拍照"
          disabled={access === 'ASKING'}
          onPress={takePicture}
        >
          <Image source={shutter} style={styles.shutter} />
        </TrackedButton>
      </View>
    </View>
  );
}

/**
 * The outline stands at the bottom of the preview and is 110 lower than it, so its box ends 50
 * below the 60 high band with the notice. `tip` is a 12 by 12 square turned by 45 degrees: the
 * half that sticks out above the bubble looks like its arrow. `bar` takes the height left over, up
 * to 150.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', paddingTop: HEADER_MARGIN_TOP, backgroundColor: Colors.BLACK },
  title: { ...Typography.title, paddingVertical: 8, color: Colors.WHITE, fontWeight: '700' },
  preview: { overflow: 'hidden', backgroundColor: Colors.DARK_GREY },
  camera: { flex: 1 },
  outline: { position: 'absolute', bottom: 0, width: '100%' },
  band: {
    position: 'absolute',
    top: 0,
    width: '100%',
    height: 60,
    paddingHorizontal: 16,
    justifyContent: 'center',
    backgroundColor: Colors.BLACK_OPACITY60,
  },
  notice: { ...Typography.caption1, color: Colors.WHITE, textAlign: 'center' },
  bubble: {
    width: 288,
    marginTop: 8,
    paddingVertical: 8,
    borderRadius: 8,
    alignItems: 'center',
    backgroundColor: Colors.WHITE,
  },
  tip: {
    position: 'absolute',
    top: -5,
    width: 12,
    height: 12,
    backgroundColor: Colors.WHITE,
    transform: [{ rotate: '45deg' }],
  },
  hint: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
  bar: { flex: 1, maxHeight: 150, justifyContent: 'center' },
  shutter: { width: 80, height: 80 },
});
