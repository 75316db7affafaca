/*
 * Tells whether the store has a newer version than the installed one. On iOS it asks Apple's
 * look-up for the given country; elsewhere it reads a small JSON document, if an address for it is
 * configured. Both answers go through the same comparison, where a missing version means that no
 * update is needed. A failed request, a bad status or a time-out rejects instead.
 */
import * as Application from 'expo-application';
import { Platform } from 'react-native';
import { EnvConfig } from '@/constants/environment';
import type { StoreVersion, StoreVersionModule } from './storeVersion.types';

const TIMEOUT_MS = 15_000;

/** Compares number by number: 3.10 is newer than 3.9. */
export function isNewerVersion(candidate: string, installed: string) {
  // A part that is no number counts as 0, so "3.2.1-beta" is read as 3.2.0 and an empty version as
  // 0.
  const [newer, older] = [candidate, installed].map((version) => version.split('.').map((part) => Number(part) || 0));
  const length = Math.max(newer?.length ?? 0, older?.length ?? 0);
  for (let index = 0; index < length; index++) {
    const difference = (newer?.[index] ?? 0) - (older?.[index] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}

async function readJson(address: string): Promise<unknown> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), TIMEOUT_MS);
  try {
    const response = await fetch(address, { signal: abort.signal });
    if (!response.ok) throw new Error(`The store's version can't be read: ${response.status}`);
    // The await matters: without it the timer would be cleared before the body has arrived, and a
    // stalled body would never time out.
    return await response.json();
  } finally {
    clearTimeout(timer);
  }
}

function judge(version: string | undefined, storeUrl: string | undefined): StoreVersion {
  return { isNeeded: !!version && isNewerVersion(version, getInstalledVersion()), storeUrl };
}

export const getInstalledVersion: StoreVersionModule['getInstalledVersion'] = () =>
  Application.nativeApplicationVersion ?? '';

export const checkStoreVersion: StoreVersionModule['checkStoreVersion'] = async (country) => {
  const appId = encodeURIComponent(Application.applicationId ?? '');
  if (Platform.OS === 'ios') {
    const answer = await readJson(`https://itunes.apple.com/${country}/lookup?bundleId=${appId}`);
    // With an empty list `app` is undefined, and the result has neither a need nor an address.
    const [app] = (answer as { results?: { version?: string; trackViewUrl?: string }[] }).results ?? [];
    return judge(app?.version, app?.trackViewUrl);
  }
  // Google offers no look-up; the operator publishes {"version": "3.2.1"} at an address of its own.
  const address = EnvConfig.ANDROID_STORE_VERSION_URL;
  if (!address) return { isNeeded: false };
  const { version } = (await readJson(address)) as { version?: string };
  return judge(version, `https://play.google.com/store/apps/details?id=${appId}`);
};
