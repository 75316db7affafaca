/*
 * Serves the app's camera: the view is the live camera, the permission comes from Expo, cut down
 * to a yes or no.
 */
import { Camera } from 'expo-camera';
import type { CameraModule } from './camera.types';
import { LiveCamera } from './liveCamera';

export const CameraView: CameraModule['CameraView'] = LiveCamera;

/**
 * Only reads the present state; the system's question comes with the request below.
 */
export const hasCameraPermission: CameraModule['hasCameraPermission'] = async () =>
  (await Camera.getCameraPermissionsAsync()).granted;

export const requestCameraPermission: CameraModule['requestCameraPermission'] = async () =>
  (await Camera.requestCameraPermissionsAsync()).granted;
