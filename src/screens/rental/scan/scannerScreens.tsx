import { RentGate } from '../guards/RentGate';
import { ScanQrCode } from './ScanQrCode';
import { ScanQrCodeToRentDevice } from './ScanQrCodeToRentDevice';

export const RentScannerScreen = () => (
  <RentGate>
    <ScanQrCodeToRentDevice />
  </RentGate>
);

export const PickUpScannerScreen = () => (
  <RentGate isForPickUp>
    <ScanQrCode />
  </RentGate>
);
