/*
 * Mounts the recorder with the real stores and a fake service, then looks at what each receiver
 * gets. Mounting puts the recording functions into the store, so an action recorded there travels
 * to the service and to both analytics clients. Those clients are mocks that live as long as the
 * file, which is why the tests look at their last call and not at a total.
 */
import { act, render } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { queryClient } from '@/api/queryClient';
import { fetchAuth } from '@/hooks/queries/session';
import { createAnalytics } from '@/platform/analytics';
import { onAppActive } from '@/platform/appState';
import { sendReport } from '@/platform/crashReports';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { RecordingUserAction } from './RecordingUserAction';

jest.mock('../analytics/useUserProperties', () => ({ useUserProperties: () => {} }));
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'device' }));
jest.mock('@/platform/crashReports', () => ({ sendReport: jest.fn() }));
// Returns an unsubscribe function as the real one would, and keeps the callback, so that a test
// can play the return to the app.
jest.mock('@/platform/appState', () => ({ onAppActive: jest.fn(() => () => {}) }));
jest.mock('@/platform/analytics', () => {
  // Declared inside, because the factory is lifted above the rest of the file. One client is kept
  // for each name, so the tests hold the same object that the analytics services track with.
  const clients: Record<string, unknown> = {};
  return {
    createAnalytics: (_: string, name: string) => {
      clients[name] ??= { setUserId: jest.fn(), track: jest.fn(), identify: jest.fn() };
      return clients[name];
    },
  };
});

// Writes that are done would otherwise be kept for minutes, and jest with them.
queryClient.setDefaultOptions({ ...queryClient.getDefaultOptions(), mutations: { gcTime: 0 } });

const business = jest.mocked(createAnalytics('', 'business-events'));
const userLog = jest.mocked(createAnalytics('', 'user-log'));
/**
 * Waits in real time inside `act`, so that requests, effects and the renders they cause are done
 * before anything is checked.
 */
const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 50)));
const record = (action: Parameters<ReturnType<typeof useUserActionRecorderStore.getState>['record']>[0]) =>
  act(async () => useUserActionRecorderStore.getState().record(action));

async function mount() {
  await render(<RecordingUserAction>{null}</RecordingUserAction>);
  await settle();
}

test('starts are recorded for a visitor, for the rider who signs in, and with each return to the app', async () => {
  const { requests } = fakeService({
    'GET accounts/auth/': { userId: 7 },
    'GET user-meta/get-self': [],
    'POST accounts/keep-login': { token: { id: 'next' } },
  });
  // Keeps the last part of the path: 'POST user-action/record-user-action-with-auth' becomes
  // 'record-user-action-with-auth'.
  const starts = () => requests.map(({ call }) => call.split('/').at(-1)).filter((call) => call?.startsWith('record'));
  await mount();
  // Until the auth check has succeeded, nobody knows whose start it is, so none is recorded.
  expect(starts()).toEqual([]);

  await act(() => fetchAuth());
  await settle();
  expect(starts()).toEqual(['record-guest-action']);
  expect(business.setUserId).toHaveBeenLastCalledWith('GUEST');

  // With a token the next check finds an account. The changed `accountId` records a second start,
  // and the return to the app a third.
  await new AccessTokenManager().set('good');
  await act(() => fetchAuth());
  await settle();
  const [returnToApp] = jest.mocked(onAppActive).mock.lastCall ?? [];
  await act(async () => returnToApp?.(true));
  await settle();
  expect(starts()).toEqual(['record-guest-action', 'record-user-action-with-auth', 'record-user-action-with-auth']);
  expect(business.track).toHaveBeenLastCalledWith('session_start', { event: 'session_start' });
  expect(business.setUserId).toHaveBeenLastCalledWith('7');
});

test('the service gets an action whole, analytics a copy without numbers, codes and tokens', async () => {
  const { bodyOf } = fakeService();
  await signIn();
  await mount();
  // The first two values must be gone from the copy for analytics, while `planId` must survive.
  const toPageParams = { phoneNumber: '0912345678', code: '1234', planId: 3 };
  const event = { fromPage: 'PHONE_NUMBER_VERIFY_SCREEN', toPage: 'PHONE_NUMBER_VERIFY_CONFIRM_SCREEN', toPageParams };
  await record({ type: 'Navigate', event });
  await settle();
  expect(bodyOf('POST user-action/record-user-action-with-auth')).toMatchObject({ event: JSON.stringify(event) });
  // The business project gets a name of its own for this pair of screens, not the type 'Navigate'.
  expect(business.track).toHaveBeenLastCalledWith('sms_show', { event: 'sms_show' });
  const [name, copy] = userLog.track.mock.lastCall ?? [];
  expect(name).toBe('Navigate');
  expect(JSON.stringify(copy)).toContain('planId');
  // Either pattern would catch the phone number, which contains 1234 too.
  expect(JSON.stringify(copy)).not.toMatch(/0912|1234/);
});

test('a press that lacks what its row reads is reported, and sent as a plain one', async () => {
  fakeService();
  await mount();
  const buttonId = 'REQUEST_PERMISSIONS_SCREEN_main_confirm';
  await record({ type: 'Press', event: { buttonId } });
  await settle();
  expect(business.track).toHaveBeenLastCalledWith('Press', { event: 'Press', buttonId });
  // The list is exact: one report for the one incomplete press.
  expect(jest.mocked(sendReport).mock.calls.map(([message]) => message)).toEqual([
    'Amplitude parsed button event unhandled error',
  ]);
});
