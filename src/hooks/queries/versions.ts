import { accountApi } from '@/api/accountApi';
import type { AppConfig } from '@/models/records/option';
import { checkStoreVersion, getInstalledVersion } from '@/platform/storeVersion';
import { checkForUpdate, getRunningBundle } from '@/platform/updates';
import { parseJsonText } from '@/utils/jsonText';
import { defineQuery } from './defineQuery';

export const useAppConfig = defineQuery({
  key: ['app', 'config'],
  read: async () => parseJsonText<AppConfig>((await accountApi.getAppConfig()).data?.[0]?.value, {}),
});

export const useCurrentAppVersion = defineQuery({
  key: ['current', 'app', 'version'],
  read: async () => getInstalledVersion(),
  load: 'once',
});

/** Whether the app has to be updated in its store. */
export const useCheckAppVersion = defineQuery({
  key: ['version', 'app'],
  read: () => checkStoreVersion('tw'),
  load: 'once',
  when: (enabled?: unknown) => enabled,
});

/** The bundle that the update service offers, or null. */
export const useCheckBundleVersion = defineQuery({
  key: ['version', 'bundle', 'check'],
  read: () => checkForUpdate(),
  load: 'once',
  when: (enabled?: unknown) => enabled,
});

/** The bundle that runs; null for the one that came with the app. */
export const useBundleVersion = defineQuery({
  key: ['version', 'bundle'],
  read: async () => getRunningBundle(),
  load: 'once',
});
