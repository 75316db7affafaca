/*
 * Tests the phone's links against a mocked system that goes on naming its last link, and the
 * browser's against a mocked `window.open`. `mockPhone` holds both the link and whether it was
 * claimed, so `tap` renews the two together.
 */
import { Linking } from 'react-native';
import { getInitialLink, onLink } from './links';
import { openAddress } from './links.web';

/** Like Android, it knows what opened the app last for as long as the app is there, whatever the scripts do. */
const mockPhone = { link: null as string | null, isClaimed: false };
jest.mock('./riderPhone', () => ({
  riderPhone: () => ({
    claimLaunch: async () => {
      const isNew = !mockPhone.isClaimed;
      mockPhone.isClaimed = true;
      return isNew;
    },
  }),
}));

test('each tap on a link is followed once, though the next link reads the same', async () => {
  jest.spyOn(Linking, 'getInitialURL').mockImplementation(async () => mockPhone.link);
  const listen = jest.spyOn(Linking, 'addEventListener');
  const tap = (link: string) => {
    Object.assign(mockPhone, { link, isClaimed: false });
    // At the first tap no scripts listen yet, so only the link is set; later the listener of the
    // latest start is called.
    listen.mock.lastCall?.[1]({ url: link });
  };
  const followed: (string | null)[] = [];
  const startScripts = async () => {
    onLink((link) => followed.push(link));
    followed.push(await getInitialLink());
  };
  tap('vovodez://line_pay_checkout_result');
  await startScripts();
  await startScripts();
  tap('vovodez://line_pay_checkout_result');
  await startScripts();
  // The first start claims the link and the second gets null. The third entry comes from the
  // listener, which claims the new tap, so the last start gets null again.
  expect(followed).toEqual([mockPhone.link, null, mockPhone.link, null]);
});

const open = jest.fn();
beforeEach(() => Object.assign(window, { open }));

test('a page opened in the browser can’t reach the app, and a blocked one is told of', async () => {
  const page = { opener: window };
  open.mockReturnValueOnce(page);
  await openAddress('https://pay.example');
  expect(page.opener).toBeNull();

  open.mockReturnValueOnce(null);
  await expect(openAddress('https://pay.example')).rejects.toThrow();
});
