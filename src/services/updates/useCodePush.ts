import { useEffect, useState } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/appState';
import { downloadUpdate, restartWithUpdate, useDownloadProgress } from '@/platform/updates';
import type { BundleCheck } from './updateRules';

let isUpdatingInBackground = false;

/** Loads the bundle while the rider uses the app, and starts it when he next comes back to the app. */
async function updateInBackground() {
  if (isUpdatingInBackground) return;
  isUpdatingInBackground = true;
  // A download that fails is tried again with the next check.
  const isReady = await downloadUpdate().catch(() => false);
  isUpdatingInBackground = isReady;
  if (!isReady) return;
  let before = currentAppState();
  onAppStateChange((state) => {
    if (state === 'active' && before === 'background') restartWithUpdate().catch(() => {});
    if (state !== 'inactive') before = state;
  });
}

/** Runs the offered update: in the background, or in front of the rider once he has agreed to one that is forced. */
export function useCodePush(bundle: BundleCheck | undefined, isConfirmed: boolean) {
  const [run, setRun] = useState<'none' | 'loading' | 'installed' | 'failed'>('none');
  const progress = useDownloadProgress();

  useEffect(() => {
    if (!bundle?.isOffered) return;
    if (!bundle.isForced) updateInBackground();
    if (!bundle.isForced || !isConfirmed) return;
    setRun('loading');
    downloadUpdate()
      .then(async (isReady) => {
        if (isReady) await restartWithUpdate();
        setRun(isReady ? 'installed' : 'failed');
      })
      .catch(() => setRun('failed'));
  }, [bundle, isConfirmed]);

  return {
    downloadProgress: progress * 100,
    isLoading: run === 'loading',
    isSuccess: run === 'installed',
    isFailed: run === 'failed',
  };
}
