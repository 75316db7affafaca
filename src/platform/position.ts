/*
 * Takes one position fix through expo-location and reports a refusal, a time-out or a failed fix
 * under its own code number. A known position that is recent enough is returned at once; otherwise
 * a new fix runs against the time-out. The check before a fix and the rider's answer to the
 * question use the same test of precision.
 */
import * as Location from 'expo-location';
import { inTime } from '@/utils/inTime';
import type { Position, PositionError, PositionModule } from './position.types';

const failure = (code: number, message: string): PositionError => ({ code, message });

export const takePosition: PositionModule['takePosition'] = async ({ timeoutMs, maximumAgeMs, onLate }) => {
  if (!(await hasPositionPermission())) throw failure(1, 'Location permission was not granted.');
  const recent = await Location.getLastKnownPositionAsync({ maxAge: maximumAgeMs });
  if (recent) return recent as Position;

  const fix = Location.getCurrentPositionAsync({ mayShowUserSettingsDialog: false }) as Promise<Position>;
  try {
    // The library has no time-out of its own.
    return await inTime(fix, {
      ms: timeoutMs,
      error: () => failure(3, 'Location request timed out.'),
      onLate,
    });
  } catch (error) {
    // The error made above for the time-out goes on as it is. A rejection with another code
    // becomes 2 and keeps its text.
    if ((error as PositionError).code === 3) throw error;
    throw failure(2, error instanceof Error ? error.message : String(error));
  }
};

/** Android riders may allow an approximate position only. Bookings and bills go by the true one. */
const isPrecise = ({ android }: Location.LocationPermissionResponse) => !android || android.accuracy === 'fine';

export const requestPositionPermission: PositionModule['requestPositionPermission'] = async () => {
  const answer = await Location.requestForegroundPermissionsAsync();
  // An approximate grant needs a word of its own: its `status` is "granted" too, yet takePosition
  // would refuse it with code 1.
  return answer.granted && !isPrecise(answer) ? 'approximate' : answer.status;
};

export const hasPositionPermission: PositionModule['hasPositionPermission'] = async () => {
  const answer = await Location.getForegroundPermissionsAsync();
  return answer.granted && isPrecise(answer);
};
