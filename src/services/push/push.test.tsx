/*
 * Runs the push components against mocked platform modules. The components hand their listeners to
 * the mocks, and the tests take these out again with `lastCall` and call them as the system would.
 * What the rider would notice is then read from the calls to `replace`, `setBadge` and
 * `showReminder`, or from the requests to the fake service. The stored token decides whether a tap
 * is followed, so the tests that follow taps set and remove it themselves.
 */
import { act } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { beginSession, endSession } from '@/hooks/queries/session';
import { NavigationService } from '@/navigation/NavigationService';
import * as push from '@/platform/push';
import * as reminders from '@/platform/reminders';
import { lostConnection } from '@/testing/fakeService';
import { openScreen } from '@/testing/openScreen';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { DetectNotificationOpenRedirection } from './DetectNotificationOpenRedirection';
import { showForegroundMessages } from './foregroundMessages';
import { SetUserNotificationToken } from './SetUserNotificationToken';

// Jest lifts these mocks above the imports, so the components get them too. `getPushToken` gives
// the value that the registration test expects to find saved.
jest.mock('@/platform/push', () => ({
  getPushToken: async () => 'device-token',
  deletePushToken: async () => {},
  onForegroundMessage: jest.fn(),
  getOpeningMessage: jest.fn(),
  onMessageOpened: jest.fn(),
}));
jest.mock('@/platform/reminders', () => ({
  getAuthorisation: jest.fn(),
  showReminder: jest.fn(async () => {}),
  setBadge: jest.fn(async () => {}),
}));

/**
 * `follow` makes a manager of its own at each tap, yet sees what is set here: the token lives in
 * storage, not in the instance.
 */
const tokens = new AccessTokenManager();
const MESSAGE = { data: { notificationId: '5' } };
const LANDING = ['USER_NOTIFICATION_REDIRECTION_SCREEN', { notification: JSON.stringify(MESSAGE) }];
const AUTH = 'GET accounts/auth/';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.mocked(push.getOpeningMessage).mockResolvedValue(MESSAGE);
});

// Only the last two rows end without a landing. A lost connection or a busy service leaves an
// error that is no `DeadToken`, so the rider still counts as signed in.
test.each<[who: string, token: string, answer: unknown, isFollowed: boolean]>([
  ['a rider', 'good', { userId: 7 }, true],
  ['a rider without a network', 'good', lostConnection(), true],
  ['a rider whom a service in trouble refuses', 'good', { error: 'BUSY' }, true],
  ['a rider whose session has expired', 'old', { error: 'INVALID_TOKEN' }, false],
  ['a visitor', '', {}, false],
])('the notification that %s has opened the app with', async (_, token, answer, isFollowed) => {
  // The exact counts below need a spy without calls from an earlier row.
  const replace = jest.spyOn(NavigationService, 'replace').mockReset();
  await tokens.set(token);
  const answers = { [AUTH]: answer, 'POST accounts/keep-login': { token: { id: 'next' } } };
  await openScreen(<DetectNotificationOpenRedirection>{null}</DetectNotificationOpenRedirection>, {
    rider: null,
    answers,
  });
  await pass(50);
  expect(replace.mock.calls).toEqual(isFollowed ? [LANDING] : []);
  if (!isFollowed) return;

  // The listener outlives the session.
  const [onOpened] = jest.mocked(push.onMessageOpened).mock.lastCall ?? [];
  // The listener does not wait for `follow`, which first reads the token, so the count is right
  // only after the pause.
  await act(async () => onOpened?.(MESSAGE));
  await pass(50);
  // One call came from the opening message, the second from this tap.
  expect(replace).toHaveBeenCalledTimes(2);
  // The listener stays registered, but `follow` now finds no token and returns, so the count
  // remains at two.
  await tokens.remove();
  await act(async () => onOpened?.(MESSAGE));
  await pass(50);
  expect(replace).toHaveBeenCalledTimes(2);
});

test("the icon bears the signed-in rider's number, and none without a rider", async () => {
  const LIST = 'GET notifications/self-notification-list';
  const unread = (count: number) => Array.from({ length: count }, (_, index) => ({ id: index + 1 }));
  const badge = () => jest.mocked(reminders.setBadge).mock.lastCall?.[0];
  const { answers, writes } = await openScreen(
    <DetectNotificationOpenRedirection>{null}</DetectNotificationOpenRedirection>,
    { answers: { [LIST]: unread(3) } },
  );
  expect(badge()).toBe(3);

  // A count that is still on its way must not come back after the logout.
  let answer = (_: unknown) => {};
  // The list is held back until `answer` is called. It has to be in place before the sign-in,
  // which sends the request.
  answers[LIST] = new Promise((resolve) => {
    answer = resolve;
  });
  await act(() => signIn({ id: 8 }));
  // The account goes away while its count is pending, and the effect's cleanup clears the badge.
  // The five unread messages that arrive afterwards must leave it at 0.
  await act(endSession);
  await act(async () => answer(unread(5)));
  await pass(50);
  expect(badge()).toBe(0);

  answers[LIST] = unread(2);
  await act(() => signIn({ id: 9 }));
  await pass(50);
  expect(badge()).toBe(2);
  // Counting the unread notifications must not mark them as read.
  expect(writes()).not.toContain('PATCH account-notifications/read');
});

test.each([
  ['authorised', 1],
  ['provisional', 0],
  ['undetermined', 0],
] as const)('with notifications %s, the device is registered %i times', async (authorisation, times) => {
  jest.mocked(reminders.getAuthorisation).mockResolvedValue(authorisation);
  const { requests } = await openScreen(<SetUserNotificationToken>{null}</SetUserNotificationToken>, { rider: null });
  await act(() => signIn());
  await pass(50);
  // Compared as text, so the order of the keys matters as well.
  const metaValue = JSON.stringify({ token: 'device-token', platformOS: 'ios' });
  const saved = () => requests.filter(({ call }) => call.startsWith('POST user-meta')).map(({ body }) => body);
  // With `times` at 0 this expects an empty list.
  expect(saved()).toEqual(Array(times).fill({ metaKey: 'notification_info', metaValue }));

  // The token went with the session, though the rider is the same.
  await act(() => beginSession('next', 1));
  await pass(50);
  // The account id is unchanged, so it is the new session number that runs the effect again: 2
  // saves if authorised, otherwise still 0.
  expect(saved()).toHaveLength(2 * times);
});

test('of two messages that arrive while the app is shown, the second takes the place of the first', async () => {
  showForegroundMessages();
  const [onMessage] = jest.mocked(push.onForegroundMessage).mock.lastCall ?? [];
  onMessage?.({ notification: { title: 'a', body: 'b' }, ...MESSAGE });
  onMessage?.({ notification: { title: 'c' } });
  onMessage?.(MESSAGE);
  // The third message has no `notification` and shows nothing. No waiting is needed, as the
  // handler reaches `showReminder` before its first pause.
  expect(jest.mocked(reminders.showReminder).mock.calls).toEqual([
    [{ id: 'OTHER', title: 'a', body: 'b' }],
    [{ id: 'OTHER', title: 'c', body: undefined }],
  ]);
});
