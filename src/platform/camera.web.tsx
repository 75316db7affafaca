import { Camera, CameraView as ExpoCamera } from 'expo-camera';
import { useImperativeHandle, useRef, useState } from 'react';
import type { CameraHandle, CameraModule, CameraViewProps } from './camera.types';
import { CameraStandIn, drawPhoto } from './cameraStandIn';
import './codeReader';
import { LiveCamera } from './liveCamera';

/** As it was when somebody last asked for the permission, which comes before every picture. */
let isThere = true;

async function lookForCamera() {
  isThere = await ExpoCamera.isAvailableAsync().catch(() => false);
  return isThere;
}

/** The photo is a text as long as the picture. Moves between screens are recorded, so they carry a short address. */
async function shortAddressOf(address: string) {
  return URL.createObjectURL(await (await fetch(address)).blob());
}

/** The browser's camera. A computer without one offers the codes of the machines nearby, and a drawn photo. */
export function CameraView({ ref, ...props }: CameraViewProps) {
  const camera = useRef<CameraHandle>(null);
  const [isLive] = useState(isThere);
  useImperativeHandle(
    ref,
    () => ({
      takePhoto: async () => ({
        path: camera.current ? await shortAddressOf((await camera.current.takePhoto()).path) : await drawPhoto(),
      }),
    }),
    [],
  );
  return isLive ? <LiveCamera ref={camera} {...props} /> : <CameraStandIn {...props} />;
}

export const hasCameraPermission: CameraModule['hasCameraPermission'] = async () =>
  !(await lookForCamera()) || (await Camera.getCameraPermissionsAsync()).granted;

export const requestCameraPermission: CameraModule['requestCameraPermission'] = async () =>
  !(await lookForCamera()) || (await Camera.requestCameraPermissionsAsync()).granted;
