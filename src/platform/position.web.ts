import { inTime } from '@/utils/inTime';
import type { Position, PositionError, PositionModule } from './position.types';

/** How long a rider may leave the browser's question open before the app goes on without an answer. */
const PATIENCE_MS = 15_000;
const FRESH_MS = 60_000;

/** Taken to ask for the permission. Whoever asked takes a fix next, and a second one in a row may not come. */
let askedFix: Position | null = null;

export const takePosition: PositionModule['takePosition'] = ({ timeoutMs, maximumAgeMs, onLate }) => {
  const known = askedFix;
  askedFix = null;
  if (known && Date.now() - known.timestamp <= maximumAgeMs) return Promise.resolve(known);

  const fix = new Promise<Position>((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords, timestamp }) =>
        resolve({
          coords: { latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy },
          timestamp,
        }),
      // The browser's codes 1 to 3 are the app's own.
      ({ code, message }) => reject({ code, message }),
      { timeout: timeoutMs, maximumAge: maximumAgeMs },
    );
  });
  // The browser's own time-out rests for as long as its question is open.
  const error = (): PositionError => ({ code: 3, message: 'Nobody has answered the question for the position.' });
  return inTime(fix, { ms: timeoutMs, error, onLate });
};

/** A browser asks when the first fix is taken, so taking one is how to ask. */
export const requestPositionPermission: PositionModule['requestPositionPermission'] = async () => {
  if (await hasPositionPermission().catch(() => false)) return 'granted';
  try {
    askedFix = await takePosition({ timeoutMs: PATIENCE_MS, maximumAgeMs: FRESH_MS });
    return 'granted';
  } catch (error) {
    const { code } = error as PositionError;
    return code === 1 ? 'denied' : code === 3 ? 'unanswered' : 'granted';
  }
};

export const hasPositionPermission: PositionModule['hasPositionPermission'] = async () =>
  (await navigator.permissions.query({ name: 'geolocation' })).state === 'granted';
