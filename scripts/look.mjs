/**
 * Pictures of components or screens at phone size, as one contact sheet.
 *
 *   npm run look                                   every component, 390 points wide
 *   npm run look -- buttons Toast                  samples by group or name
 *   npm run look -- MEMBER_SETTING_SCREEN --as verified --widths 320,390,430
 *
 * Options: --widths 320,390,430 · --as RIDER · --world NAME · --wait MS · --params JSON (for a screen) · --out FILE
 */
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { parseArgs } from 'node:util';
import { install } from './lib/install.mjs';

// Has to come before the imports below: they are dynamic because static ones would be resolved
// before the packages are installed.
await install();
const { chromium: launcher } = await import('@playwright/test');
const { keepAnnouncementsAway } = await import('./lib/announcements.mjs');
const { build } = await import('./lib/build.mjs');
const { chromium, NO_CHROMIUM } = await import('./lib/chromium.mjs');
const { startService } = await import('./lib/service.mjs');

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    widths: { type: 'string', default: '390' },
    as: { type: 'string' },
    world: { type: 'string', default: 'look' },
    wait: { type: 'string', default: '1500' },
    params: { type: 'string' },
    out: { type: 'string', default: `.cache/look/${process.pid}.png` },
  },
});

const executablePath = await chromium();
if (!executablePath) throw new Error(NO_CHROMIUM);
const { folder } = await build('web');
const { address, stop } = await startService({ build: folder });
const browser = await launcher.launch({ executablePath });
/**
 * The address has to end with a slash, as the path is simply appended.
 */
const world = `${address}w/${values.world}/`;

const context = await browser.newContext({
  deviceScaleFactor: 2,
  locale: 'zh-TW',
  reducedMotion: 'reduce',
  timezoneId: 'Asia/Taipei',
  permissions: ['geolocation'],
  geolocation: { latitude: 24.786910883028696, longitude: 120.99727397867707 },
});
await keepAnnouncementsAway(context);

/**
 * The app itself knows its samples: opened with an empty look, it lists them as JSON in the
 * element look-names.
 */
async function sampleNames() {
  const page = await context.newPage();
  await page.goto(`${world}app/?look=`);
  const text = await page.getByTestId('look-names').textContent();
  await page.close();
  return JSON.parse(text ?? '[]');
}

const isScreen = (name) => /^[A-Z0-9_]+_SCREEN$/.test(name) || name.startsWith('SCAN_') || name.startsWith('TEACHING_');
/**
 * The list costs a page load, so it is skipped when every word names a screen.
 */
const samples = positionals.length && positionals.every(isScreen) ? [] : await sampleNames();
/**
 * A word that is no screen selects a whole group by its exact name, or samples by a part of
 * theirs. Without words, every sample is taken.
 */
const subjects = positionals.length
  ? positionals.flatMap((word) =>
      isScreen(word)
        ? [
            {
              name: word,
              query: `?screen=${word}${values.params ? `&params=${encodeURIComponent(values.params)}` : ''}`,
            },
          ]
        : samples
            .filter(({ name, group }) => group === word || name.includes(word))
            .map(({ name }) => ({ name, query: `?look=${encodeURIComponent(name)}` })),
    )
  : samples.map(({ name }) => ({ name, query: `?look=${encodeURIComponent(name)}` }));
if (!subjects.length) throw new Error(`Nothing is called ${positionals.join(', ')}.`);

const widths = values.widths.split(',').map(Number);
const shots = [];
/**
 * push answers the new length, so each job reserves its own place in shots. Two subjects at widths
 * 320 and 390 get the places 0 to 3, and the sheet keeps this order whichever page is ready first.
 */
const queue = subjects.flatMap((subject) =>
  widths.map((width) => ({ ...subject, width, index: shots.push(null) - 1 })),
);
const open = (query) => `${world}${values.as ? `as/${values.as}` : 'app/'}${query}`;

/** One page at a time, and in front: pictures of pages behind others come out tiled. */
let turn = Promise.resolve();
/**
 * Each call waits for the picture before it by chaining onto turn, while the pages themselves load
 * side by side.
 */
function pictureOf(page) {
  const picture = turn.then(async () => {
    await page.bringToFront();
    return page.screenshot();
  });
  // turn must settle well even when a picture fails, or every later one would fail with it. The
  // caller still sees the error through picture.
  turn = picture.then(
    () => {},
    () => {},
  );
  return picture;
}

async function worker() {
  // shift runs without a pause between look and take, so no two workers get the same job.
  for (let job = queue.shift(); job; job = queue.shift()) {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.log(`${job.name}: ${error.message}`));
    // The height follows from the width: 390 gives 842.
    await page.setViewportSize({ width: job.width, height: Math.round(job.width * 2.16) });
    await page.goto(open(job.query));
    await page.waitForTimeout(Number(values.wait));
    const picture = await pictureOf(page);
    shots[job.index] = { ...job, picture: picture.toString('base64') };
    await page.close();
  }
}
// Six workers share the queue; the first error among them ends the script.
await Promise.all(Array.from({ length: 6 }, worker));

const sheet = await context.newPage();
/**
 * With several widths a row holds at most two subjects: three widths give up to 6 columns. With
 * one width there are at most 5.
 */
const columns = Math.min(shots.length, widths.length > 1 ? widths.length * 2 : 5);
await sheet.setViewportSize({ width: columns * 300 + 20, height: 800 });
await sheet.setContent(`<body style="margin:10px;background:#ddd;font:12px sans-serif;display:grid;gap:10px;
  grid-template-columns:repeat(${columns},minmax(0,1fr))">${shots
    .map(
      ({ name, width, picture }) =>
        `<div>${name} · ${width}<img style="width:100%" src="data:image/png;base64,${picture}"></div>`,
    )
    .join('')}`);
mkdirSync(dirname(values.out), { recursive: true });
// The context draws two pixels a point; scale css brings the sheet back to one, which keeps the
// file smaller.
await sheet.screenshot({ path: values.out, fullPage: true, scale: 'css' });
await browser.close();
stop();
console.log(`${shots.length} pictures on ${values.out}`);
process.exit(0);
