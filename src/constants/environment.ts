import Constants from 'expo-constants';

/** The settings a build can carry. `app.config.ts` copies them from the build's environment. */
export const SETTING_KEYS = [
  'ENV',
  'NEST_API_HOST',
  'NEST_WS_HOST',
  'CACHE_NEST_API_HOST',
  'WEB_HOST',
  'ZENDESK_API_TOKEN',
  'ZENDESK_API_HOST',
  'IOS_CODE_PUSH_DEPLOYMENT_KEY',
  'ANDROID_CODE_PUSH_DEPLOYMENT_KEY',
  'SQUARE_APPLICATION_ID',
  'AMPLITUDE_TOKEN',
  'AMPLITUDE_RAVO_LOG_TOKEN',
  'CODE_PUSH_FREQUENCY',
  'CONFIG_CAT_TOKEN',
  'JOB_AUTH_API_HOST',
  'JOB_API_HOST',
  'JOB_CLIENT_ID',
  'JOB_CLIENT_SECRET',
] as const;

export type SettingKey = (typeof SETTING_KEYS)[number];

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
