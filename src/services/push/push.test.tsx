import { act, render } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { queryClient } from '@/api/queryClient';
import { fakeService } from '@/hooks/mutations/fakeService';
import { NavigationService } from '@/navigation/NavigationService';
import * as push from '@/platform/push';
import * as reminders from '@/platform/reminders';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { DetectNotificationOpenRedirection } from './DetectNotificationOpenRedirection';
import { showForegroundMessages } from './foregroundMessages';
import { SetUserNotificationToken } from './SetUserNotificationToken';

jest.mock('@/platform/push', () => ({
  getPushToken: async () => 'device-token',
  onForegroundMessage: jest.fn(),
  getOpeningMessage: jest.fn(),
  onMessageOpened: jest.fn(),
}));
jest.mock('@/platform/reminders', () => ({
  getAuthorisation: jest.fn(),
  showReminder: jest.fn(async () => {}),
  setBadge: async () => {},
}));
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => ({}) }));

const tokens = new AccessTokenManager();
const MESSAGE = { data: { notificationId: '5' } };
const LANDING = ['USER_NOTIFICATION_REDIRECTION_SCREEN', { notification: JSON.stringify(MESSAGE) }];
const AUTH = 'GET accounts/auth/';
const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 50)));

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.mocked(push.onMessageOpened).mockClear();
  jest.mocked(push.getOpeningMessage).mockResolvedValue(MESSAGE);
  queryClient.clear();
  useUserStore.getState().reset();
});

const offline = () => Promise.reject(new Error('Network Error'));
test.each<[who: string, token: string, answer: unknown, isFollowed: boolean]>([
  ['a rider', 'good', { userId: 7 }, true],
  ['a rider without a network', 'good', offline, true],
  ['a rider whose session has expired', 'old', { error: 'INVALID_TOKEN' }, false],
  ['a visitor', '', {}, false],
])('the notification that %s has opened the app with', async (_, token, answer, isFollowed) => {
  const replace = jest.spyOn(NavigationService, 'replace').mockReset();
  await tokens.set(token);
  fakeService({ [AUTH]: answer, 'POST accounts/keep-login': { token: { id: 'next' } } });
  await render(<DetectNotificationOpenRedirection>{null}</DetectNotificationOpenRedirection>);
  await settle();
  expect(replace.mock.calls).toEqual(isFollowed ? [LANDING] : []);
  if (!isFollowed) return;

  // The listener outlives the session.
  const [onOpened] = jest.mocked(push.onMessageOpened).mock.lastCall ?? [];
  await act(async () => onOpened?.(MESSAGE));
  await settle();
  expect(replace).toHaveBeenCalledTimes(2);
  await tokens.remove();
  await act(async () => onOpened?.(MESSAGE));
  await settle();
  expect(replace).toHaveBeenCalledTimes(2);
});

test.each([
  ['authorised', 1],
  ['provisional', 0],
  ['undetermined', 0],
] as const)('with notifications %s, the device is registered %i times', async (authorisation, times) => {
  jest.mocked(reminders.getAuthorisation).mockResolvedValue(authorisation);
  const { requests } = fakeService();
  await render(<SetUserNotificationToken>{null}</SetUserNotificationToken>);
  await act(async () => transformUserInstance('auth')({ accountId: 7, accessToken: 'x' }));
  await settle();
  const metaValue = JSON.stringify({ token: 'device-token', platformOS: 'ios' });
  expect(requests.map(({ body }) => body)).toEqual(Array(times).fill({ metaKey: 'notification_info', metaValue }));
});

test('of two messages that arrive while the app is shown, the second takes the place of the first', async () => {
  showForegroundMessages();
  const [onMessage] = jest.mocked(push.onForegroundMessage).mock.lastCall ?? [];
  onMessage?.({ notification: { title: 'a', body: 'b' }, ...MESSAGE });
  onMessage?.({ notification: { title: 'c' } });
  onMessage?.(MESSAGE);
  expect(jest.mocked(reminders.showReminder).mock.calls).toEqual([
    [{ id: 'OTHER', title: 'a', body: 'b' }],
    [{ id: 'OTHER', title: 'c', body: undefined }],
  ]);
});
