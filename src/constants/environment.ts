import Constants from 'expo-constants';
import type settingTexts from './settings.json';

/** Every setting that a build can carry, named like its environment variable. */
export type SettingKey = keyof typeof settingTexts;

const settings = (Constants.expoConfig?.extra?.settings ?? {}) as Partial<Record<SettingKey, string>>;

/** What this build was configured with. Only the app's root writes to it: the version that it was started with. */
export const EnvConfig: Partial<Record<SettingKey, string>> & { version: string } = {
  version: '0.0.1',
  ...settings,
};

/** Which deployment this build belongs to; a production build is none of the three. */
export class Environment {
  readonly env = EnvConfig.ENV;

  get isLocal() {
    return this.env === 'local';
  }

  get isDev() {
    return this.env === 'dev';
  }

  get isStaging() {
    return this.env === 'staging';
  }
}
