/*
 * Finds, downloads and starts new bundles through expo-updates, in that order. Where updates are
 * off, the check gives null, the download false, and the restart does nothing.
 */
import * as Updates from 'expo-updates';
import { Platform } from 'react-native';
import { EnvConfig } from '@/constants/environment';
import type { Bundle, UpdatesModule } from './updates.types';

/** In a development build every call to the update service throws. */
const canUpdate = Updates.isEnabled && !__DEV__;

function bundleOf(manifest: object | undefined): Bundle {
  const { metadata } = (manifest ?? {}) as { metadata?: Bundle };
  // A manifest without metadata, or none at all, gives a bundle whose label is undefined.
  return { label: metadata?.label };
}

export const checkForUpdate: UpdatesModule['checkForUpdate'] = async () => {
  if (!canUpdate) return null;
  const channel =
    Platform.OS === 'ios' ? EnvConfig.IOS_CODE_PUSH_DEPLOYMENT_KEY : EnvConfig.ANDROID_CODE_PUSH_DEPLOYMENT_KEY;
  // Has to come before the check, whose request carries this header. Without a configured value no
  // override is set.
  if (channel) Updates.setUpdateRequestHeadersOverride({ 'expo-channel-name': channel });
  const offer = await Updates.checkForUpdateAsync();
  return offer.isAvailable ? bundleOf(offer.manifest) : null;
};

/**
 * null stands for the bundle built into the app, and also for updates being off.
 */
export const getRunningBundle: UpdatesModule['getRunningBundle'] = () =>
  canUpdate && !Updates.isEmbeddedLaunch ? bundleOf(Updates.manifest) : null;

export const downloadUpdate: UpdatesModule['downloadUpdate'] = async () =>
  canUpdate && (await Updates.fetchUpdateAsync()).isNew;

/**
 * The library gives no progress while nothing is being downloaded; that reads as 0.
 */
export const useDownloadProgress: UpdatesModule['useDownloadProgress'] = () =>
  Updates.useUpdates().downloadProgress ?? 0;

export const restartWithUpdate: UpdatesModule['restartWithUpdate'] = async () => {
  if (canUpdate) await Updates.reloadAsync();
};
