/*
 * Drives the socket host through sign-ins, lost connections and returns to the foreground, with a
 * fake `WebSocket`, a fake token service and fake time. Each socket that the host opens lands in
 * `sockets`, and its address carries the token it was opened with, so the list shows how often and
 * with which token the host connected. Every test begins signed out, with the host already
 * rendered.
 */
import { act, render } from '@testing-library/react-native';
import { useLoadingStore } from '@/stores/loadingStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance } from '@/stores/userStore';
import { fakeService } from '@/testing/fakeService';
import { pass } from '@/testing/time';
import { defineSocket } from './defineSocket';
import { SocketHost } from './SocketHost';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use such outer variables only if
 * their names begin with `mock`.
 */
const mockReturns = new Set<(wasAway: boolean) => void>();
jest.mock('@/platform/appState', () => ({
  onAppActive: (listener: (wasAway: boolean) => void) => {
    mockReturns.add(listener);
    return () => mockReturns.delete(listener);
  },
}));
const comeBack = () =>
  act(async () => {
    // A copy, because a Set also visits listeners that are added during the loop, should one of
    // them make the host subscribe anew.
    for (const listener of [...mockReturns]) listener(true);
  });

/**
 * Stays connecting (0) until a test calls `turn` with 1 for open or 3 for closed. `close` does
 * nothing, so no close event follows from it.
 */
class FakeSocket {
  readyState = 0;
  onopen?: (event: object) => void;
  onclose?: (event: object) => void;
  constructor(readonly url: string) {
    sockets.push(this);
  }
  send() {}
  close() {}
  turn(readyState: 1 | 3) {
    this.readyState = readyState;
    return act(async () => (readyState === 1 ? this.onopen?.({}) : this.onclose?.({})));
  }
}

const sockets: FakeSocket[] = [];
const last = () => sockets.at(-1) as FakeSocket;
const useQuietSocket = defineSocket(() => ({ channels: [], messages: {} }));

const signIn = (accountId: number | null) =>
  act(async () => transformUserInstance('auth')({ accountId, accessToken: accountId ? 't' : '' }));
const isCovered = () => useLoadingStore.getState().loadingState.length > 0;

beforeEach(async () => {
  jest.useFakeTimers();
  globalThis.WebSocket = FakeSocket as never;
  sockets.length = 0;
  let count = 0;
  fakeService({ 'GET accounts/get-one-time-token': () => ({ token: `token-${++count}` }) });
  await signIn(null);
  await render(<SocketHost name="quiet" useSocket={useQuietSocket} />);
});
afterEach(() => jest.useRealTimers());

test('opens for whoever is signed in, and anew for another rider', async () => {
  await pass(60_000);
  expect(sockets).toHaveLength(0);
  await signIn(7);
  await pass();
  await last().turn(1);
  await signIn(8);
  await pass();
  expect(sockets.map(({ url }) => url.split('=')[1])).toEqual(['token-1', 'token-2']);
});

test('a service that is gone is asked more and more seldom, and no more after signing out', async () => {
  await signIn(7);
  await pass();
  // Each new socket is closed within a second, so only the growing waits space the attempts: more
  // than five, but fewer than eleven in two minutes.
  for (let second = 0; second < 120; second++) {
    if (last().readyState !== 3) await last().turn(3);
    await pass(1000);
  }
  expect(sockets.length).toBeGreaterThan(5);
  expect(sockets.length).toBeLessThan(11);

  await signIn(null);
  sockets.length = 0;
  await pass(120_000);
  expect(sockets).toHaveLength(0);
});

test('an attempt that hangs is given up, and anew when the rider comes back', async () => {
  await signIn(7);
  await pass(14_000);
  expect(sockets).toHaveLength(1);
  await pass(1000);
  await pass(2000);
  expect(sockets).toHaveLength(2);
  // The second socket is still connecting, so the return starts another attempt at once instead of
  // waiting for this one.
  await comeBack();
  await pass();
  expect(sockets).toHaveLength(3);

  await last().turn(1);
  // Now the socket is open and younger than five minutes, so the same return leaves it alone.
  await comeBack();
  await pass(60_000);
  expect(sockets).toHaveLength(3);
});

test('a connection from long before the phone slept is opened anew, without covering the app', async () => {
  await signIn(7);
  await pass();
  await last().turn(1);
  // Ten minutes are past the five for which an opening is trusted after a sleep, so the socket is
  // replaced although it still counts as open.
  await pass(600_000);
  await comeBack();
  await pass();
  expect(sockets).toHaveLength(2);
  expect(isCovered()).toBe(false);
});

test('a token that was asked for before signing out opens no socket of the next rider', async () => {
  const answers: ((reply: object) => void)[] = [];
  fakeService({ 'GET accounts/get-one-time-token': () => new Promise((resolve) => answers.push(resolve)) });
  await signIn(7);
  await act(async () => StoreCleanerInvoker.clear());
  await signIn(8);
  await pass();
  // The first rider's effect has been cleaned up by now, so its `isWanted` is false and the late
  // token is dropped.
  answers[0]?.({ token: 'old' });
  answers[1]?.({ token: 'new' });
  await pass();
  expect(sockets.map(({ url }) => url.split('=')[1])).toEqual(['new']);
});

test('a lost connection covers the app for three seconds at most, once', async () => {
  await signIn(7);
  await pass();
  await last().turn(3);
  // This socket closed without having opened, so there was no connection to lose.
  expect(isCovered()).toBe(false);
  await pass(1500);

  // From here on no token arrives, so no new socket can end the covering early; the three-second
  // timer has to.
  fakeService({ 'GET accounts/get-one-time-token': () => new Promise(() => {}) });
  await last().turn(1);
  await last().turn(3);
  expect(isCovered()).toBe(true);
  await pass(3000);
  expect(isCovered()).toBe(false);
});
