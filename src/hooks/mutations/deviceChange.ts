import type { User } from '@/models/user';
import { storage } from '@/platform/storage';
import { parseJsonText } from '@/utils/jsonText';

type Rider = Pick<User, 'auth' | 'boundDeviceImei' | 'remainingDeviceChangeCount'>;
/** The phone that the account was bound to when the change began, and the changes that were left then. */
type BegunChange = { from: string | null; remaining: number };

const keyOf = ({ auth }: Pick<Rider, 'auth'>) => `BEGUN_DEVICE_CHANGE__${auth.accountId}`;
const remainingOf = ({ remainingDeviceChangeCount }: Rider) => remainingDeviceChangeCount ?? 0;

/**
 * Kept until the device is bound, also when the rider signs out or the app is closed half-way: the service may count a
 * change whose answer never arrives.
 */
export function noteDeviceChange(rider: Rider) {
  const begun: BegunChange = { from: rider.boundDeviceImei ?? null, remaining: remainingOf(rider) };
  return storage.setItem(keyOf(rider), JSON.stringify(begun));
}

export const forgetDeviceChange = (rider: Pick<Rider, 'auth'>) => storage.removeItem(keyOf(rider));

/** The rider has spent a change of device without getting it: the next try must not cost another. */
export async function hasUnusedDeviceChange(rider: Rider) {
  const begun = parseJsonText<BegunChange | null>(await storage.getItem(keyOf(rider)), null);
  return begun !== null && begun.from === (rider.boundDeviceImei ?? null) && remainingOf(rider) < begun.remaining;
}
