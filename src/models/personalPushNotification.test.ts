/*
 * Checks that a notification row is read into its getters, and that a missing or unparsable deep
 * link leaves the destination undefined instead of throwing.
 */
import { PersonalPushNotification } from './personalPushNotification';

// The second text is cut off in the middle, so parsing fails and the empty fallback is used.
test.each([
  ['no destination', {}, undefined],
  ['a broken destination', { deepLink: '{"type":' }, undefined],
  ['a screen', { deepLink: '{"type":"screen","destination":{"name":"DASHBOARD_SCREEN"}}' }, 'screen'],
])('opens: %s', (_, row, destinationType) => {
  expect(new PersonalPushNotification(row).destinationType).toBe(destinationType);
});

test('reads a row, also one without a date', () => {
  // `Date` counts months from 0, so 4 is May.
  const row = {
    id: 1,
    notificationId: 9,
    subject: 'Pass',
    haveRead: 1,
    publishDate: new Date(2024, 4, 1, 8).toISOString(),
  };
  expect(new PersonalPushNotification(row)).toMatchObject({
    notificationId: 9,
    isRead: true,
    date: '2024/05/01 08:00',
  });
  expect(new PersonalPushNotification()).toMatchObject({ title: '', isRead: false, date: '' });
});
