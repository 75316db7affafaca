import type { Position, PositionModule } from './position.types';

export const takePosition: PositionModule['takePosition'] = ({ timeoutMs, maximumAgeMs }) =>
  new Promise<Position>((resolve, reject) => {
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

/** A browser asks when the first fix is taken, so taking one is how to ask. */
export const requestPositionPermission: PositionModule['requestPositionPermission'] = async () => {
  try {
    await takePosition({ timeoutMs: 15_000, maximumAgeMs: 60_000 });
    return 'granted';
  } catch (error) {
    return (error as { code: number }).code === 1 ? 'denied' : 'granted';
  }
};

export const hasPositionPermission: PositionModule['hasPositionPermission'] = async () =>
  (await navigator.permissions.query({ name: 'geolocation' })).state === 'granted';
