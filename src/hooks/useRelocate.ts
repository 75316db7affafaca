import { useCallback } from 'react';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { Place } from '@/platform/map.types';

/** `begin`: somebody has asked where the rider is. `show`: there; that can take long. */
type Follower = { begin: () => void; show: (rider: Place) => void };
const maps = new Set<Follower>();

export function onRelocate(map: Follower) {
  maps.add(map);
  return () => {
    maps.delete(map);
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
    for (const map of maps) map.begin();
    const rider = placeOfFix((await refetch()).data);
    if (!rider) return;
    for (const map of maps) map.show(rider);
  }, [refetch]);
}
