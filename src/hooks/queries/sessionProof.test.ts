/*
 * Follows a 401 from a read through the check of the token to what the rider notices. Rider 7 is
 * signed in before each test, the clock is moved by hand, and the outcome is read from the login
 * state, the recorded moves and the recorded toasts. A check answered with `INVALID_TOKEN` ends
 * the session; bare refusals, silence and other faults leave it standing.
 */
import { act } from '@testing-library/react-native';
import { AccessTokenManager, whileTokenMayChange } from '@/api/accessToken';
import { onQueryAndMutationError } from '@/api/errorChain';
import { NavigationService } from '@/navigation/NavigationService';
import type { ForwardMove } from '@/navigation/useAppNavigation';
import { useToastStore } from '@/stores/toastStore';
import { useUserStore } from '@/stores/userStore';
import { type Answer, fakeService, noAnswer, refusal } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useUserProfile } from './account';
import { useUserCurrentReservation } from './booking';
import { fetchAuth } from './session';

jest.useFakeTimers();

const AUTH = 'GET accounts/auth/';
const RESERVATION = 'GET reservation/current';
const PROFILE = 'GET accounts/get-user-profile';
const unauthorized = () => refusal('Unauthorized', 401);
/**
 * Hands out the answers one by one and repeats the last for good: given a refusal and a
 * reservation, the first call fails and the later ones succeed.
 */
const inTurn =
  (...answers: Answer[]) =>
  () =>
    answers.length > 1 ? answers.shift() : answers[0];

const moves: string[] = [];
const move = ((name: string) => void moves.push(name)) as ForwardMove;
NavigationService.setContainer({ navigate: move, replace: move, push: move });
const told: string[] = [];
useToastStore.setState({ toastInstance: { current: { show: (text) => told.push(text) } } });

beforeEach(async () => {
  // Emptied in place, because the fake container and the fake toast write to these very arrays.
  moves.length = 0;
  told.length = 0;
  await signIn({ id: 7 });
});
const isSignedIn = () => useUserStore.getState().user.isLogin;
const load = () => useUserCurrentReservation.fetch().catch((error) => error.message);

test('refused once with a good token, reads are made once more and nothing changes for the rider', async () => {
  const { requests } = fakeService({
    [AUTH]: { userId: 7 },
    [RESERVATION]: inTurn(unauthorized(), { id: 3, type: 'SCOOTER' }),
    [PROFILE]: inTurn(unauthorized(), { id: 7, username: 'Lin' }),
  });
  // Awaited only after `pass`: the fake clock stands still until then, and a repeat that waits for
  // a timer would not come.
  const reads = Promise.all([load(), useUserProfile.fetch()]);
  await pass(100);
  expect(await reads).toEqual([
    { id: 3, type: 'SCOOTER' },
    { id: 7, username: 'Lin' },
  ]);
  // Two reads were refused, yet they share a single check.
  expect(requests.filter(({ call }) => call.startsWith(AUTH))).toHaveLength(1);
  expect([isSignedIn(), moves, told]).toEqual([true, [], []]);
});

test('a read that a good token never gets ends as refused', async () => {
  const { requests } = fakeService({ [AUTH]: { userId: 7 }, [RESERVATION]: unauthorized() });
  const read = load();
  await pass(60_000);
  expect(await read).toBe('Unauthorized');
  // The read, the check and the read once more: a second refusal with a good token is final.
  expect(requests).toHaveLength(3);
  expect(isSignedIn()).toBe(true);
});

test.each([
  ['no answer', noAnswer()],
  ['an empty answer', ''],
  ['a fault told in a reply', { error: 'BUSY' }],
  ['one refusal', inTurn(unauthorized(), noAnswer())],
])('with %s about the token the session stands, and the check is repeated', async (_, answer) => {
  const { answers } = fakeService({ [AUTH]: answer, [RESERVATION]: unauthorized() });
  const read = load();
  await pass(20_000);
  expect(await read).toBe('Unauthorized');
  expect([isSignedIn(), moves]).toEqual([true, []]);

  // Nothing below asks for the reservation again. The check is repeated by itself, finds the token
  // good, and the reservation reaches the store.
  Object.assign(answers, { [AUTH]: { userId: 7 }, [RESERVATION]: { id: 3, type: 'SCOOTER' } });
  await pass(15_000);
  expect(useUserStore.getState().user.reservation).toEqual({ id: 3, type: 'SCOOTER' });
});

test('a check that is refused signs nobody out', async () => {
  fakeService({ [AUTH]: unauthorized() });
  await fetchAuth().catch(() => {});
  await pass(100);
  expect([isSignedIn(), moves]).toEqual([true, []]);
});

test('a session that the service has ended leads to a new sign-in', async () => {
  fakeService({ [AUTH]: { error: 'INVALID_TOKEN' } });
  // Reports the refusal directly, as a failed query would, so the check starts without a read.
  onQueryAndMutationError({ error: { statusCode: 401, message: 'Unauthorized' } });
  await pass(100);
  expect([isSignedIn(), moves, told]).toEqual([false, ['REGISTER_SCREEN'], ['登入逾期，請重新登入。']]);
  expect(await new AccessTokenManager().get()).toBeNull();
});

test('a service that refuses everything for minutes signs nobody out', async () => {
  const { answers } = fakeService({ [AUTH]: unauthorized(), [RESERVATION]: unauthorized() });
  // Not awaited: what counts is that the reservation still reaches the store within 30 s after
  // three minutes of refusals.
  void load();
  await pass(180_000);
  Object.assign(answers, { [AUTH]: { userId: 7 }, [RESERVATION]: { id: 3, type: 'SCOOTER' } });
  await pass(30_000);
  expect([isSignedIn(), moves]).toEqual([true, []]);
  expect(useUserStore.getState().user.reservation).toEqual({ id: 3, type: 'SCOOTER' });
});

test('the check waits while a write renews the token', async () => {
  const { requests } = fakeService({ [AUTH]: { userId: 7 } });
  let end = () => {};
  // `end` becomes the resolver of this write, which stays open until it is called. A refusal
  // reported meanwhile must not send a check, as the token may be about to change.
  void whileTokenMayChange(() => new Promise<void>((resolve) => (end = resolve)));
  onQueryAndMutationError({ error: { statusCode: 401, message: 'Unauthorized' } });
  await pass(1000);
  expect(requests).toEqual([]);
  await act(async () => end());
  await pass(100);
  expect(requests).toHaveLength(1);
});
