/*
 * Measures how long a rider waits until the map's menu can be pressed, and how much is loaded by
 * then. `startTwice` plays a first visit and a reload in one browser context, so the second start
 * finds what the first one stored. `benchStart` collects these figures for each build over several
 * turns, and `told` picks the run with the middle time. Both starts run with a slowed processor
 * but on different lines.
 */
import { keepAnnouncementsAway } from './announcements.mjs';
import { HOME, middleOf, SLOWED } from './benchMap.mjs';
import { startService } from './service.mjs';

const TURNS = 3;
const AFTERWARDS_MS = 8000;
/**
 * Latency is in milliseconds and throughput in bytes a second, so 180,000 is 1.44 Mbit/s. In the
 * next two, -1 means no limit.
 */
const SLOW_4G = { offline: false, latency: 562.5, downloadThroughput: 180_000, uploadThroughput: 84_375 };
const FAR_AWAY = { offline: false, latency: 300, downloadThroughput: -1, uploadThroughput: -1 };
const UNTHROTTLED = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 };

/** Milliseconds from the page's beginning until a finger would reach the map's menu, and not a layer over it. */
const untilUsable = (page) =>
  page.evaluate(async () => {
    const isUsable = () => {
      const menu = document.querySelector('[aria-label="選單"]');
      if (!menu) return false;
      const { x, y, width, height } = menu.getBoundingClientRect();
      return menu.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    };
    // Between two waits there are gaps.
    const STEADY_MS = 500;
    // `since` holds the beginning of the current usable spell, and one failed look clears it. A
    // menu free at 2000 ms, covered at 2300 and free again from 2600 gives 2600, although that is
    // known only after 3100.
    for (let since = null; ; ) {
      since = isUsable() ? (since ?? performance.now()) : null;
      if (since !== null && performance.now() - since > STEADY_MS) return since;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  });

/** A rider's first visit, and a later one with what the browser has kept. */
async function startTwice(browser, address, world) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-TW',
    permissions: ['geolocation'],
    geolocation: HOME,
  });
  await keepAnnouncementsAway(context);
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  // Without this the session reports no requests, so it has to come before the first start.
  await devtools.send('Network.enable');
  const sent = { requests: 0, bytes: 0 };
  devtools.on('Network.requestWillBeSent', () => {
    sent.requests += 1;
  });
  devtools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    sent.bytes += encodedDataLength;
  });

  const start = async (line, open) => {
    await devtools.send('Network.emulateNetworkConditions', line);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
    // Emptied in place, because the two listeners keep adding to this same object.
    Object.assign(sent, { requests: 0, bytes: 0 });
    await open();
    // `sent` is copied only after the wait has ended, so it also counts what was sent during the
    // half second of steadiness.
    const figures = { milliseconds: await untilUsable(page), ...sent };
    // The limits go before the pause, so that leftovers finish quickly and don't run into the next
    // start.
    await devtools.send('Network.emulateNetworkConditions', UNTHROTTLED);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    // What a start leaves for afterwards belongs to neither.
    await page.waitForTimeout(AFTERWARDS_MS);
    return figures;
  };
  const first = await start(SLOW_4G, async () => {
    await page.goto(`${address}w/${world}/as/verified`, { waitUntil: 'commit' });
    // The first address leads on to the app. Measuring before that would run in a page about to be
    // replaced, and the clock counts from the beginning of the page it is read in.
    await page.waitForURL('**/app/', { waitUntil: 'commit' });
  });
  const later = await start(FAR_AWAY, () => page.reload({ waitUntil: 'commit' }));
  await context.close();
  return { first, later };
}

const told = (runs) => {
  // One whole run is picked by its time, so the requests and bytes belong to that run and are not
  // middle values of their own.
  const { milliseconds, requests, bytes } = middleOf(runs, (run) => run.milliseconds);
  return `map after ${(milliseconds / 1000).toFixed(1)} s, with ${requests} requests and ${(bytes / 1e6).toFixed(2)} MB`;
};

/** How long a rider waits for the map. Several builds take turns, since a busy machine tells little by itself. */
export async function benchStart(browser, builds) {
  const services = [];
  for (const build of builds) services.push({ ...(await startService({ build })), runs: [] });
  for (let turn = 0; turn < TURNS; turn += 1) {
    // Each turn has a world of its own, so that the first visit finds nothing from an earlier
    // turn.
    for (const { address, runs } of services) runs.push(await startTwice(browser, address, `start-${turn}`));
  }
  const rows = { first: 'first visit at slow 4G', later: 'later start at 300 ms latency' };
  for (const [name, what] of Object.entries(rows)) {
    const figures = services.map(({ runs }) => told(runs.map((run) => run[name])));
    console.log(`${what}, slowed ${SLOWED} times: ${figures.join(' | before: ')}`);
  }
  for (const { stop } of services) stop();
}
