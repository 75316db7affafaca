import type { DeviceModule } from './device.types';
import { storage } from './storage.web';

const KEY = 'BROWSER_DEVICE_ID';

export const getDeviceId: DeviceModule['getDeviceId'] = async () => {
  const known = await storage.getItem(KEY);
  if (known) return known;
  const id = crypto.randomUUID();
  await storage.setItem(KEY, id);
  return id;
};

export const getDeviceName: DeviceModule['getDeviceName'] = async () => 'Browser';
