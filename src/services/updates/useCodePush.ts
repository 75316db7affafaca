import { useEffect, useState } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import { onAppActive } from '@/platform/appState';
import { downloadUpdate, restartWithUpdate, useDownloadProgress } from '@/platform/updates';
import type { BundleCheck } from './updateRules';

let isUpdatingInBackground = false;

/** Elsewhere a rider may be coming back from the mail app, from LINE Pay or from a provider's sign-in. */
const NOTHING_TO_LOSE: string[] = [ScreenNames.DASHBOARD_SCREEN, ScreenNames.GUEST_DASHBOARD_SCREEN];

/** Loads the bundle while the rider uses the app, and starts it when he next comes back to the map. */
async function updateInBackground() {
  if (isUpdatingInBackground) return;
  isUpdatingInBackground = true;
  // A download that fails is tried again with the next check.
  const isReady = await downloadUpdate().catch(() => false);
  isUpdatingInBackground = isReady;
  if (!isReady) return;
  onAppActive((wasAway) => {
    if (wasAway && NOTHING_TO_LOSE.includes(NavigationService.getCurrentRouteName())) {
      restartWithUpdate().catch(() => {
        // The bundle is used from the next start on.
      });
    }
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
