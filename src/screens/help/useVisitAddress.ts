import { useState } from 'react';
import { useBundleVersion, useCheckAuth, useUserProfile } from '@/hooks/queries/userQueryHooks';
import type { User } from '@/models/user';
import { getInstalledVersion } from '@/platform/storeVersion';
import { useUserStore } from '@/stores/userStore';

/** What customer service is told without being asked. */
export type Known = { user: User; appVersion: string; bundleLabel: string | undefined };

/**
 * The address of a page on which the rider writes: built once for each visit, as soon as all that goes into it is known
 * or can't be read. null: not yet.
 */
export function useVisitAddress(addressOf: (known: Known) => string) {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const isSessionAwaited = useCheckAuth().isLoading;
  const isProfileAwaited = useUserProfile(accountId).isLoading;
  const { data: bundle, isLoading: isBundleAwaited } = useBundleVersion();
  const [address, setAddress] = useState<string | null>(null);

  if (!address && !isSessionAwaited && !isProfileAwaited && !isBundleAwaited) {
    const { user } = useUserStore.getState();
    setAddress(addressOf({ user, appVersion: getInstalledVersion(), bundleLabel: bundle?.label }));
  }
  return address;
}
