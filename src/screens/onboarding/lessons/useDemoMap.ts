import { useMemo } from 'react';
import { INITIAL_COORDINATE } from '@/constants/app';
import { isAwaited } from '@/hooks/queries/locations';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import { useGeoLocation, useMapRegions } from '@/hooks/queries/userQueryHooks';
import type { MapArea } from '@/platform/map.types';
import { Colors } from '@/styles/colors';
import { getNearestLocation, regionsOf } from '@/utils/geo';

/** Covers the country and the sea around it. */
const BOX = [
  { latitude: 30, longitude: 130 },
  { latitude: 15, longitude: 130 },
  { latitude: 15, longitude: 110 },
  { latitude: 30, longitude: 110 },
];

export const DIM_LAYER: MapArea = {
  key: 'dim',
  corners: BOX,
  fill: 'rgba(0,0,0,0.3)',
  line: Colors.TRANSPARENT,
  lineWidth: 0,
};

/** The location that the lessons' maps show, with its riding areas as holes in a mask of that fill. */
export function useDemoMap(fill: string) {
  const settings = useLocationSettings();
  const position = useGeoLocation();
  const regions = useMapRegions();
  const coords = position.data?.coords;
  const locations = settings.data;

  const { locationKey, centre } = useMemo(() => {
    const nearest = getNearestLocation(coords ?? INITIAL_COORDINATE, locations).locationKey;
    const location = nearest === null ? undefined : locations[nearest];
    return {
      locationKey: nearest,
      centre: location ? { latitude: location.lat, longitude: location.lng } : INITIAL_COORDINATE,
    };
  }, [coords, locations]);

  const areRegionsKnown = !isAwaited(regions) && !(regions.isError && Object.keys(regions.data).length === 0);
  const regionRecord = regions.data;
  const mask = useMemo<MapArea[]>(
    () =>
      areRegionsKnown
        ? [
            {
              key: 'mask',
              corners: BOX,
              holes: locationKey === null ? [] : regionsOf(regionRecord, locationKey),
              fill,
              line: Colors.PRIMARY_1,
              lineWidth: 4,
            },
          ]
        : [],
    [areRegionsKnown, regionRecord, locationKey, fill],
  );

  return {
    /** null until it is known, and where the operator names no locations. */
    locationKey,
    centre,
    mask,
    /** Of all locations; null until they are known. */
    regions: areRegionsKnown ? regionRecord : null,
    haveRegionsFailed: !areRegionsKnown && !isAwaited(regions),
    reloadRegions: () => void regions.refetch(),
  };
}
