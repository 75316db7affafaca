/*
 * Tests how the register screen leads a rider on, whether from a known profile, a stored session
 * or a fresh Google sign-in. Each test opens the screen against prepared service answers, lets
 * time pass and compares the recorded moves; several also check that no loading state covers the
 * screen. The answers object is changed in mid-test to let a failing service recover.
 */
import { useEffect, useState } from 'react';
import { setInternalErrorOpener } from '@/api/errorChain';
import { ScreenNames as S } from '@/constants/screenNames';
import { fetchAuth } from '@/hooks/queries/session';
import { googleSignInClient } from '@/platform/signIn';
import { useLoadingStore } from '@/stores/loadingStore';
import { useUserStore } from '@/stores/userStore';
import { lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { RegisterScreen } from './RegisterScreen';

/**
 * Jest lifts jest.mock above the other statements and lets its factory use outer variables only if
 * their names begin with "mock". The arrow in takePosition puts off reading this one until the
 * call.
 */
const mockFix = jest.fn();
jest.mock('@/platform/position', () => ({
  requestPositionPermission: async () => 'granted',
  hasPositionPermission: async () => true,
  takePosition: () => mockFix(),
}));
const PROFILE = 'GET accounts/get-user-profile';
const rider = { id: 7, mobileNumber: '0912345678', mobileNumberVerified: true };
const isCovered = () => useLoadingStore.getState().loadingState.length > 0;

beforeEach(() => useUserStore.setState({ isAlreadyCheckedUpdate: true }));

test('a signed-in rider goes on without waiting for his position', async () => {
  // A promise that never settles: if the screen awaited the position, it would never move on.
  mockFix.mockImplementation(() => new Promise(() => {}));
  const { moves } = await openScreen(<RegisterScreen />, { rider });
  await pass(100);
  expect(mockFix).toHaveBeenCalled();
  expect([isCovered(), moves]).toEqual([false, [[S.DETECT_DEVICE_BIND_SCREEN]]]);
});

/** One by one: what a second brings is rendered before the next one. */
async function letGoBy(seconds: number) {
  for (let second = 0; second < seconds; second++) await pass(1000);
}

test.each([
  ['GET accounts/auth/', lostConnection()],
  ['GET accounts/auth/', ''],
  [PROFILE, lostConnection()],
  [PROFILE, new Error('BUSY')],
])('a stored session is asked about, uncovered, until %s has an answer', async (call, answer) => {
  mockFix.mockResolvedValue({ coords: { latitude: 24.8, longitude: 121 } });
  // The computed key comes last on purpose: where the case is about the profile, its answer
  // replaces the good one above.
  const { answers, moves } = await openScreen(<RegisterScreen />, {
    rider: {},
    answers: { [PROFILE]: rider, 'GET user-meta/get-self': noAnswer(), [call]: answer },
  });
  // He doesn't sign in anew after all.
  jest.spyOn(googleSignInClient, 'signIn').mockResolvedValue({ type: 'cancelled', data: null });
  await press('使用 Google 登入／註冊');
  await letGoBy(20);
  // After twenty seconds of failed checks the screen must neither be covered nor have moved.
  expect([isCovered(), moves]).toEqual([false, []]);
  // Nothing is pressed after this point, so the move below proves that the screen asks again by
  // itself.
  Object.assign(answers, { [PROFILE]: rider, 'GET accounts/auth/': { userId: 7 } });
  await letGoBy(15);
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
});

/** The app's own check runs while the splash is shown. */
function AppStart() {
  const [isChecked, setIsChecked] = useState(false);
  useEffect(() => {
    const end = () => setIsChecked(true);
    // Success and failure both end the wait, so RegisterScreen mounts only once the first check
    // has settled.
    fetchAuth().then(end, end);
  }, []);
  return isChecked && <RegisterScreen />;
}

test('a check that failed at the start of the app is told once', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  mockFix.mockResolvedValue({ coords: { latitude: 24.8, longitude: 121 } });
  const { moves, answers } = await openScreen(<AppStart />, {
    rider: {},
    answers: { 'GET accounts/auth/': refusal('DOWN', 500) },
  });
  await pass(10_000);
  expect([isCovered(), moves]).toEqual([false, []]);
  // The app's check and the screen's own meet the same refusal, yet the dialog may open only once.
  expect(openDialog).toHaveBeenCalledTimes(1);
  Object.assign(answers, { [PROFILE]: rider, 'GET accounts/auth/': { userId: 7 } });
  await pass(40_000);
  // One more second lets whatever arrived at the end of the forty be rendered.
  await pass(1000);
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
});

test('a sign-in with Google leads on by itself', async () => {
  mockFix.mockResolvedValue({ coords: { latitude: 24.8, longitude: 121 } });
  // Stands in for the provider's dialog, which can't open in a test; `as never` spares the full
  // shape of its answer.
  jest.spyOn(googleSignInClient, 'signIn').mockResolvedValue({ type: 'success', data: { idToken: 'x' } } as never);
  const { moves } = await openScreen(<RegisterScreen />, {
    rider: null,
    answers: {
      'POST accounts/sign-in-with-google': { token: { id: 'new' } },
      'GET accounts/auth/': { userId: 7 },
      [PROFILE]: rider,
    },
  });
  useUserStore.setState({ isAlreadyCheckedUpdate: true });
  await press('使用 Google 登入／註冊');
  // One press gives exactly one move: the new token, the auth answer and the profile follow
  // without further input.
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
});
