import type { ScreenProps } from '@/navigation/screenParams';
import { RentGate } from '../guards/RentGate';
import { ScanQrCode } from './ScanQrCode';
import { ScanQrCodeToRentDevice } from './ScanQrCodeToRentDevice';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** Set by the map, which has asked whether the rider may rent. No link can carry it. */
    SCAN_QR_CODE_TO_RENT_DEVICE: { isAllowed?: boolean };
  }
}

export const RentScannerScreen = ({ route }: ScreenProps<'SCAN_QR_CODE_TO_RENT_DEVICE'>) => (
  <RentGate isAllowed={route.params?.isAllowed === true}>
    <ScanQrCodeToRentDevice />
  </RentGate>
);

export const PickUpScannerScreen = () => (
  <RentGate isForPickUp>
    <ScanQrCode />
  </RentGate>
);
