/*
 * Drives the notification screen against faked service answers and checks what the rider sees,
 * which ids are sent as read and what the app icon's number ends at. `open` renders the screen
 * with the first answer for the personal list; a test then changes the returned `answers` to
 * decide how a later request goes, so an answer has to be set before the press that asks for it.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { usePersonalPushNotifications } from '@/hooks/queries/userQueryHooks';
import { setBadge } from '@/platform/reminders';
import { clearBadge } from '@/services/useOpenPersonalNotification';
import { useLoadingStore } from '@/stores/loadingStore';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { NotificationScreen } from './NotificationScreen';

// Jest hoists this call above the imports, so the `setBadge` imported above is already the mock
// whose calls are checked.
jest.mock('@/platform/reminders', () => ({ setBadge: jest.fn(async () => {}) }));

const LIST = 'GET notifications/self-notification-list';
const READ = 'PATCH account-notifications/read';
/**
 * row(3) has notificationId 103 and the date 2026-01-03. `id` is in the test ID of the button,
 * `notificationId` is what goes out as read. Keep `id` to one digit, as the date puts a 0 before
 * it.
 */
const row = (id: number, rest: object = {}) => ({
  id,
  notificationId: id + 100,
  subject: `通知 ${id}`,
  haveRead: false,
  createdAt: `2026-01-0${id}T00:00:00Z`,
  deepLink: '{"type":"screen","destination":{"name":"PLAN_LIST_SCREEN"}}',
  ...rest,
});
const open = (answer: unknown) =>
  openScreen(<NotificationScreen />, { answers: { [LIST]: answer, 'GET announcements': [] } });

async function pressId(id: string) {
  fireEvent.press(screen.getByTestId(id));
  await pass(1000);
}

test('"none" is said only after a read that succeeded', async () => {
  const { answers } = await open(refusal('FORBIDDEN', 403));
  expect(screen.queryByText('目前沒有個人通知')).toBeNull();
  answers[LIST] = [];
  await press('再試一次');
  expect(screen.getByText('目前沒有個人通知')).toBeOnTheScreen();

  answers['GET announcements'] = refusal('FORBIDDEN', 403);
  await pressId('main_selectANNOUNCEMENT');
  expect(screen.queryByText('目前沒有公告')).toBeNull();
  answers['GET announcements'] = [];
  await press('再試一次');
  expect(screen.getByText('目前沒有公告')).toBeOnTheScreen();
});

test('whoever opens the list has read what was known by then', async () => {
  // In the cache only row 1 is unread, so opening sends 101 alone; row 3 is not known until the
  // answer comes.
  writeEntry(usePersonalPushNotifications.key(), [row(1), row(2, { haveRead: true })]);
  const { bodyOf } = await open([row(3), row(2), row(1)]);
  expect(screen.getByText('通知 3')).toBeOnTheScreen();
  expect(bodyOf(READ)).toEqual({ notificationIds: [101] });
  expect(setBadge).toHaveBeenLastCalledWith(0);

  await pressId('main_selectANNOUNCEMENT');
  await pressId('main_selectPERSONAL_PUSH_NOTIFICATION');
  // The fetched answer has row 2 unread too, so coming back to the tab sends all three, in the
  // answer's order.
  expect(bodyOf(READ)).toEqual({ notificationIds: [103, 102, 101] });
});

test('a notification that cannot be opened leaves the rider there, and says so', async () => {
  const { answers, moves } = await open([row(1)]);
  answers[READ] = refusal('FORBIDDEN', 403);
  await pressId('main_open1');
  expect(screen.getByText('未知錯誤，請聯繫客服')).toBeOnTheScreen();
  expect(moves).toEqual([]);
  expect(useLoadingStore.getState().loadingState).toEqual([]);

  answers[READ] = {};
  await pressId('main_open1');
  expect(moves).toEqual([['PLAN_LIST_SCREEN']]);
});

test("a count that comes after the session's end doesn't bring the number back", async () => {
  const { answers } = await open([row(1)]);
  answers[READ] = {};
  // A promise runs its executor at once, so `answer` is the real resolver before the press below.
  // Until it is called, the list request stays open.
  let answer = (_: unknown) => {};
  answers[LIST] = new Promise((resolve) => {
    answer = resolve;
  });
  await pressId('main_open1');
  // The order matters: the badge is cleared while the count is still on its way, and the late
  // answer holds an unread row that would otherwise set it to 1.
  clearBadge();
  answer([row(1)]);
  await pass();
  expect(setBadge).toHaveBeenLastCalledWith(0);
});
