import './codeReader';

export { Camera, CameraView as BrowserCamera } from 'expo-camera';
export { LiveCamera } from './liveCamera';
