import { useEffect, useMemo, useState } from 'react';
import { isAwaited } from '@/hooks/queries/locations';
import { useLocationSettings, useWarningSection } from '@/hooks/queries/queryHooks';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { getNearestLocation } from '@/utils/geo';

/** The operator's location nearest to the last known position; no fix is taken for it. */
export function useNearestLocationKey() {
  const settings = useLocationSettings();
  const position = useGeoLocation();
  const isLoading = isAwaited(settings) || position.isLoading;
  const coords = position.data?.coords;
  const locations = settings.data;
  return useMemo(() => {
    if (isLoading || !coords) return { locationKey: undefined, location: undefined, isLoading };
    const { locationKey } = getNearestLocation(coords, locations);
    return { locationKey, location: locationKey === null ? undefined : locations[locationKey], isLoading };
  }, [isLoading, coords, locations]);
}

/** A system that waits for its own question about the position answers later, or never. */
const PATIENCE_MS = 15_000;

function useIsLate(isLoading: boolean) {
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    setIsLate(false);
    if (!isLoading) return;
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isLoading]);
  return isLoading && isLate;
}

/** Where riders must take care around here, and whether that is known: "none" is an answer too. */
export function useNearestLocationWarningSection() {
  const { locationKey, isLoading: isLocating } = useNearestLocationKey();
  const { refetch: reloadSettings } = useLocationSettings();
  const sections = useWarningSection(locationKey);
  const isLoading = isLocating || sections.isLoading;
  const isLate = useIsLate(isLoading);
  return {
    warningSection: sections.data,
    isLoading: isLoading && !isLate,
    // Without a position there is no "around here". With one, but without any location, the settings were not read.
    hasFailed: isLate || (!isLoading && (locationKey === null || (sections.isError && sections.data.length === 0))),
    reload: () => void (locationKey ? sections.refetch() : reloadSettings()),
  };
}
