/*
 * Checks the comparison of version numbers and the reading of the App Store's answer, with 3.2.1
 * as the installed version and a mocked fetch.
 */
import { checkStoreVersion, isNewerVersion } from './storeVersion';

jest.mock('expo-application', () => ({ applicationId: 'com.example.rider', nativeApplicationVersion: '3.2.1' }));

test.each([
  ['3.2.2', '3.2.1', true],
  ['3.10', '3.9.9', true],
  ['3.2.1.1', '3.2.1', true],
  ['3.2', '3.2.0', false],
  ['3.2.1', '3.10', false],
])('%s is newer than %s: %p', (candidate, installed, expected) => {
  expect(isNewerVersion(candidate, installed)).toBe(expected);
});

test.each([
  ['a newer version', { results: [{ version: '3.3', trackViewUrl: 'https://store/app' }] }, true, 'https://store/app'],
  [
    'the same version',
    { results: [{ version: '3.2.1', trackViewUrl: 'https://store/app' }] },
    false,
    'https://store/app',
  ],
  ['no such app', { results: [] }, false, undefined],
])('the store has %s', async (_, answer, isNeeded, storeUrl) => {
  // `ok` and `json` are enough here, since the status is read for a bad answer only.
  const ask = jest.spyOn(globalThis, 'fetch').mockResolvedValue({ ok: true, json: async () => answer } as Response);
  expect(await checkStoreVersion('tw')).toEqual({ isNeeded, storeUrl });
  // This also shows that the iOS branch ran: the country belongs in the path and the app's id in
  // the query.
  expect(ask.mock.calls[0]?.[0]).toBe('https://itunes.apple.com/tw/lookup?bundleId=com.example.rider');
});
