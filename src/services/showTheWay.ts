import { INITIAL_COORDINATE } from '@/constants/app';
import { openAddress } from '@/platform/links';
import { type Coordinate, getNavigateToCoordUrl, getWayPageUrl } from '@/utils/geo';

const orInitial = (place: Partial<Coordinate> | undefined): Coordinate => ({
  latitude: place?.latitude || INITIAL_COORDINATE.latitude,
  longitude: place?.longitude || INITIAL_COORDINATE.longitude,
});

/** In the phone's own map app, or in the browser of a phone that has none. */
export async function showTheWay(rider: Partial<Coordinate> | undefined, place: Partial<Coordinate>) {
  const way = [orInitial(rider), orInitial(place)] as const;
  try {
    await openAddress(getNavigateToCoordUrl(...way));
  } catch {
    await openAddress(getWayPageUrl(...way)).catch(console.warn);
  }
}
