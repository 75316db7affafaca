/*
 * Checks the order in which the push module waits for things, against a mocked messaging library.
 * A token must wait for the system's registration and for a deletion under way, and a tap must be
 * told once although two calls of the library report it.
 */
import {
  deleteToken,
  getAPNSToken,
  getInitialNotification,
  getToken,
  onNotificationOpenedApp,
} from '@react-native-firebase/messaging';
import { deletePushToken, getPushToken } from './push';

jest.mock('@react-native-firebase/messaging', () => ({
  getMessaging: () => ({}),
  deleteToken: jest.fn(),
  getAPNSToken: jest.fn(),
  getInitialNotification: jest.fn(),
  getToken: jest.fn(),
  onNotificationOpenedApp: jest.fn(),
}));

afterEach(() => jest.useRealTimers());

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
  // Asked at 0 and 1000 ms the registration throws, at 2000 and 3000 ms it gives null, and at 4000
  // ms it is done, within the 4500 ms advanced here. getToken throws until then, so asking it too
  // early would fail the test.
  const token = getPushToken();
  await jest.advanceTimersByTimeAsync(1500);
  registration = 'under way';
  await jest.advanceTimersByTimeAsync(1500);
  registration = 'done';
  await jest.advanceTimersByTimeAsync(1500);
  expect(await token).toBe('of the service');
});

test.each([
  ['is deleted', async () => {}],
  ['can’t be deleted', () => Promise.reject(new Error('Offline'))],
])('a rider who signs in while the former one’s token %s gets his own, and keeps it', async (_, end) => {
  let token = 'of the former rider';
  jest.mocked(getAPNSToken).mockResolvedValue('of the system');
  jest.mocked(getToken).mockImplementation(async () => token);
  jest.mocked(deleteToken).mockImplementation(async () => {
    // Keeps the deletion running while the token is asked for; one read without waiting would
    // still be the former rider's.
    await new Promise((resolve) => setTimeout(resolve, 20));
    token = 'of the next rider';
    await end();
  });
  // Not awaited, so that both calls overlap. The catch keeps the failing case from ending in an
  // unhandled rejection.
  deletePushToken().catch(() => {});
  expect(await getPushToken()).toBe('of the next rider');
});

test('each tap on a notice is told once, also where the scripts start anew', async () => {
  const tapped = { messageId: '1' };
  const told: unknown[] = [];
  const startScripts = async () => {
    let push = {} as typeof import('./push');
    // A fresh copy of the module has forgotten the last id it held in memory, so only the stored
    // one can tell an old tap from a new one.
    jest.isolateModules(() => {
      push = require('./push');
    });
    push.onMessageOpened((message) => told.push(message));
    told.push(await push.getOpeningMessage());
  };
  const tap = async (message: object) => {
    jest.mocked(getInitialNotification).mockResolvedValue(message as never);
    // Calls the listener of the latest start. Before the first start there is none, and the loop
    // does nothing.
    for (const [, listener] of jest.mocked(onNotificationOpenedApp).mock.calls.slice(-1))
      await listener(message as never);
  };
  await tap(tapped);
  await startScripts();
  // iPhones tell of it here too.
  await tap(tapped);
  await tap({ messageId: '2' });
  await startScripts();
  // The first start tells of message 1, and its listener drops the repeat but tells of 2. The
  // second start finds 2 already stored and gives null.
  expect(told).toEqual([tapped, { messageId: '2' }, null]);
});
