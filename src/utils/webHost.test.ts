/*
 * Checks how page addresses are built and which ones count as the service's own or may be opened,
 * all against one fixed web host.
 */
import { EnvConfig } from '@/constants/environment';
import { isOfWebHost, mayPageOpen, webPageAddress } from './webHost';

beforeAll(() => {
  // The host is read at each call, so setting it after the import is early enough.
  EnvConfig.WEB_HOST = 'https://web.example';
});

test('values of an address stay values', () => {
  const query = { email: 'a+b&accessToken=c#d@example.com' };
  expect(webPageAddress('cardBinding', query)).toBe(
    'https://web.example/cardBinding?email=a%2Bb%26accessToken%3Dc%23d%40example.com',
  );
});

// Own pages need an equal origin, so a longer host or a name before `@` fails, yet https still
// lets both open.
test.each([
  ['https://web.example', true, true],
  ['https://WEB.example/cardBinding?a=b', true, true],
  ['https://bank.example/3d', false, true],
  ['https://web.example.evil.example/', false, true],
  ['https://web.example@evil.example/', false, true],
  ['http://web.example/', false, false],
  ['javascript:alert(1)', false, false],
  ['otherapp://https://web.example', false, false],
  [undefined, false, false],
])('%s: of the web host %s, opened for a page %s', (address, isOwn, isOpened) => {
  expect(isOfWebHost(String(address))).toBe(isOwn);
  expect(mayPageOpen(address)).toBe(isOpened);
});
