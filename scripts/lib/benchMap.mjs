/*
 * Drives the app in a browser against a local service with a large city, and reports how smoothly
 * the map moves, how busy the main thread is and how soon a marker answers. `openMap` returns a
 * page with its devtools session and a `close`, and the gestures and measurements work on that.
 * `frames` slows the processor, lets `slowFrames` record repeated pans and then pinches, and
 * restores the speed. `benchFollowing` and `benchMap` start their own services and stop them at
 * the end.
 */
import { keepAnnouncementsAway } from './announcements.mjs';
import { startService } from './service.mjs';

/** A large, busy city on a slow phone. */
const CITY = { stations: 1000, machines: 10_000, changes: 200 };
export const SLOWED = 4;
const ROUNDS = 4;
const TURNS = 3;
const MIDDLE = { x: 195, y: 330 };
export const HOME = { latitude: 24.786910883028696, longitude: 120.99727397867707 };

/** The run in the middle: on a busy machine the fastest and the slowest say little. */
export const middleOf = (runs, size) =>
  runs.toSorted((one, other) => size(one) - size(other))[Math.floor(runs.length / 2)];

/** So long the frames took of which 95 in 100 were faster. */
async function slowFrames(page, move) {
  // The recorder lives in the page and asks for another frame as long as the global still holds
  // its own list. Replacing that list is the signal to stop, so a loop left over can't run on
  // beside the next recording.
  await page.evaluate(() => {
    const frames = [];
    window.benchFrames = frames;
    let before = performance.now();
    const next = (now) => {
      frames.push(now - before);
      before = now;
      if (window.benchFrames === frames) requestAnimationFrame(next);
    };
    requestAnimationFrame(next);
  });
  await move();
  const frames = await page.evaluate(() => {
    const taken = window.benchFrames;
    window.benchFrames = null;
    // The first entry reaches from the start of the recording to the first frame, not from one
    // frame to the next, so it is dropped.
    return taken.slice(1);
  });
  // Of 200 frames this takes index 190, with 190 sorted before it.
  return frames.sort((a, b) => a - b)[Math.floor(frames.length * 0.95)];
}

export async function openMap(browser, address, { rider, screen, ready }) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'zh-TW',
    permissions: ['geolocation'],
    geolocation: HOME,
  });
  // Must come before the page is opened, as the script only runs in documents loaded afterwards.
  await keepAnnouncementsAway(context);
  const page = await context.newPage();
  await page.goto(`${address}w/bench/${rider ? `as/${rider}` : 'app/'}?screen=${screen}`);
  await page.locator(ready).first().waitFor();
  // Until everything that a start brings along has been done.
  await page.waitForTimeout(4000);
  return { page, devtools: await context.newCDPSession(page), close: () => context.close() };
}

/** There and back again, step by step as a screen tells of a finger. */
export async function pan({ page, devtools }) {
  const touch = (type, ...touchPoints) => devtools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', MIDDLE);
  // The sine goes from 0 to 1 and back: at step 30 the finger is at 345, 530, and at step 60 it is
  // where it began. Repeated rounds thus cross the same part of the map.
  for (let step = 0; step <= 60; step += 1) {
    const way = Math.sin((step / 60) * Math.PI);
    await touch('touchMove', { x: MIDDLE.x + 150 * way, y: MIDDLE.y + 200 * way });
    await page.waitForTimeout(16);
  }
  await touch('touchEnd');
  await page.waitForTimeout(300);
}

async function pinch({ devtools }) {
  // The two factors multiply to 1, so the second pinch undoes the zoom of the first.
  for (const scaleFactor of [1.6, 1 / 1.6]) {
    const touch = { ...MIDDLE, gestureSourceType: 'touch', relativeSpeed: 400 };
    await devtools.send('Input.synthesizePinchGesture', { ...touch, scaleFactor });
  }
}

export async function frames(opened) {
  // All rounds go into one recording, so the 95 % are taken over four gestures together.
  const repeated = (move) => async () => {
    for (let round = 0; round < ROUNDS; round += 1) await move(opened);
  };
  await opened.devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
  const panning = await slowFrames(opened.page, repeated(pan));
  const pinching = await slowFrames(opened.page, repeated(pinch));
  // Whatever follows on this page runs at full speed again, including the timed press on a marker
  // in `benchMap`.
  await opened.devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  return { panning, pinching };
}

/** The share of the main thread that it takes to follow the machines while nobody touches anything. */
async function share({ page, devtools }) {
  // The metrics are only collected once this is on.
  await devtools.send('Performance.enable');
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
  const read = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    const value = (name) => metrics.find((metric) => metric.name === name).value;
    return { at: value('Timestamp'), busy: value('TaskDuration') };
  };
  const before = await read();
  await page.waitForTimeout(10_000);
  const after = await read();
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  // Both differences are in seconds: 3 busy ones in 10 give 0.3. Dividing by the browser's own
  // timestamps allows for a wait that took longer than asked.
  return (after.busy - before.busy) / (after.at - before.at);
}

/** From the finger on a marker to its having gone, for its sheet. */
const answerToPress = (page) =>
  page.evaluate(async () => {
    const markers = [...document.querySelectorAll('[data-testid^="main_selectScooterStation_"]')];
    // Markers can lie under others or under a panel. Only one whose middle is hit can be pressed
    // by a finger, and `closest` is needed since the hit may be an element inside the marker.
    const marker = markers.find((one) => {
      const { x, y, width, height } = one.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height / 2)?.closest('[data-testid]') === one;
    });
    const from = performance.now();
    marker.click();
    // Needs a press that takes the marker out of the document, as nothing else ends the wait. The
    // answer is checked once a frame.
    while (marker.isConnected) await new Promise(requestAnimationFrame);
    return performance.now() - from;
  });

export const told = ({ panning, pinching }) =>
  `95 of 100 frames within ${panning.toFixed(0)} ms panning, ${pinching.toFixed(0)} ms pinching`;

const MARKER = '[data-testid^="main_selectScooterStation_"]';
const openMember = (browser, address) =>
  openMap(browser, address, { rider: 'verified', screen: 'DASHBOARD_SCREEN', ready: MARKER });

/** What it costs to follow a busy city. Several builds take turns. */
export async function benchFollowing(browser, builds) {
  const services = [];
  // All services stay up until the last turn is over, and each collects its own shares.
  for (const build of builds) services.push({ ...(await startService({ build, ...CITY })), shares: [] });
  for (let turn = 0; turn < TURNS; turn += 1) {
    for (const { address, shares } of services) {
      const member = await openMember(browser, address);
      shares.push(await share(member));
      await member.close();
    }
  }
  // The order of `builds` matters: the first figure stands alone and those after it are labelled
  // as before.
  const figures = services.map(({ shares }) => `${(middleOf(shares, Number) * 100).toFixed(0)} % of the main thread`);
  console.log(
    `following ${CITY.changes} changes a second among ${CITY.machines} machines, slowed ${SLOWED} times: ` +
      figures.join(' | before: '),
  );
  for (const { stop } of services) stop();
}

export async function benchMap(browser, build) {
  const { address, stop } = await startService({ build, ...CITY });

  const member = await openMember(browser, address);
  console.log(`map of a busy city, slowed ${SLOWED} times: ${told(await frames(member))}`);
  // The gestures may have left the rider's surroundings, so the map goes back and gets time to
  // settle before a marker is looked for.
  await member.page.getByRole('button', { name: '回到我的位置' }).click();
  await member.page.waitForTimeout(1500);
  console.log(`a pressed marker answers after ${(await answerToPress(member.page)).toFixed(0)} ms`);
  await member.close();

  // The same gestures without markers tell how much of the time is the map's own.
  const guest = await openMap(browser, address, { screen: 'GUEST_DASHBOARD_SCREEN', ready: '[data-testid="map"]' });
  console.log(`beside it the map without markers: ${told(await frames(guest))}`);
  await guest.close();
  stop();
}
