import { useMemo } from 'react';
import { cancelEntries } from '@/api/queryClient';
import { isAwaited } from '@/hooks/queries/locations';
import { useLocationSettings, useWarningSection } from '@/hooks/queries/queryHooks';
import { useGeoLocation, useKnownPosition } from '@/hooks/queries/userQueryHooks';
import { getNearestLocation } from '@/utils/geo';
import { useIsLate } from './useIsLate';

/** The operator's location nearest to the last known position; no fix is taken for it. */
export function useNearestLocationKey() {
  const settings = useLocationSettings();
  const { position, isAwaited: isPositionAwaited } = useKnownPosition();
  const isLoading = isAwaited(settings) || isPositionAwaited;
  const coords = position?.coords;
  const locations = settings.data;
  return useMemo(() => {
    if (isLoading || !coords) return { locationKey: undefined, location: undefined, isLoading };
    const { locationKey } = getNearestLocation(coords, locations);
    return { locationKey, location: locationKey === null ? undefined : locations[locationKey], isLoading };
  }, [isLoading, coords, locations]);
}

/** Where riders must take care around here, and whether that is known: "none" is an answer too. */
export function useNearestLocationWarningSection() {
  const { locationKey, isLoading: isLocating } = useNearestLocationKey();
  const { refetch: reloadSettings } = useLocationSettings();
  const sections = useWarningSection(locationKey);
  const isLoading = isLocating || sections.isLoading;
  const { isLate, waitAgain } = useIsLate(isLoading);
  const position = useGeoLocation();
  const reload = async () => {
    waitAgain();
    if (locationKey) return sections.refetch();
    if (!position.data?.coords) {
      // A question that was never answered would hold up the next one.
      await cancelEntries(useGeoLocation.key());
      void position.refetch();
    }
    return reloadSettings();
  };
  return {
    warningSection: sections.data,
    isLoading: isLoading && !isLate,
    // Without a position there is no "around here". With one, but without any location, the settings were not read.
    hasFailed: isLate || (!isLoading && (locationKey === null || (sections.isError && sections.data.length === 0))),
    reload: () => void reload(),
  };
}
