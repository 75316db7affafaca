import { useCallback } from 'react';
import { AdvertisementManager } from '@/models/advertisement';
import type { AdvertisementRecord } from '@/models/records/option';
import { isScreenName } from '@/navigation/linkRules';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import type { Destination } from './useOpenPersonalNotification';

/** Where an advertisement leads; null for one that names no screen of this app, perhaps of a later one. */
function advertisementDestinationOf({ target }: Pick<AdvertisementRecord, 'target'>): Destination | null {
  if (target?.type === AdvertisementManager.getAdvertisementRedirectTypes().LINK) {
    return target.url ? { address: target.url } : null;
  }
  return isScreenName(target?.screen) ? { screen: target.screen, params: target.params ?? {} } : null;
}

/** Goes where an advertisement leads: to a screen, or to an address outside the app. */
export function useOpenAdvertisement() {
  const { navigate } = useAppNavigation();
  return useCallback(
    (advertisement: Pick<AdvertisementRecord, 'target'>) => {
      const destination = advertisementDestinationOf(advertisement);
      if (!destination) return;
      if ('screen' in destination) navigate(destination.screen, destination.params);
      // An advertisement that nothing on the phone can open is no trouble of the rider's.
      else openAddress(destination.address).catch(console.warn);
    },
    [navigate],
  );
}
