/*
 * Breaks sockets and answers of the service and checks that the app recovers without flooding it
 * with requests. The service's log is the measure: the tests wait until it stops growing, and hold
 * its length against a limit. The faults stay until they are lifted, after which a reload must
 * show the dashboard.
 */
import { expect } from '@playwright/test';
import { dashboard, linkTo, test, type World } from './support/test';

type Request = { path: string };
/** Recorded actions aside: each press tries again to hand over what is still waiting. */
const requestsTo = async (world: World, path = '') =>
  (await world.control('log')).filter(
    (request: Request) => request.path.includes(path) && !request.path.includes('user-action'),
  ).length;

/** Waits until the app asks no more, and answers how often it has asked. */
async function requestsUntilQuiet(world: World) {
  // No count is ever -1, so the first look can't pass for a standstill.
  let before = -1;
  // Two looks 3 s apart must agree. With counts 5, 9, 9 the first two answer false, the third
  // true, and 9 is returned.
  const hasStopped = async () => {
    const last = before;
    before = await requestsTo(world);
    return before === last;
  };
  await expect.poll(hasStopped, { intervals: [3000], timeout: 60_000 }).toBe(true);
  return before;
}

test('the app follows moving machines, also after its sockets broke', async ({ page, world }) => {
  const heard: string[] = [];
  page.on('websocket', (socket) => socket.on('framereceived', ({ payload }) => heard.push(String(payload))));
  await world.open('verified');
  await expect(dashboard(page)).toBeVisible();
  const openSockets = () => world.control('sockets').then((sockets) => sockets.length);
  await expect.poll(openSockets).toBe(3);

  await world.fault({ path: '*', kind: 'sockets', times: 0 });
  await expect.poll(openSockets, { timeout: 30_000 }).toBe(3);
  // Reconnecting must not ask for tokens in a tight loop; the limit covers the first connection
  // too.
  expect(await requestsTo(world, 'get-one-time-token')).toBeLessThan(8);

  // Frames from before are dropped, so the latitude below can only have come over the new sockets.
  heard.length = 0;
  await world.control('machines/RS-0001', { latitude: 24.7999 }, 'PATCH');
  await expect.poll(() => heard.join()).toContain('24.7999');
});

// Each entry becomes a test of its own: the key completes the title, the value is spread into the
// fault.
for (const [name, fault] of Object.entries({
  'answers after 20 s': { kind: 'delay', ms: 20_000 },
  'answers 500': { kind: 'status', status: 500 },
  'answers 401': { kind: 'status', status: 401 },
  'answers with web pages': { kind: 'html' },
})) {
  test(`a service that ${name} leaves a usable app and the rider signed in`, async ({ page, world }) => {
    await world.open('verified');
    await expect(dashboard(page)).toBeVisible();
    // Requests of the healthy start have to end first, or they would land in the emptied log and
    // count against the limit of 15.
    await requestsUntilQuiet(world);
    await world.control('log', undefined, 'DELETE');
    await world.fault({ path: '*', ...fault });
    await page.reload();

    // Whatever the app has to say can be closed. The next failure may open the dialog again under the same press.
    const notice = page.getByRole('button', { name: /^我?知道了$/ }).first();
    await page.addLocatorHandler(notice, (close) => close.click(), { noWaitAfter: true });
    await page.getByRole('button', { name: '使用 Email 登入／註冊' }).click();
    await expect(page.getByLabel('Email', { exact: true })).toBeVisible();
    expect(await requestsUntilQuiet(world)).toBeLessThan(15);

    await world.liftFaults();
    await page.reload();
    // The dashboard without a new sign-in shows that the failures, 401 among them, have not thrown
    // the session away.
    await expect(dashboard(page)).toBeVisible();
    await world.follow(linkTo('TERMS_SCREEN'));
    await expect(page.getByRole('heading', { name: '服務條款' })).toBeVisible();
  });
}
