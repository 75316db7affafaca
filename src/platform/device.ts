/*
 * Tells a phone's id and name. A missing id rejects, so no caller goes on with an empty one, while
 * a missing name falls back to the model and then to a fixed word.
 */
import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { Platform } from 'react-native';
import type { DeviceModule } from './device.types';

export const getDeviceId: DeviceModule['getDeviceId'] = async () => {
  const id = Platform.OS === 'ios' ? await Application.getIosIdForVendorAsync() : Application.getAndroidId();
  // iOS answers nothing between a restart and the first unlock.
  if (!id) throw new Error('The device has no id yet.');
  return id;
};

export const getDeviceName: DeviceModule['getDeviceName'] = async () =>
  Device.deviceName ?? Device.modelName ?? 'unknown';
