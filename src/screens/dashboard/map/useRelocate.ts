import { useCallback } from 'react';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { Place } from '@/platform/map.types';

const maps = new Set<(rider: Place) => void>();

/** For the map: is told where the rider is each time somebody asks for it. */
export function onRelocate(show: (rider: Place) => void) {
  maps.add(show);
  return () => {
    maps.delete(show);
  };
}

type Fix = { canGetLocation?: boolean; coords?: Partial<Place> };

export function placeOfFix(fix: Fix | undefined): Place | null {
  const { latitude, longitude } = fix?.coords ?? {};
  return fix?.canGetLocation && latitude != null && longitude != null ? { latitude, longitude } : null;
}

/**
 * For buttons that lead the map back to the rider. A fix serves for a minute, so the map can't wait for another one:
 * it moves whenever asked, to the last known place when no fix comes.
 */
export function useRelocate() {
  const { refetch } = useGeoLocation();
  return useCallback(async () => {
    const rider = placeOfFix((await refetch()).data);
    if (!rider) return;
    for (const show of maps) show(rider);
  }, [refetch]);
}
