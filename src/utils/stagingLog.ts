import { Environment } from '@/constants/environment';

/** A console line that only staging builds write. Never hand it a token or personal data. */
export function stagingLogTracking(...values: unknown[]) {
  if (new Environment().isStaging) console.log(...values);
}
