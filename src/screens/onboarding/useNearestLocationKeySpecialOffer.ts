import { useMemo } from 'react';
import { isAwaited } from '@/hooks/queries/locations';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import { useKnownPosition } from '@/hooks/queries/userQueryHooks';
import type { LocationSettings } from '@/models/records/option';
import { type Coordinate, getNearestLocation } from '@/utils/geo';

/** The nearest location whose special offers reach this far; one without a radius reaches everywhere. */
export function nearestSpecialOffer(position: Coordinate, settings: LocationSettings) {
  const locations = Object.entries(settings).map(([key, { lat, lng, localSpecialOfferEffectiveRadius }]) => [
    key,
    { lat, lng, effectiveRadius: localSpecialOfferEffectiveRadius },
  ]);
  return getNearestLocation(position, Object.fromEntries(locations), { inEffectiveRadius: true }).locationKey;
}

/** By the last known position: no fix is taken for it. */
export function useNearestLocationKeySpecialOffer() {
  const settings = useLocationSettings();
  const { position, isAwaited: isPositionAwaited } = useKnownPosition();
  const isLoading = isAwaited(settings) || isPositionAwaited;
  const coords = position?.coords;
  const locations = settings.data;
  const nearest = useMemo(
    () => (coords && locations ? nearestSpecialOffer(coords, locations) : null),
    [coords, locations],
  );
  return { locationKey: isLoading ? null : nearest, isLoading };
}
