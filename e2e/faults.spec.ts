import { expect, type Page } from '@playwright/test';
import { linkTo, test, type World } from './support/test';

const dashboard = (page: Page) => page.getByRole('heading', { name: 'DASHBOARD_SCREEN' });

type Request = { path: string };
const requestsTo = async (world: World, path: string) =>
  (await world.control('log')).filter((request: Request) => request.path.includes(path)).length;

test('the app follows moving machines, also after its sockets broke', async ({ page, world }) => {
  const heard: string[] = [];
  page.on('websocket', (socket) => socket.on('framereceived', ({ payload }) => heard.push(String(payload))));
  await world.open('verified');
  await expect(dashboard(page)).toBeVisible();
  const openSockets = () => world.control('sockets').then((sockets) => sockets.length);
  await expect.poll(openSockets).toBe(3);

  await world.fault({ path: '*', kind: 'sockets', times: 0 });
  await expect.poll(openSockets, { timeout: 30_000 }).toBe(3);
  expect(await requestsTo(world, 'get-one-time-token')).toBeLessThan(8);

  heard.length = 0;
  await world.control('machines/RS-0001', { latitude: 24.7999 }, 'PATCH');
  await expect.poll(() => heard.join()).toContain('24.7999');
});

for (const [name, fault] of Object.entries({
  'answers after 20 s': { kind: 'delay', ms: 20_000 },
  'answers 500': { kind: 'status', status: 500 },
  'answers 401': { kind: 'status', status: 401 },
  'answers with web pages': { kind: 'html' },
})) {
  test(`a service that ${name} leaves a usable app and the rider signed in`, async ({ page, world }) => {
    await world.open('verified');
    await expect(dashboard(page)).toBeVisible();
    await world.control('log', undefined, 'DELETE');
    await world.fault({ path: '*', ...fault });
    await page.reload();

    // Whatever the app has to say can be closed, and it stands still.
    const mail = page.getByRole('button', { name: '使用 Email 登入／註冊' });
    await page.waitForTimeout(fault.kind === 'delay' ? 22_000 : 12_000);
    for (const notice of ['我知道了', '知道了']) {
      const button = page.getByRole('button', { name: notice, exact: true });
      if (await button.isVisible()) await button.click();
    }
    await mail.click();
    await expect(page.getByLabel('Email', { exact: true })).toBeVisible();
    expect(await requestsTo(world, '')).toBeLessThan(15);

    await world.liftFaults();
    await page.reload();
    await expect(dashboard(page)).toBeVisible();
    await world.follow(linkTo('TERMS_SCREEN'));
    await expect(page.getByRole('heading', { name: '服務條款' })).toBeVisible();
  });
}
