import * as SecureStore from 'expo-secure-store';
import type { KeyValueStorage } from './storage.types';

// Push messages and reminders may wake the app before the rider has unlocked the phone again.
const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

/** The keychain or keystore. On iOS it outlives the app: what lies in it may come from an earlier install. */
export const secureStorage: KeyValueStorage = {
  getItem: (key) => SecureStore.getItemAsync(key, options),
  setItem: (key, value) => SecureStore.setItemAsync(key, value, options),
  removeItem: (key) => SecureStore.deleteItemAsync(key, options),
};
