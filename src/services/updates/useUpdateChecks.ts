import { useEffect, useRef, useState } from 'react';
import { removeEntries } from '@/api/queryClient';
import {
  useAppConfig,
  useBundleVersion,
  useCheckAppVersion,
  useCheckBundleVersion,
  useCurrentAppVersion,
} from '@/hooks/queries/versions';
import type { AppConfig } from '@/models/records/option';
import type { StoreVersion } from '@/platform/storeVersion.types';
import { useLatest } from '@/utils/useLatest';
import { useAppActive } from '../useAppActive';
import { type BundleCheck, type ForcedUpdates, getIsForceUpdateCodePush } from './updateRules';

const orNothing = <T>(read: Promise<T>) => read.catch(() => undefined);

async function checkBundle(readConfig: () => Promise<AppConfig>): Promise<BundleCheck> {
  const appVersion = await orNothing(useCurrentAppVersion.fetch());
  const [offered, running, config] = await Promise.all([
    orNothing(useCheckBundleVersion.fetch()),
    orNothing(useBundleVersion.fetch()),
    orNothing(readConfig()),
  ]);
  const forced = config?.forceUpdateCodePush as ForcedUpdates | undefined;
  return {
    isOffered: !!offered,
    isForced: !!offered && getIsForceUpdateCodePush(appVersion, running?.label, forced),
  };
}

/** The operator's settings let the rider in: while the splash stands there is time to read them. */
function useConfigOfStart() {
  const early = useRef<Promise<AppConfig>>(undefined);
  useEffect(() => {
    early.current = useAppConfig.fetchQuietly();
    early.current.catch(() => {
      // Read again when the checks are due.
    });
  }, []);
  return useRef(() => {
    const known = early.current;
    // The next sign-in may be days later.
    early.current = undefined;
    return known ? known.catch(() => useAppConfig.fetch()) : useAppConfig.fetch();
  }).current;
}

/**
 * Asks the store and the update service each time that it becomes due: after the splash, and again after a logout.
 * Until there is an answer, every return to the app asks the store anew, also when the rider was let in without one.
 */
export function useUpdateChecks(isDue: boolean) {
  const [store, setStore] = useState<StoreVersion>();
  const [bundle, setBundle] = useState<BundleCheck>();
  const [isAskingStore, setIsAskingStore] = useState(false);
  const readConfig = useConfigOfStart();
  const round = useRef(0);
  const hasBegun = round.current > 0;
  const isOpen = useLatest(isDue || (hasBegun && (!store || !bundle || store.isNeeded)));

  const askStore = useRef(async () => {
    const asked = round.current;
    setIsAskingStore(true);
    const answer = await orNothing(useCheckAppVersion.fetch());
    if (asked !== round.current) return;
    setIsAskingStore(false);
    // A store that can't be reached now doesn't take back what it has asked for. The copy tells the rider again.
    setStore((known) => answer ?? { isNeeded: false, ...known });
  });

  // Before anybody acts on them: what was answered last time says nothing about now.
  const [wasDue, setWasDue] = useState(isDue);
  if (isDue !== wasDue) {
    setWasDue(isDue);
    if (isDue) {
      setStore(undefined);
      setBundle(undefined);
    }
  }

  useEffect(() => {
    if (!isDue) return;
    const asked = ++round.current;
    askStore.current();
    checkBundle(readConfig).then((answer) => {
      if (asked === round.current) setBundle(answer);
    });
  }, [isDue, readConfig]);

  useAppActive({
    onAppActivated: () => {
      if (!isOpen.current) return;
      useCurrentAppVersion.fetch();
      removeEntries(useCheckAppVersion.key());
      askStore.current();
    },
  });
  return { store, bundle, isAsking: isDue && (isAskingStore || !store || !bundle) };
}
