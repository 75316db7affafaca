/*
 * Maps screen names to loaders that import a screen's module only when called and resolve to one
 * of its named exports, so renaming such an export means changing its entry here.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Scanning, renting, riding and returning. */
export const rentalScreens = {
  // Shares a module with the next entry but not its gate: this one passes on `isAllowed` from the
  // route, the other is gated for pick-up.
  [S.SCAN_QR_CODE_TO_RENT_DEVICE]: () => import('./scan/scannerScreens').then((module) => module.RentScannerScreen),
  [S.SCAN_QR_CODE]: () => import('./scan/scannerScreens').then((module) => module.PickUpScannerScreen),
  // `useScanning` replaces the scanner with this screen after a successful rent, if the scanner is
  // still shown.
  [S.INSPECTION_AFTER_RENT_SCREEN]: () =>
    import('./inspection/InspectionAfterRentScreen').then((module) => module.InspectionAfterRentScreen),
  [S.DEVICE_LAST_PICTURE_SCREEN]: () =>
    import('./lastPicture/DeviceLastPictureScreen').then((module) => module.DeviceLastPictureScreen),
  [S.GETTING_BILL_SCREEN]: () => import('./return/GettingBillScreen').then((module) => module.GettingBillScreen),
  [S.RETURNING_MACHINE_SCREEN]: () =>
    import('./return/ReturningMachineScreen').then((module) => module.ReturningMachineScreen),
  [S.TAKE_PICTURE_FOR_RETURN]: () =>
    import('./returnPhoto/TakePictureForReturn').then((module) => module.TakePictureForReturn),
  [S.DISPLAY_PICTURE_AND_UPLOAD]: () =>
    import('./returnPhoto/DisplayPictureAndUpload').then((module) => module.DisplayPictureAndUpload),
  [S.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN]: () =>
    import('./returnPhoto/UploadImageScreen').then((module) => module.UploadImageScreen),
} satisfies ScreenLoaders;
