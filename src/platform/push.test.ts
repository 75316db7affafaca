import { getAPNSToken, getToken } from '@react-native-firebase/messaging';
import { getPushToken } from './push';

jest.mock('@react-native-firebase/messaging', () => ({
  getMessaging: () => ({}),
  getAPNSToken: jest.fn(),
  getToken: jest.fn(),
}));

test('an iPhone that has only just been started gets its token too', async () => {
  jest.useFakeTimers();
  let registration = 'unregistered';
  jest.mocked(getAPNSToken).mockImplementation(async () => {
    if (registration === 'unregistered') throw new Error(registration);
    return registration === 'done' ? 'of the system' : null;
  });
  jest.mocked(getToken).mockImplementation(async () => {
    if (registration !== 'done') throw new Error('No token of the system yet.');
    return 'of the service';
  });
  const token = getPushToken();
  await jest.advanceTimersByTimeAsync(1500);
  registration = 'under way';
  await jest.advanceTimersByTimeAsync(1500);
  registration = 'done';
  await jest.advanceTimersByTimeAsync(1500);
  expect(await token).toBe('of the service');
});
