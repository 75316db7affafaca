/*
 * Shows one picture of the application and lets the rider accept it or take it again. A fresh
 * photo is packed into a form and handed to the upload screen, while one opened with SHOW just
 * leads back. Both ways forward use replace, so this preview doesn't stay in the history behind
 * the upload or the camera.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { ScreenNames as S } from '@/constants/screenNames';
import { useIsShown } from '@/hooks/useIsShown';
import type { PassportPictureKey } from '@/models/applyPassportForm';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Photo } from '@/platform/camera.types';
import { showToast } from '@/stores/toastStore';
import { Colors } from '@/styles/colors';
import { DocumentPreview } from '../document/DocumentPreview';
import { documentForm } from '../document/documentForm';
import { getApplyPictureInfo } from '../document/documentLooks';

/** "SHOW": a picture that the form holds already. */
export const APPLY_PICTURE_SCREEN_TYPE = { SHOW: 'SHOW', UPLOAD: 'UPLOAD' } as const;

/**
 * Merges the parameters into the shared ScreenParams, which is what types route.params and the
 * calls that open this screen.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN: {
      pictureData: Photo;
      pictureType: PassportPictureKey;
      screenType?: keyof typeof APPLY_PICTURE_SCREEN_TYPE;
    };
  }
}

export function DisplayApplyPassportPictureScreen({ route }: ScreenProps<'DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN'>) {
  const { pictureData, pictureType, screenType } = route.params;
  const { replace, goBack } = useAppNavigation();
  const isShown = useIsShown();
  const [isBusy, setIsBusy] = useState(false);
  useLoadingWhile(isBusy, 'HANDLING');

  const upload = async () => {
    setIsBusy(true);
    try {
      const file = await documentForm(pictureData, pictureType);
      // Packing the photo takes time, and the rider may have left meanwhile. Without this check
      // the upload would open over whatever page they went to.
      if (isShown.current) replace(S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN, { pictureType, pictureData, file });
    } catch {
      // The preview stays open after a failure, so both buttons can be used again.
      showToast('照片處理失敗，請再試一次或重新拍照');
    } finally {
      setIsBusy(false);
    }
  };

  // The camera passes no screenType, so a missing one counts as a new photo that still has to be
  // uploaded.
  const isUploaded = screenType === APPLY_PICTURE_SCREEN_TYPE.SHOW;
  return (
    <View style={styles.screen}>
      <DocumentPreview
        look={getApplyPictureInfo(pictureType)}
        photo={pictureData}
        nextTitle={isUploaded ? '確認' : undefined}
        onNext={isUploaded ? goBack : upload}
        // The very parameters with which the camera was opened: that entry of the history is then used up.
        onAgain={() => replace(S.TAKE_APPLY_PICTURE_SCREEN, { pictureType })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingTop: HEADER_MARGIN_TOP, backgroundColor: Colors.WHITE },
});
