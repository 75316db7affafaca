/*
 * Checks how permission answers become the app's own words, and for which moment a notice is
 * planned on each system. The mock needs its handler setter even though no case looks at it,
 * because the module calls it while loading.
 */
import * as Notifications from 'expo-notifications';
import { Platform } from 'react-native';
import { getAuthorisation, scheduleReminder } from './reminders';

jest.mock('expo-notifications', () => ({
  setNotificationHandler: () => {},
  getPermissionsAsync: jest.fn(),
  scheduleNotificationAsync: jest.fn(),
  setNotificationChannelAsync: async () => {},
  SchedulableTriggerInputTypes: { DATE: 'date' },
  AndroidImportance: {},
  IosAuthorizationStatus: { PROVISIONAL: 3 },
}));

test.each([
  ['an Android phone before the first question', { status: 'denied', canAskAgain: true }, 'undetermined'],
  ['a rider who refused for good', { status: 'denied', canAskAgain: false }, 'denied'],
  ['a rider who agreed', { status: 'granted', granted: true, canAskAgain: true }, 'authorised'],
  ['an iPhone that shows them silently', { status: 'granted', granted: true, ios: { status: 3 } }, 'provisional'],
])('%s', async (_, answer, authorisation) => {
  // The case's own fields are spread last, so `granted` stays false unless a case sets it.
  jest.mocked(Notifications.getPermissionsAsync).mockResolvedValue({ granted: false, ...answer } as never);
  expect(await getAuthorisation()).toBe(authorisation);
});

test.each([
  ['an iPhone', 'ios', '18.0', 240],
  ['Android 13, where alarms are exact', 'android', 33, 240],
  ['Android 14, which may bring it late', 'android', 34, 180],
])('a notice before a deadline on %s', async (_, system, version, seconds) => {
  jest.useFakeTimers({ now: 0 });
  jest.replaceProperty(Platform, 'OS', system as 'ios');
  Object.defineProperty(Platform, 'Version', { configurable: true, value: version });
  // The clock stands at 0, the notice is due at 240 s and may come 60 s sooner. Version 34 gets
  // the later of 240 - 60 and 0 + 1, which is 180 s; the other two keep 240 s.
  await scheduleReminder({ id: 'a', at: new Date(240_000), earlyMs: 60_000 });
  const { trigger } = jest.mocked(Notifications.scheduleNotificationAsync).mock.lastCall?.[0] ?? {};
  expect(trigger).toMatchObject({ date: new Date(seconds * 1000) });
});
