import type { MapMarker, MapProps, MapRest, Place } from './map.types';

/** Both forms of the map work these out alike. */

export const ZOOM = { farthest: 8, nearest: 21 };

const TILE = 256;
const MERCATOR_LIMIT = 85;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** What a map of that size shows, north up. */
export function regionAt({ latitude, longitude }: Place, zoom: number, size: { width: number; height: number }) {
  const degreesPerPoint = 360 / (TILE * 2 ** zoom);
  const scale = Math.cos(radians(Math.min(Math.abs(latitude), MERCATOR_LIMIT)));
  return {
    latitude,
    longitude,
    latitudeDelta: size.height * degreesPerPoint * scale,
    longitudeDelta: size.width * degreesPerPoint,
  };
}

/** The markers in sight and half a screen around: the others would only cost time. */
export function markersNear(markers: MapMarker[], region: MapRest['region']) {
  return markers.filter(
    ({ place }) =>
      Math.abs(place.latitude - region.latitude) <= region.latitudeDelta &&
      Math.abs(place.longitude - region.longitude) <= region.longitudeDelta,
  );
}

/** Finer than this a camera's place is not told. */
const TOLERANCE = 1e-4;
const between = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

/** Where a map belongs that has come to rest outside its bounds; null: it is inside. */
export function placeInside(center: Place, bounds: MapProps['bounds']): Place | null {
  if (!bounds) return null;
  const { northEast, southWest } = bounds;
  const latitude = between(center.latitude, southWest.latitude, northEast.latitude);
  const longitude = between(center.longitude, southWest.longitude, northEast.longitude);
  const away = Math.max(Math.abs(latitude - center.latitude), Math.abs(longitude - center.longitude));
  return away > TOLERANCE ? { latitude, longitude } : null;
}
