import { act, render, renderHook, screen } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { setInternalErrorOpener } from '@/api/errorChain';
import { queryClient, writeEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { fakeService } from '@/hooks/mutations/fakeService';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { hasAskedForMail, rememberAskedMail } from './askedMails';
import { EmailVerifyConfirmScreen } from './EmailVerifyConfirmScreen';
import { useRegisterGoBack } from './useRegisterGoBack';

const mockMoves = { setOptions: jest.fn(), navigate: jest.fn(), replace: jest.fn(), reset: jest.fn() };
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => mockMoves }));
let mockReturnToApp = () => {};
jest.mock('@/platform/appState', () => ({
  currentAppState: () => 'active',
  onAppStateChange: (listener: (state: string) => void) => {
    const before = mockReturnToApp;
    mockReturnToApp = () => {
      before();
      listener('background');
      listener('active');
    };
    return () => {};
  },
}));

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
    setTimeout(() => this.onclose?.());
  }
}

const EMAIL = 'rider@example.com';
const POLL = 'GET accounts/republish-login-data/';
const signIn = (userId: number) => ({ accessToken: { id: `token of ${userId}` }, user: { userId } });
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

jest.useFakeTimers();
beforeEach(() => {
  jest.clearAllMocks();
  mockReturnToApp = () => {};
  FakeSocket.opened = [];
  globalThis.WebSocket = FakeSocket as never;
  queryClient.clear();
  StoreCleanerInvoker.clear();
});

async function open({ isRegister = false, isUpdate = false, email = EMAIL } = {}) {
  const params = { email, isRegister, isUpdate };
  render(<EmailVerifyConfirmScreen route={{ name: S.EMAIL_VERIFY_CONFIRM_SCREEN, params }} />);
  await pass();
}

test('a link to somebody else’s confirmation is not waited for', async () => {
  fakeService();
  await open({ email: 'stranger@example.com' });
  expect(FakeSocket.opened).toEqual([]);
  expect(mockMoves.replace).toHaveBeenCalledWith(S.EMAIL_VERIFY_SCREEN, {});
});

test('the first result counts, frames that say nothing do not', async () => {
  fakeService();
  rememberAskedMail(EMAIL);
  await open();
  const [socket] = FakeSocket.opened;
  expect(socket?.url).toContain('/?subscribe=login__rider%40example.com');
  for (const data of ['hello', 'null', '{}', '{"data":{"accessToken":{}}}']) socket?.onmessage?.({ data });
  await pass();
  expect(mockMoves.navigate).not.toHaveBeenCalled();

  for (const userId of [7, 8]) socket?.onmessage?.({ data: JSON.stringify({ data: signIn(userId) }) });
  await pass();
  expect(mockMoves.navigate.mock.calls).toEqual([[S.REGISTER_SCREEN]]);
  expect(useUserStore.getState().user.auth).toEqual({ accountId: 7, accessToken: 'token of 7' });
  expect(await new AccessTokenManager().get()).toBe('token of 7');
  expect(hasAskedForMail(EMAIL)).toBe(false);
});

test('back from the mail app the service is asked, one read at a time and in silence', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  let answer = (_: unknown) => {};
  const service = fakeService({
    [POLL]: () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  });
  const reads = () => service.requests.filter(({ call }) => call.startsWith(POLL)).length;
  rememberAskedMail(EMAIL);
  await open({ isRegister: true });

  act(() => FakeSocket.opened[0]?.onopen?.());
  await pass();
  await act(async () => mockReturnToApp());
  expect(reads()).toBe(0);

  act(() => FakeSocket.opened[0]?.onclose?.());
  await pass();
  await act(async () => {
    mockReturnToApp();
    mockReturnToApp();
  });
  await pass(5000);
  expect(reads()).toBe(1);

  answer(new Error('BUSY'));
  await pass(1000);
  expect(reads()).toBe(2);
  answer({});
  await pass(1000);
  answer({ publishedData: signIn(9) });
  await pass(3000);
  expect(reads()).toBe(3);
  expect(openDialog).not.toHaveBeenCalled();
  expect(mockMoves.navigate.mock.calls).toEqual([[S.PHONE_NUMBER_VERIFY_SCREEN]]);
});

test('an address that was changed while the app was away is found on return', async () => {
  await new AccessTokenManager().set('token');
  const profile = { id: 7, email: 'old@example.com' };
  transformUserInstance()({ ...profile, auth: { accountId: 7, accessToken: 'token' } });
  const service = fakeService({
    'GET accounts/get-user-profile': profile,
    'GET accounts/auth/': { userId: 7 },
    'GET user-meta/get-self': [],
    'POST accounts/keep-login': { token: { id: 'token' } },
  });
  rememberAskedMail(EMAIL);
  await open({ isUpdate: true, isRegister: true });
  await act(async () => mockReturnToApp());
  await pass(100);
  expect(mockMoves.navigate).not.toHaveBeenCalled();

  service.answers['GET accounts/get-user-profile'] = { ...profile, email: 'Rider@Example.com' };
  await act(async () => mockReturnToApp());
  await pass(100);
  expect(mockMoves.navigate.mock.calls).toEqual([[S.MEMBER_SETTING_SCREEN]]);
  expect(screen.queryByText('認證你的 Email')).not.toBeNull();
});

test('an abandoned registration leaves nothing but the finished update check', async () => {
  fakeService();
  await new AccessTokenManager().set('token');
  useUserStore.setState({ isAlreadyCheckedUpdate: true });
  transformUserInstance()({ id: 7, email: EMAIL });
  writeEntry(['user', 'credit', 'card'], [{ id: 1 }]);
  const { result } = renderHook(() => useRegisterGoBack());
  await act(() => result.current.handleRegisterGoBack());

  expect(useUserStore.getState()).toMatchObject({ isAlreadyCheckedUpdate: true, user: { id: undefined, email: '' } });
  expect(queryClient.getQueryData(['user', 'credit', 'card'])).toBeUndefined();
  expect(await new AccessTokenManager().get()).toBeNull();
  expect(mockMoves.reset).toHaveBeenCalledWith({ routes: [{ name: S.REGISTER_SCREEN }] });
});
