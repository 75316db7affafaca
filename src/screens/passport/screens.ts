/*
 * Maps the names of the passport screens to functions that load them. Each import runs when its
 * loader is called, so a screen's code isn't needed until then.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Applications for a passport or the right to rent. */
export const passportScreens = {
  // The screens are named exports, so each loader picks its component out of the loaded module.
  [S.APPLY_PASSPORT_SCREEN]: () => import('./entry/ApplyPassportScreen').then((module) => module.ApplyPassportScreen),
  [S.APPLY_PASSPORT_FORM_SCREEN]: () =>
    import('./form/ApplyPassportFormScreen').then((module) => module.ApplyPassportFormScreen),
  [S.TAKE_APPLY_PICTURE_SCREEN]: () =>
    import('./pictures/TakeApplyPictureScreen').then((module) => module.TakeApplyPictureScreen),
  [S.DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN]: () =>
    import('./pictures/DisplayApplyPassportPictureScreen').then((module) => module.DisplayApplyPassportPictureScreen),
  [S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN]: () =>
    import('./pictures/UploadApplyPassportPictureScreen').then((module) => module.UploadApplyPassportPictureScreen),
  [S.APPLY_RENT_QUALIFICATION_SCREEN]: () =>
    import('./qualification/ApplyRentQualificationScreen').then((module) => module.ApplyRentQualificationScreen),
  // Kept under its own screen name, apart from the newer qualification screen above.
  [S.RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN]: () =>
    import('./olderForm/RentQualificationTakeMainPicsScreen').then(
      (module) => module.RentQualificationTakeMainPicsScreen,
    ),
} satisfies ScreenLoaders;
