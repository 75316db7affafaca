/*
 * Plays the session's check, sign-in and logout against a fake service whose answers are keyed by
 * method and path. A typical case stores a token, sets the answers, runs `checkAuth` or
 * `fetchAuth`, and compares the pair that comes back and the token left in storage. The race cases
 * let an answer itself change the stored token, or hold it back, so that the rider leaves or
 * another one arrives at an exact step.
 */
import { renderHook } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { readEntry, writeEntry } from '@/api/queryClient';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { fakeService, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { beginSession, checkAuth, fetchAuth, useCheckAuth, userLogout } from './session';

const tokens = new AccessTokenManager();
const AUTH = 'GET accounts/auth/';
const KEEP = 'POST accounts/keep-login';
const META = 'GET user-meta/get-self';
/** The service tells so of a fault of its own. */
const FAULT = { error: 'Unhandled exception' };
/**
 * The answers of an untroubled check. Cases spread it and spoil one call, so `next` in a result
 * shows that keep-login got through, and `old` that the former token was kept.
 */
const good = { [AUTH]: { userId: 7 }, [META]: [], [KEEP]: { token: { id: 'next' } } };

// The columns after the answers are the pair, or the data of the error, and the token left in
// storage. `INVALID_TOKEN` inside a reply empties the storage. A keep-login rejected with 401 does
// not: `prolong` turns the rejection into null, finds no dead token in it and goes on with `old`.
test.each([
  ['a good token', good, { accountId: 7, accessToken: 'next' }, 'next'],
  ['a token that the check refuses', { ...good, [AUTH]: { error: 'INVALID_TOKEN' } }, 'INVALID_TOKEN', null],
  ['a check without an answer', { ...good, [AUTH]: {} }, 'Unhandled exception', 'old'],
  ['a check of a service in trouble', { ...good, [AUTH]: { error: 'BUSY' } }, 'Unhandled exception', 'old'],
  ['its keep-login', { ...good, [KEEP]: { error: 'BUSY' } }, { accountId: 7, accessToken: 'old' }, 'old'],
  ['a check that breaks off', { ...good, [AUTH]: FAULT }, 'Unhandled exception', 'old'],
  ['keep-login that breaks off', { ...good, [KEEP]: FAULT }, { accountId: 7, accessToken: 'old' }, 'old'],
  ['keep-login refused inside a reply', { ...good, [KEEP]: { error: 'INVALID_TOKEN' } }, 'INVALID_TOKEN', null],
  // One slow or broken moment must not sign the rider out in mid-ride.
  ['keep-login that fails', { ...good, [KEEP]: refusal('BUSY') }, { accountId: 7, accessToken: 'old' }, 'old'],
  [
    'keep-login refused',
    { ...good, [KEEP]: refusal('Unauthorized', 401) },
    { accountId: 7, accessToken: 'old' },
    'old',
  ],
  ['metadata without an answer', { ...good, [META]: noAnswer() }, { accountId: 7, accessToken: 'next' }, 'next'],
  ['an empty keep-login', { ...good, [KEEP]: '' }, { accountId: 7, accessToken: 'old' }, 'old'],
  ['keep-login without a token', { ...good, [KEEP]: { ok: true } }, { accountId: 7, accessToken: 'old' }, 'old'],
])('%s', async (_, answers, expected, stored) => {
  await tokens.set('old');
  fakeService(answers);
  const result = await checkAuth().catch((error) => error.data);
  expect(result).toEqual(expected);
  expect(await tokens.get()).toBe(stored);
});

test('a visitor is not asked about', async () => {
  await tokens.set('');
  const { requests } = fakeService(good);
  expect(await checkAuth()).toEqual({ accountId: null, accessToken: '' });
  expect(requests).toEqual([]);
});

test('the token of a changed e-mail address is taken over once, even if its row stays behind', async () => {
  await tokens.set('old');
  const row = [{ metaKey: 'update_token', metaValue: 'fresh', createdAt: '' }];
  // Keep-login is refused so that it can't hide which token was chosen: with `next` handed out,
  // both checks would answer the same. The refused delete leaves the row for the second check.
  fakeService({
    ...good,
    [META]: row,
    [KEEP]: refusal('BUSY'),
    'DELETE user-meta/delete-self-by-key': refusal('BUSY'),
  });
  expect(await checkAuth()).toEqual({ accountId: 7, accessToken: 'fresh' });
  // The row still says `fresh`, but the first check has remembered that value as taken over, so it
  // can't push out `newer`.
  await tokens.set('newer');
  expect(await checkAuth()).toEqual({ accountId: 7, accessToken: 'newer' });
});

test('silent settings hold a start up for 4 s at most', async () => {
  await tokens.set('old');
  fakeService({ ...good, [META]: () => new Promise(() => {}) });
  jest.useFakeTimers();
  const checked = checkAuth();
  await jest.advanceTimersByTimeAsync(5000);
  jest.useRealTimers();
  // Runs on the real clock: a check that still waits loses this race after 500 ms and fails the
  // comparison, instead of hanging the test.
  const late = new Promise((resolve) => setTimeout(resolve, 500, 'late'));
  expect(await Promise.race([checked, late])).toEqual({ accountId: 7, accessToken: 'next' });
});

test('a session that is dead already can be left', async () => {
  await tokens.set('old');
  fakeService({ 'POST accounts/logout': refusal('Unauthorized', 401) });
  expect(await userLogout()).toBeNull();
});

test('a check that ends after the rider has signed out stores nothing', async () => {
  await tokens.set('old');
  fakeService({
    ...good,
    // The token goes while keep-login is under way, so `replace` no longer finds `old`, and
    // `checkAuth` starts again without a token. Storing `next` regardless would sign the rider in
    // again.
    [KEEP]: async () => {
      await tokens.remove();
      return { token: { id: 'next' } };
    },
  });
  expect(await checkAuth()).toEqual({ accountId: null, accessToken: '' });
  expect(await tokens.get()).toBeNull();
});

test.each([
  ['the check', AUTH, { error: 'INVALID_TOKEN' }],
  ['the metadata', META, [{ metaKey: 'update_token', metaValue: 'left for the former rider', createdAt: '' }]],
  ['keep-login', KEEP, refusal('Unauthorized', 401)],
])('whoever signs in while %s of the former rider is under way stays signed in', async (_, call, answer) => {
  await tokens.set('old');
  const { answers } = fakeService({ ...good });
  answers[call] = async () => {
    await tokens.set('of rider 8');
    // This overwrites the running handler as well, so the second round of `checkAuth` gets plain
    // answers for rider 8 and isn't interrupted again.
    Object.assign(answers, { ...good, [AUTH]: { userId: 8 }, [KEEP]: { token: { id: 'next of 8' } } });
    return answer;
  };
  expect(await checkAuth()).toEqual({ accountId: 8, accessToken: 'next of 8' });
  expect(await tokens.get()).toBe('next of 8');
});

test('who signs in after a session that the service ended finds nothing of the former rider', async () => {
  await tokens.set('old');
  fakeService(good);
  await fetchAuth();
  writeEntry(['user', 'cards'], ['his card']);
  useMachinesStore.setState({ rentingScooterId: 5 });
  // 7 follows 7 here, so nothing is forgotten; only the change to 8 below clears the cards and the
  // store.
  await fetchAuth();
  expect(readEntry(['user', 'cards'])).toEqual(['his card']);

  fakeService({ ...good, [AUTH]: { userId: 8 } });
  expect(await fetchAuth()).toEqual({ accountId: 8, accessToken: 'next' });
  expect(readEntry(['user', 'cards'])).toBeUndefined();
  expect(useMachinesStore.getState().rentingScooterId).toBeNull();
  expect(useUserStore.getState().user.auth.accountId).toBe(8);
});

test.each([
  ['ends well', () => ({ userId: 7 })],
  ['finds its token refused', () => ({ error: 'INVALID_TOKEN' })],
  ['is lost', () => lostConnection()],
])('a rider who signs in while the check of the former one %s is checked for himself', async (_, answer) => {
  const { answers } = fakeService(good);
  await tokens.set('of rider 7');
  await fetchAuth();
  transformUserInstance()({ id: 7, mobileNumber: '0912345678', userCards: [{ id: 1 } as never] });
  useUserStore.setState({ isAlreadyCheckedUpdate: true });

  let finish = () => {};
  answers[AUTH] = () => new Promise((resolve) => (finish = () => resolve(answer())));
  const former = fetchAuth();
  // Lets the check send its request with rider 7's token. Without this wait `beginSession` could
  // come first, and no former check would be under way.
  await new Promise(setImmediate);
  await beginSession('of rider 8', 8);
  const { user, isAlreadyCheckedUpdate } = useUserStore.getState();
  expect(user).toMatchObject({ auth: { accountId: 8 }, mobileNumber: undefined, userCards: [] });
  expect(user.id).toBeNull();
  expect(isAlreadyCheckedUpdate).toBe(true);

  // Set before the release: the former check looks at the stored token again once its answer is
  // there, and its repeat must find rider 8's answers.
  Object.assign(answers, { ...good, [AUTH]: { userId: 8 }, [KEEP]: { token: { id: 'next of 8' } } });
  finish();
  expect(await former).toEqual({ accountId: 8, accessToken: 'next of 8' });
  expect(useUserStore.getState().user.auth).toEqual({ accountId: 8, accessToken: 'next of 8' });
});

test('a copy of the check has all that the check has', () => {
  // Spreading copies own enumerable properties only, so the hook has to return its members as
  // such.
  const { result } = renderHook(() => ({ ...useCheckAuth() }));
  expect(Object.keys(result.current)).toEqual(expect.arrayContaining(['data', 'isFetching', 'error', 'refetch']));
});
