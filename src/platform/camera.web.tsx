import { useImperativeHandle, useRef, useState } from 'react';
import type { CameraHandle, CameraModule, CameraViewProps } from './camera.types';
import { CameraStandIn, drawPhoto } from './cameraStandIn';
import { codeOnDemand } from './codeOnDemand';

const browserCamera = codeOnDemand(() => import('./browserCamera'));

/** As it was when somebody last asked for the permission, which comes before every picture. null: there is none. */
let found: typeof import('./browserCamera') | null = null;

async function lookForCamera() {
  const code = await browserCamera.load();
  found = (await code.BrowserCamera.isAvailableAsync().catch(() => false)) ? code : null;
  return found;
}

/** The photo is a text as long as the picture. Moves between screens are recorded, so they carry a short address. */
async function shortAddressOf(address: string) {
  return URL.createObjectURL(await (await fetch(address)).blob());
}

/** The browser's camera. A computer without one offers the codes of the machines nearby, and a drawn photo. */
export function CameraView({ ref, ...props }: CameraViewProps) {
  const camera = useRef<CameraHandle>(null);
  const [live] = useState(found);
  useImperativeHandle(
    ref,
    () => ({
      takePhoto: async () => ({
        path: camera.current ? await shortAddressOf((await camera.current.takePhoto()).path) : await drawPhoto(),
      }),
    }),
    [],
  );
  return live ? <live.LiveCamera ref={camera} {...props} /> : <CameraStandIn {...props} />;
}

export const hasCameraPermission: CameraModule['hasCameraPermission'] = async () => {
  const camera = await lookForCamera();
  return !camera || (await camera.Camera.getCameraPermissionsAsync()).granted;
};

export const requestCameraPermission: CameraModule['requestCameraPermission'] = async () => {
  const camera = await lookForCamera();
  return !camera || (await camera.Camera.requestCameraPermissionsAsync()).granted;
};
