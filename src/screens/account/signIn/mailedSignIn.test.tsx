/*
 * Tests signing in, registering and changing an address by a mailed link, and the way back out of
 * these pages. The confirm page learns of the confirmation through a socket, by polling the
 * service or from the profile on return to the app, so the tests drive a fake socket, a fake app
 * state and prepared answers. Most of them end by comparing the recorded moves, some also the
 * stored token and the user store.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { setInternalErrorOpener } from '@/api/errorChain';
import { readEntry, writeEntry } from '@/api/queryClient';
import { PrimaryButton } from '@/components/PrimaryButton';
import { ScreenNames as S } from '@/constants/screenNames';
import type { UserInput } from '@/models/user';
import { showAlert } from '@/platform/alert';
import { secureStorage } from '@/platform/secureStorage';
import { routeStore } from '@/stores/routeStore';
import { useUserStore } from '@/stores/userStore';
import type { Answers } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { EmailVerifyConfirmScreen } from './EmailVerifyConfirmScreen';
import { EmailVerifyScreen } from './EmailVerifyScreen';
import { useRegisterGoBack } from './useRegisterGoBack';

/**
 * Each listener that registers wraps the function before it, so one call tells all of them, oldest
 * first, that the app was away. Unsubscribing does nothing here; the reset in beforeEach is what
 * drops listeners of earlier tests.
 */
let mockReturnToApp = () => {};
jest.mock('@/platform/appState', () => ({
  onAppActive: (listener: (wasAway: boolean) => void) => {
    const before = mockReturnToApp;
    mockReturnToApp = () => {
      before();
      listener(true);
    };
    return () => {};
  },
}));

jest.mock('@/platform/alert');

/**
 * Records every socket that is opened, so a test can fire its handlers by hand. None of them fires
 * on its own, except onclose after close().
 */
class FakeSocket {
  static opened: FakeSocket[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: () => void;
  constructor(readonly url: string) {
    FakeSocket.opened.push(this);
  }
  send() {}
  close() {
    // Put off by a timer, since a real socket also reports its closing only after close() has
    // returned.
    setTimeout(() => this.onclose?.());
  }
}

const EMAIL = 'rider@example.com';
const POLL = 'GET accounts/republish-login-data/';
/**
 * The reply of a confirmed mail; the user id is part of the token, so a test can tell whose token
 * was kept.
 */
const signedIn = (userId: number) => ({ accessToken: { id: `token of ${userId}` }, user: { userId } });

beforeEach(() => {
  mockReturnToApp = () => {};
  FakeSocket.opened = [];
  globalThis.WebSocket = FakeSocket as never;
});

type Opening = { isRegister?: boolean; isUpdate?: boolean; rider?: UserInput; answers?: Answers };

/**
 * Opens the confirm page, by default for a sign-in with nobody signed in.
 */
function open({ isRegister = false, isUpdate = false, rider, answers }: Opening = {}) {
  const route = { name: S.EMAIL_VERIFY_CONFIRM_SCREEN, params: { email: EMAIL, isRegister, isUpdate } };
  return openScreen(<EmailVerifyConfirmScreen route={route} />, { rider: rider ?? null, answers });
}

test('the first result counts, frames that say nothing do not', async () => {
  const answers = { 'GET accounts/auth/': { userId: 7 } };
  const { moves } = await open({ answers });
  const [socket] = FakeSocket.opened;
  expect(socket?.url).toContain('/?subscribe=login__rider%40example.com');
  // In turn: no JSON at all, JSON that is null, an object without data, and a token without an id.
  // None may throw or count as a sign-in.
  for (const data of ['hello', 'null', '{}', '{"data":{"accessToken":{}}}']) socket?.onmessage?.({ data });
  await pass();
  expect(moves).toEqual([]);

  // Both results arrive before the page gets time to react, so the second comes while the first is
  // still being handled; only rider 7 may be kept.
  for (const userId of [7, 8]) socket?.onmessage?.({ data: JSON.stringify({ data: signedIn(userId) }) });
  await pass();
  expect(moves).toEqual([[S.REGISTER_SCREEN]]);
  expect(useUserStore.getState().user.auth).toEqual({ accountId: 7, accessToken: 'token of 7' });
  expect(await new AccessTokenManager().get()).toBe('token of 7');
});

test('a phone that can’t keep the token says so and offers another mail', async () => {
  await open();
  // Set after opening, so the failure meets the first write that follows, the one for the token in
  // this message.
  jest.spyOn(secureStorage, 'setItem').mockRejectedValueOnce(new Error('locked'));
  FakeSocket.opened[0]?.onmessage?.({ data: JSON.stringify({ data: signedIn(7) }) });
  await pass(3000);
  expect(jest.mocked(showAlert).mock.calls).toMatchObject([
    [{ title: '登入/註冊失敗', buttons: [{ text: '重新傳送認證信' }] }],
  ]);
});

// The service gives the same refusal in both cases; only the address in the rider's profile
// differs. His own counts as done and leads to the settings, another's opens the dialog and leaves
// him on the page.
test.each([
  ['his own by now', EMAIL, [[S.MEMBER_SETTING_SCREEN]], false],
  ['somebody else’s', 'old@example.com', [], true],
])('a new address that exists already, and is %s', async (_, email, expected, isTaken) => {
  const UPDATE = 'POST accounts/require-email-verification-for-update-email';
  const route = { name: S.EMAIL_VERIFY_SCREEN, params: { isUpdateEmail: true } };
  const { moves } = await openScreen(<EmailVerifyScreen route={route} />, {
    rider: { id: 7, email },
    answers: { [UPDATE]: { error: 'EMAIL_EXISTS' } },
  });
  fireEvent.changeText(screen.getByLabelText('Email'), EMAIL);
  await press('下一步');
  expect(moves).toEqual(expected);
  expect(screen.queryByText(/已被註冊了/) !== null).toBe(isTaken);
});

test('once the socket is gone the service is asked, one read at a time and in silence', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  // Holds the resolver of the latest read, so the test decides when and how each one ends. Until
  // then the read hangs.
  let answer = (_: unknown) => {};
  const poll = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  const { requests, moves } = await open({ isRegister: true, answers: { [POLL]: poll } });
  // Compares only the beginning of the call, so anything that follows the path doesn't matter.
  const reads = () => requests.filter(({ call }) => call.startsWith(POLL)).length;

  act(() => FakeSocket.opened[0]?.onopen?.());
  await pass();
  await act(async () => mockReturnToApp());
  // While the socket is open, a return to the app must not start a read.
  expect(reads()).toBe(0);

  // Phones often find out only after the rider's return.
  act(() => FakeSocket.opened[0]?.onclose?.());
  await pass();
  expect(reads()).toBe(1);
  // The first read still hangs, so neither another return nor five more seconds may start a second
  // beside it.
  await act(async () => mockReturnToApp());
  await pass(5000);
  expect(reads()).toBe(1);

  // An error ends this read but not the waiting: a second later the next one is out. The same
  // holds for the empty reply below.
  answer(new Error('BUSY'));
  await pass(1000);
  expect(reads()).toBe(2);
  answer({});
  await pass(1000);
  answer({ publishedData: signedIn(9) });
  await pass(3000);
  // Three more seconds after the result the count is still 3, so polling has stopped.
  expect(reads()).toBe(3);
  expect(openDialog).not.toHaveBeenCalled();
  // This page was opened with isRegister, so it leads to the phone number; the first test, without
  // it, ends on the register screen.
  expect(moves).toEqual([[S.PHONE_NUMBER_VERIFY_SCREEN]]);
});

test('an address that was changed while the app was away is found on return', async () => {
  const rider = { id: 7, email: 'old@example.com' };
  // Both flags are set, as the address page does for an update; the move to the settings shows
  // that isUpdate decides.
  const { answers, moves } = await open({ isUpdate: true, isRegister: true, rider });
  await act(async () => mockReturnToApp());
  await pass(100);
  // The profile still has the old address, so the first return changes nothing.
  expect(moves).toEqual([]);
  expect(screen.queryByText('認證你的 Email')).not.toBeNull();

  // Differs from the awaited address in its capitals only, and must still be taken for the same.
  answers['GET accounts/get-user-profile'] = { ...rider, email: 'Rider@Example.com' };
  await act(async () => mockReturnToApp());
  await pass(100);
  expect(moves).toEqual([[S.MEMBER_SETTING_SCREEN]]);
});

/**
 * A hook runs only inside a component; this one offers nothing but the way back.
 */
const Leave = () => <PrimaryButton title="離開" onPress={useRegisterGoBack().handleRegisterGoBack} />;

// This rider has no verified mobile number, unlike the member in the next test, so leaving gives
// up his registration: user, cached card and token must all go.
test('an abandoned registration leaves nothing but the finished update check', async () => {
  const { moves } = await openScreen(<Leave />, { rider: { id: 7, email: EMAIL } });
  useUserStore.setState({ isAlreadyCheckedUpdate: true });
  writeEntry(['user', 'credit', 'card'], [{ id: 1 }]);
  await press('離開');

  expect(useUserStore.getState()).toMatchObject({ isAlreadyCheckedUpdate: true, user: { id: null, email: '' } });
  expect(readEntry(['user', 'credit', 'card'])).toBeUndefined();
  expect(await new AccessTokenManager().get()).toBeNull();
  expect(moves).toEqual([[S.REGISTER_SCREEN]]);
});

test.each([
  ['a member', { id: 7, email: EMAIL, mobileNumber: '0912345678', mobileNumberVerified: true }],
  ['whoever the service has not recognised yet', null],
])('back from the same pages %s stays signed in', async (_, rider) => {
  // Stored before the page opens, so that there is a token which leaving could wrongly remove.
  await new AccessTokenManager().set('stored');
  // The mail that this page waits for is opened.
  if (!rider) routeStore.previousRoutes = [{ name: S.EMAIL_VERIFY_CONFIRM_SCREEN, params: {} }];
  const { moves } = await openScreen(<Leave />, { rider });
  await press('離開');
  expect(await new AccessTokenManager().get()).not.toBeNull();
  // For the rider not yet recognised the id was null and stays so; his token alone shows that he
  // was not signed out.
  expect(useUserStore.getState().user.id).toBe(rider?.id ?? null);
  // It finds out who the rider is, and leads on.
  expect(moves).toEqual([[S.REGISTER_SCREEN]]);
});
