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
