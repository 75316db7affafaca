import Constants from 'expo-constants';
import type { StoreVersionModule } from './storeVersion.types';

export const getInstalledVersion: StoreVersionModule['getInstalledVersion'] = () => Constants.expoConfig?.version ?? '';

// No store stands between a page and its reader.
export const checkStoreVersion: StoreVersionModule['checkStoreVersion'] = async () => ({ isNeeded: false });
