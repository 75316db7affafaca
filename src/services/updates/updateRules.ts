import type { StoreVersion } from '@/platform/storeVersion.types';
import { PlatformOS } from '@/utils/platformOS';

/** Set by the operators: by platform and installed app version, the bundle numbers below which a bundle is too old. */
export type ForcedUpdates = Partial<Record<'ios' | 'android', Record<string, number[] | undefined>>>;

/** Whether the running bundle is too old to go on with. The bundle that came with the app has no label. */
export function getIsForceUpdateCodePush(appVersion: string | undefined, label = 'v0', forced?: ForcedUpdates | null) {
  const numbers = forced?.[new PlatformOS().isIos ? 'ios' : 'android']?.[appVersion ?? ''];
  const oldestAllowed = Array.isArray(numbers) ? numbers.at(-1) : undefined;
  return oldestAllowed !== undefined && Number(label.replace('v', '')) < oldestAllowed;
}

/** What the update service has, and what has to happen to it. */
export type BundleCheck = { isOffered: boolean; isForced: boolean };

export type Checks = {
  /** Undefined until the store has answered, or has failed to. */
  store?: StoreVersion;
  /** Undefined until the update service has answered, or has failed to. */
  bundle?: BundleCheck;
  /** The rider has waited long enough in this run of the app: nothing holds him up any more but the store. */
  hasGivenUp: boolean;
};

/**
 * Where the rider stands: held by the store's newer version, asked to load a bundle, waiting for an answer, or free.
 * A required store update has no way around it.
 */
export function stepOfChecks({ store, bundle, hasGivenUp }: Checks): 'storeUpdate' | 'bundleUpdate' | 'wait' | 'free' {
  if (store?.isNeeded) return 'storeUpdate';
  if (bundle?.isForced && !hasGivenUp) return 'bundleUpdate';
  return store && bundle ? 'free' : 'wait';
}
