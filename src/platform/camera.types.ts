import type { ComponentType, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** `path` is the picture's whole address. */
export type Photo = { path: string };

export type CameraHandle = {
  /** A JPEG, with the flash. Fails when the camera does, and within some seconds. */
  takePhoto(): Promise<Photo>;
};

export type CameraViewProps = {
  ref?: Ref<CameraHandle>;
  style?: StyleProp<ViewStyle>;
  isTorchOn?: boolean;
  /** Told of QR codes again and again for as long as they are in sight. Without it none are read. */
  onCode?: (text: string) => void;
};

export type CameraModule = {
  /** What the back camera sees. It runs while it is mounted; without a camera it stays empty. */
  CameraView: ComponentType<CameraViewProps>;
  hasCameraPermission(): Promise<boolean>;
  /** The system shows its question at most once. */
  requestCameraPermission(): Promise<boolean>;
};
