import type { DeviceModule } from './device.types';
import { storage } from './storage.web';

const KEY = 'BROWSER_DEVICE_ID';

export const getDeviceId: DeviceModule['getDeviceId'] = async () => {
  const known = await storage.getItem(KEY);
  if (known) return known;
  // A phone that opens the local service by the computer's address has no `randomUUID`: that is for safe connections.
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(36)).join('');
  await storage.setItem(KEY, id);
  return id;
};

export const getDeviceName: DeviceModule['getDeviceName'] = async () => 'Browser';
