import { wait } from '@/utils/wait';
import type { AssertSameRider } from './defineMutation';

const TRIES = 3;
const TRY_AGAIN_MS = 1000;
/** A time-out has cost the rider as much already: then no other try begins. */
const PATIENCE_MS = 15_000;

/**
 * Part of a write: a request that must not be left undone. One that does harm when it is done twice says after which
 * errors it `mayRepeat`.
 */
export async function persistently<Result>(
  request: () => Promise<Result>,
  assertSameRider: AssertSameRider,
  mayRepeat: (error: unknown) => boolean = () => true,
) {
  const end = Date.now() + PATIENCE_MS;
  for (let triesLeft = TRIES; ; triesLeft--) {
    try {
      return await request();
    } catch (error) {
      if (triesLeft <= 1 || Date.now() >= end || !mayRepeat(error)) throw error;
    }
    await wait(TRY_AGAIN_MS);
    assertSameRider();
  }
}
