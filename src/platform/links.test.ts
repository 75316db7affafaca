import { openAddress } from './links.web';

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
