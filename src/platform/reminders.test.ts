import * as Notifications from 'expo-notifications';
import { getAuthorisation } from './reminders';

jest.mock('expo-notifications', () => ({
  setNotificationHandler: () => {},
  getPermissionsAsync: jest.fn(),
  IosAuthorizationStatus: { PROVISIONAL: 3 },
}));

test.each([
  ['an Android phone before the first question', { status: 'denied', canAskAgain: true }, 'undetermined'],
  ['a rider who refused for good', { status: 'denied', canAskAgain: false }, 'denied'],
  ['a rider who agreed', { status: 'granted', granted: true, canAskAgain: true }, 'authorised'],
  ['an iPhone that shows them silently', { status: 'granted', granted: true, ios: { status: 3 } }, 'provisional'],
])('%s', async (_, answer, authorisation) => {
  jest.mocked(Notifications.getPermissionsAsync).mockResolvedValue({ granted: false, ...answer } as never);
  expect(await getAuthorisation()).toBe(authorisation);
});
