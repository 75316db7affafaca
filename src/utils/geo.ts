import { PlatformOS } from './platformOS';

export type Coordinate = { latitude: number; longitude: number };

const EARTH_RADIUS_KM = 6371;

const toRadians = (degrees: number) => (degrees * Math.PI) / 180;

/** Great-circle distance in kilometres between two points in degrees. */
export function computeDistance(latitude1: number, longitude1: number, latitude2: number, longitude2: number) {
  const [from, to] = [toRadians(latitude1), toRadians(latitude2)];
  const halfChord =
    Math.sin((to - from) / 2) ** 2 +
    Math.cos(from) * Math.cos(to) * Math.sin(toRadians(longitude2 - longitude1) / 2) ** 2;
  // Rounding may lead a hair past 1 for opposite points.
  return 2 * EARTH_RADIUS_KM * Math.asin(Math.min(1, Math.sqrt(halfChord)));
}

type Location = {
  lat: number;
  lng: number;
  /** Kilometres; 0 and none mean no limit. */
  effectiveRadius?: number;
};

/** The location nearest to a point, if asked so only among those whose radius reaches it. */
export function getNearestLocation(
  { latitude, longitude }: Coordinate,
  locations: Record<string, Location>,
  { inEffectiveRadius = false }: { inEffectiveRadius?: boolean } = {},
) {
  let nearest: { locationKey: string | null; distance: number } = {
    locationKey: null,
    distance: Number.MAX_SAFE_INTEGER,
  };
  for (const [locationKey, { lat, lng, effectiveRadius }] of Object.entries(locations)) {
    const distance = computeDistance(lat, lng, latitude, longitude);
    if (inEffectiveRadius && distance > (effectiveRadius || Number.MAX_SAFE_INTEGER)) continue;
    if (distance < nearest.distance) nearest = { locationKey, distance };
  }
  return nearest;
}

/** Opens the way to a place in the phone's own map app: on foot on iPhones, from where the phone is on Android. */
export function getNavigateToCoordUrl(from: Coordinate, to: Coordinate) {
  const { isIos, isAndroid } = new PlatformOS();
  const [start, goal] = [from, to].map(({ latitude, longitude }) => `${latitude},${longitude}`);
  if (isIos) return `comgooglemaps://?directionsmode=walking&saddr=${start}&daddr=${goal}`;
  if (isAndroid) return `google.navigation:?q=${goal}`;
  return getWayPageUrl(from, to);
}

/** The way between two places as a web page, which every phone can open. */
export const getWayPageUrl = (from: Coordinate, to: Coordinate) =>
  `https://www.google.com/maps/dir/?api=1&travelmode=walking&origin=${from.latitude},${from.longitude}&destination=${to.latitude},${to.longitude}`;

/** Whether a point lies inside a ring of corners, the first of which may or may not be repeated at the end. */
export function isInArea({ latitude, longitude }: Coordinate, corners: Coordinate[]) {
  let isInside = false;
  let before = corners.at(-1);
  for (const corner of corners) {
    // Each side that a line from the point to the north meets changes between outside and inside.
    if (before && corner.longitude > longitude !== before.longitude > longitude) {
      const share = (longitude - corner.longitude) / (before.longitude - corner.longitude);
      if (latitude < corner.latitude + share * (before.latitude - corner.latitude)) isInside = !isInside;
    }
    before = corner;
  }
  return isInside;
}

/** What the service keeps under a location's key. Some of its tables write the first "-" of a key as "_". */
export function regionsOf<Region>(regions: Record<string, Region[]>, locationKey: string): Region[] {
  const name = [locationKey, locationKey.replace('-', '_')].find((key) => Object.hasOwn(regions, key));
  return (name === undefined ? undefined : regions[name]) ?? [];
}

/** The codes of the locations to which a station belongs: "A-B_07" → A and B. */
export const getStationNumberLocations = (stationNumber: string) => (stationNumber.split('_')[0] ?? '').split('-');
