/*
 * Uploads one prepared photo as soon as it opens and shows how that goes. After a success it waits
 * briefly, then returns to the application form with the photo and the number it was stored under.
 * After a failure the rider can send the same file again or go back without it.
 */
import { useEffect, useRef } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { PhotoUploadPage } from '@/components/PhotoUploadPage';
import { ScreenNames as S } from '@/constants/screenNames';
import { useUploadApplyPassportImage } from '@/hooks/mutations/mutationHooks';
import type { PassportPictureKey } from '@/models/applyPassportForm';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Photo } from '@/platform/camera.types';
import { Colors } from '@/styles/colors';
import { useLatest } from '@/utils/useLatest';
import { EggLoadingAnimation } from './EggLoadingAnimation';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN: { pictureType: PassportPictureKey; pictureData: Photo; file: FormData };
  }
}

const SUCCESS_SHOWN_MS = 2000;

/** Sends the photo. Only one that the service has kept gets into the form. */
export function UploadApplyPassportPictureScreen({ route }: ScreenProps<'UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN'>) {
  const { file, pictureType, pictureData } = route.params;
  const { navigate } = useAppNavigation();
  const { mutate: upload, data: stored, isError } = useUploadApplyPassportImage();

  // A ref outlives the second run of the effect, so the photo isn't stored twice.
  const isSent = useRef(false);
  useEffect(() => {
    // Development runs effects twice.
    if (!isSent.current) upload(file);
    isSent.current = true;
  }, [upload, file]);

  // Success is judged by this number and not by the mere arrival of a reply, since the form refers
  // to the photo by it.
  const uploadImageId = stored?.id;
  // Serves the timer and the back button alike. Without a number it passes no parameters, so no
  // picture is handed to the form.
  const goToForm = useLatest(() =>
    navigate(
      S.APPLY_PASSPORT_FORM_SCREEN,
      uploadImageId
        ? { from: S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN, payload: { [pictureType]: { uploadImageId, pictureData } } }
        : undefined,
    ),
  );
  // Reads the callback through its ref, so a new render neither restarts the wait nor leaves the
  // timer with an old callback. Leaving the page clears the timer, so it can't navigate later.
  useEffect(() => {
    if (!uploadImageId) return;
    const timer = setTimeout(() => goToForm.current(), SUCCESS_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [uploadImageId]);

  return (
    <PhotoUploadPage
      state={uploadImageId ? 'SUCCESS' : isError ? 'FAILURE' : 'ON_GOING'}
      advice="確認網路狀態是否正常"
      adviceColor={Colors.DARK_ORANGE}
      space={0.2}
      onRetry={() => upload(file)}
      giveUp={{ id: BUTTON_ID.MAIN.GO_BACK, title: '返回', onPress: () => goToForm.current() }}
    >
      <EggLoadingAnimation />
    </PhotoUploadPage>
  );
}
