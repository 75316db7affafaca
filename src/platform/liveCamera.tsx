import { CameraView } from 'expo-camera';
import { useImperativeHandle, useRef } from 'react';
import { useLatest } from '@/utils/useLatest';
import { wait } from '@/utils/wait';
import type { CameraViewProps, Photo } from './camera.types';

const QR_ONLY = { barcodeTypes: ['qr' as const] };
const PATIENCE_MS = 10_000;

/** Some cameras never answer. */
async function silence(): Promise<never> {
  await wait(PATIENCE_MS);
  throw new Error('The camera does not answer.');
}

/** A real camera, on a phone or in a browser. */
export function LiveCamera({ ref, style, isTorchOn = false, onCode }: CameraViewProps) {
  const camera = useRef<CameraView>(null);
  const state = useRef<'STARTING' | 'READY' | 'FAILED'>('STARTING');
  // The browser's reader keeps the first function that it was given.
  const latestOnCode = useLatest(onCode);

  useImperativeHandle(ref, () => {
    const shoot = async (until: number): Promise<Photo> => {
      try {
        if (state.current === 'STARTING') throw new Error('The camera is not ready.');
        const picture = await camera.current?.takePictureAsync({ quality: 0.7, exif: false, imageType: 'jpg' });
        if (!picture) throw new Error('The camera has gone.');
        return { path: picture.uri };
      } catch (error) {
        // A rider in a hurry presses before the camera has a picture.
        if (state.current === 'FAILED' || !camera.current || Date.now() > until) throw error;
        await wait(200);
        return shoot(until);
      }
    };
    return { takePhoto: () => Promise.race([shoot(Date.now() + PATIENCE_MS), silence()]) };
  }, []);

  return (
    <CameraView
      ref={camera}
      style={style}
      facing="back"
      flash="on"
      enableTorch={isTorchOn}
      barcodeScannerSettings={QR_ONLY}
      onBarcodeScanned={onCode && (({ data }) => latestOnCode.current?.(data))}
      onCameraReady={() => {
        state.current = 'READY';
      }}
      onMountError={() => {
        state.current = 'FAILED';
      }}
    />
  );
}
