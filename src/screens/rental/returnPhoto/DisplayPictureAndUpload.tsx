/*
 * Shows the photo just taken and, once the rider confirms it, hands it on to the upload screen.
 * Confirming looks up the returned machine, compresses the photo, packs it into a form and
 * replaces this screen with the upload. Without a photo the same path is taken with a null file. A
 * failure while preparing the photo keeps the rider here, where confirming again or going back to
 * the camera are both open.
 */
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useIsShown } from '@/hooks/useIsShown';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Photo } from '@/platform/camera.types';
import { appendPhoto, compressPhoto } from '@/platform/photo';
import { showToast } from '@/stores/toastStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { returnedMachine } from './returnedMachine';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** Null: no photo could be taken. */
    DISPLAY_PICTURE_AND_UPLOAD: { pictureData: Photo | null };
  }
}

/** The file is named after the machine and the moment. */
async function formWith(path: string, machine: ReturnType<typeof returnedMachine>) {
  // Each machine type carries its id in another field. With no known machine this is undefined,
  // which the next line copes with.
  const id = machine?.type === 'VEHICLE' ? machine.ModemID : machine?.imei;
  // `filter(Boolean)` drops a missing id together with its dash: `S1` gives
  // `S1-2026-05-01T09:30:00+08:00.jpg`, no id gives just `2026-05-01T09:30:00+08:00.jpg`.
  const name = `${[id, new DateClass().ISO].filter(Boolean).join('-')}.jpg`;
  const form = new FormData();
  await appendPhoto(form, 'file', { name, address: await compressPhoto(path) });
  return form;
}

export function DisplayPictureAndUpload({ route }: ScreenProps<'DISPLAY_PICTURE_AND_UPLOAD'>) {
  const path = route.params.pictureData?.path;
  const { replace, goBack } = useAppNavigation();
  const isShown = useIsShown();
  const buttonWidth = useWindowDimensions().width * 0.9;
  const [isBusy, setIsBusy] = useState(false);
  useLoadingWhile(isBusy, 'HANDLING');

  const confirm = async () => {
    // Read once, before the first wait, so that the file name and the `type` sent along are of the
    // same machine even if the stores change while the photo is compressed.
    const machine = returnedMachine();
    setIsBusy(true);
    try {
      // A null file is passed on rather than stopped here: the upload screen then sends an empty
      // form and offers the way back to the checkout.
      const file = path ? await formWith(path, machine) : null;
      const upload = { file, type: machine?.type ?? 'SCOOTER', when: 'RETURN' };
      // Compressing takes time and the rider may have left by now, so a late result must not move
      // them. `replace` takes this screen off the stack, so going back from the upload doesn't
      // lead to a photo already confirmed.
      if (isShown.current) replace(ScreenNames.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN, upload);
    } catch {
      showToast('照片處理失敗，請再試一次或重新拍照');
    } finally {
      // Runs after a failure too; otherwise the loading modal would stay over the buttons that the
      // toast asks the rider to use.
      setIsBusy(false);
    }
  };

  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        確認一下
      </Text>
      <View style={styles.frame}>
        {path && (
          <Image source={{ uri: path }} accessibilityLabel="還車照片" resizeMode="contain" style={styles.photo} />
        )}
      </View>
      <View style={styles.buttons}>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          title="確認上傳，前往付款"
          width={buttonWidth}
          onPress={confirm}
        />
        <TrackedButton
          render={SecondButton}
          id={BUTTON_ID.MAIN.CANCEL}
          title="重拍一次？"
          width={buttonWidth}
          onPress={goBack}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    paddingTop: HEADER_MARGIN_TOP + 24,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
  },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  // On low windows the picture gives way, never the buttons.
  frame: { flex: 1, width: '90%', maxWidth: 335, maxHeight: 445, marginVertical: 20 },
  photo: { width: '100%', height: '100%' },
  buttons: { gap: 12, marginTop: 'auto' },
});
