/*
 * Checks at which changes of the session the traces of a rider are removed. Each case sets up a
 * session, runs one change and counts the calls of the three mocked removals.
 */
import { AccessTokenManager } from '@/api/accessToken';
import { deleteAllPhotos } from '@/platform/photo';
import { deletePushToken } from '@/platform/push';
import { clearWebData } from '@/platform/webData';
import { fakeService } from '@/testing/fakeService';
import { beginSession, endSession, fetchAuth } from './session';

jest.mock('@/platform/photo');
jest.mock('@/platform/push', () => ({ deletePushToken: jest.fn(async () => {}) }));
jest.mock('@/platform/webData', () => ({ clearWebData: jest.fn(async () => {}) }));

const REMOVALS = [deleteAllPhotos, deletePushToken, clearWebData];
const tokens = new AccessTokenManager();
const member = { 'GET accounts/auth/': { userId: 7 }, 'GET user-meta/get-self': [], 'POST accounts/keep-login': {} };
/**
 * The later key wins: everything is as for the member, but the check of the session is refused.
 */
const expired = { ...member, 'GET accounts/auth/': { error: 'INVALID_TOKEN' } };

// The columns are the name, the service's replies, whether rider 7 is signed in beforehand, the
// change itself, and how often each removal has to run.
test.each<[string, Record<string, unknown>, boolean, () => Promise<unknown>, number]>([
  ['a rider signs out', member, true, endSession, 1],
  ['another rider signs in over him', member, true, () => beginSession('of rider 8', 8), 1],
  ['a start finds his session over', expired, false, fetchAuth, 1],
  ['a start finds him signed in', member, false, fetchAuth, 0],
  ['a visitor signs in', member, false, () => beginSession('of rider 7', 7), 0],
])('once %s, what he left is removed, and nobody waits for it', async (_, answers, isSignedIn, end, times) => {
  fakeService(answers);
  // Ends what the case before left behind, so each case begins signed out, with just the old
  // token.
  await endSession();
  await tokens.set('old');
  if (isSignedIn) await fetchAuth();
  // The `endSession` of the preparation may have called the removals as well; only calls from here
  // on count.
  for (const removal of REMOVALS) jest.mocked(removal).mockClear();
  // These promises never end. A change that waited for them would hang until the test times out.
  jest.mocked(deletePushToken).mockReturnValue(new Promise(() => {}));
  jest.mocked(clearWebData).mockReturnValue(new Promise(() => {}));
  // Only the removals matter here, so a change that rejects is let through.
  await end().catch(() => {});
  for (const removal of REMOVALS) expect(removal).toHaveBeenCalledTimes(times);
});
