import { RiderLeft } from '@/api/errorRecord';
import { getSessionNumber } from './storeCleaner';

/** The session of this moment, for work that takes time and must not reach the next rider. */
export function holdSession() {
  const session = getSessionNumber();
  const isSameRider = () => session === getSessionNumber();
  const assertSameRider = () => {
    if (!isSameRider()) throw new RiderLeft();
  };
  return { isSameRider, assertSameRider };
}
