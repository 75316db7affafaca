/*
 * Opens the document camera with the look that belongs to the kind of picture asked for. The photo
 * goes on to the preview screen together with its pictureType, which the later steps need to file
 * it under the right field.
 */
import { ScreenNames } from '@/constants/screenNames';
import type { PassportPictureKey } from '@/models/applyPassportForm';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { DocumentCamera } from '../document/DocumentCamera';
import { getApplyPictureInfo } from '../document/documentLooks';

/**
 * Adds this screen's parameters to the shared ScreenParams by declaration merging.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    TAKE_APPLY_PICTURE_SCREEN: { pictureType: PassportPictureKey };
  }
}

export function TakeApplyPictureScreen({ route }: ScreenProps<'TAKE_APPLY_PICTURE_SCREEN'>) {
  const { pictureType } = route.params;
  const { navigate } = useAppNavigation();
  return (
    <DocumentCamera
      look={getApplyPictureInfo(pictureType)}
      onPhotoTaken={(pictureData) =>
        navigate(ScreenNames.DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN, { pictureData, pictureType })
      }
    />
  );
}
