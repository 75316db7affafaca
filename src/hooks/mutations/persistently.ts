import { accountApi } from '@/api/accountApi';
import { USER_META_KEYS } from '@/constants/app';
import type { AssertSameRider } from './defineMutation';
import { orCodeError, replyOf } from './replies';

const TRIES = 3;
const TRY_AGAIN_MS = 1000;

/** Part of a write: a request that must not be left undone, and that does no harm when it is done twice. */
export async function persistently<Result>(request: () => Promise<Result>, assertSameRider: AssertSameRider) {
  for (let triesLeft = TRIES; ; triesLeft--) {
    try {
      return await request();
    } catch (error) {
      if (triesLeft <= 1) throw error;
    }
    await new Promise((resolve) => setTimeout(resolve, TRY_AGAIN_MS));
    assertSameRider();
  }
}

/** Where a pause is noted: without it nothing resumes. */
export const deletePause = () => replyOf(accountApi.deleteUserMetaByKey(USER_META_KEYS.RESUME_CONTRACT), orCodeError);
