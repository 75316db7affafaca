/*
 * Checks how the token manager reads and moves the token between ordinary and secure storage. Each
 * start is played by a new manager from a freshly loaded module, while both storages stay the
 * same, so only what was stored carries over.
 */
import { secureStorage } from '@/platform/secureStorage';
import { storage } from '@/platform/storage';
import type { AccessTokenManager } from './accessToken';

const KEY = 'ACCESS_TOKEN';

/** As after a start of the app, with the same storage. */
function started(): AccessTokenManager {
  let tokens: AccessTokenManager | undefined;
  // The isolated registry loads accessToken anew; without the two mocks it would load storage
  // modules of its own too.
  jest.isolateModules(() => {
    jest.doMock('@/platform/secureStorage', () => ({ secureStorage }));
    jest.doMock('@/platform/storage', () => ({ storage }));
    tokens = new (require('./accessToken').AccessTokenManager)();
  });
  return tokens as AccessTokenManager;
}

beforeEach(async () => {
  // Without this mark, a token in secure storage counts as left by an earlier install.
  await storage.removeItem('SECURE_TOKEN_INSTALLED');
  await storage.removeItem(KEY);
  await secureStorage.removeItem(KEY);
});

test('an update takes the token over from ordinary storage', async () => {
  await storage.setItem(KEY, 'of an earlier version');
  expect(await started().get()).toBe('of an earlier version');
  expect(await storage.getItem(KEY)).toBeNull();
});

test('a token that outlived an earlier install signs nobody in, one of this install does', async () => {
  await secureStorage.setItem(KEY, 'of an earlier install');
  const tokens = started();
  expect(await tokens.get()).toBeNull();
  await tokens.set('mine');
  expect(await started().get()).toBe('mine');
});

test('a locked phone is not a phone without a token', async () => {
  await started().set('mine');
  // Only the first read fails. The second get on the same manager must read again, so a failure
  // may not be remembered as "no token".
  const locked = jest.spyOn(secureStorage, 'getItem').mockRejectedValueOnce(new Error('locked'));
  const tokens = started();
  await expect(tokens.get()).rejects.toThrow('locked');
  expect(await tokens.get()).toBe('mine');
  locked.mockRestore();
});
