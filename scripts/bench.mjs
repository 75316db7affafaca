/**
 * The figures that we steer by, each beside a naive way of doing the same in the same run.
 *
 *   npm run bench
 *   npm run bench -- --before FOLDER   presses, starts and map also with an older build for the browser, in turns
 */
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { install } from './lib/install.mjs';

// Has to finish before the imports below. They are dynamic for that reason: static ones would be
// loaded before this line runs.
await install();
const { chromium: launcher } = await import('@playwright/test');
const { build } = await import('./lib/build.mjs');
const { benchJobs } = await import('./lib/benchJobs.mjs');
const { benchFollowing, benchMap } = await import('./lib/benchMap.mjs');
const { benchPresses } = await import('./lib/benchPresses.mjs');
const { benchStart } = await import('./lib/benchStart.mjs');
const { chromium } = await import('./lib/chromium.mjs');
const { modulesAtStart } = await import('./lib/modulesAtStart.mjs');
const { bin, run } = await import('./lib/run.mjs');
const { startService } = await import('./lib/service.mjs');

const { before } = parseArgs({ options: { before: { type: 'string' } } }).values;

// Each benchmark gets a process of its own, one after the other, so they don't compete for the
// processor or share a warmed-up engine.
for (const name of readdirSync('scripts/bench')) {
  const { output } = await run(bin('tsx'), ['scripts/lib/printBench.mts', join('scripts/bench', name)], {
    quiet: true,
  });
  console.log(output.trimEnd());
}

const megabytes = (bytes) => `${(bytes / 1e6).toFixed(2)} MB`;
/**
 * Walks the folder and its subfolders and yields the size in bytes of each .js or .hbc file; other
 * assets don't count towards the bundle.
 */
function* scripts(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) yield* scripts(path);
    else if (/\.(js|hbc)$/.test(entry.name)) yield statSync(path).size;
  }
}
for (const platform of ['web', 'android', 'ios']) {
  const { folder } = await build(platform);
  const total = [...scripts(folder)].reduce((sum, size) => sum + size, 0);
  console.log(`${platform} bundle: ${megabytes(total)}`);
}
/**
 * Needs a build of its own with isText, apart from the Android build measured above.
 */
const { ran, all } = modulesAtStart((await build('android', { isText: true })).folder);
console.log(`phones run ${ran} of ${all} modules before they draw anything`);

const SLOWED = 4;

/** The way of somebody who has never opened the app. */
async function benchFirstLoad(browser, address) {
  // A page opened straight from the browser gets a fresh context, so no cache or storage of an
  // earlier page speeds it up.
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-TW' });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
  const sizes = [];
  page.on('response', async (response) => {
    // Collects promises, as the bodies may still be arriving; they are awaited together once both
    // times have been taken, so reading them doesn't hold up the clock.
    if (response.request().resourceType() === 'script') sizes.push(response.body().then(({ length }) => length));
  });
  const from = Date.now();
  await page.goto(`${address}w/bench/app/`);
  await page.getByTestId('splash').waitFor();
  const splash = Date.now() - from;
  await page.getByText('使用 Email 登入／註冊').waitFor();
  // Counted from the same start as the splash, so it includes that time: 900 ms and 2,000 ms mean
  // 1,100 ms between the two.
  const register = Date.now() - from;
  const loaded = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0);
  console.log(
    `slowed ${SLOWED} times: splash after ${splash} ms, sign-in page after ${register} ms, with ${megabytes(loaded)} of scripts`,
  );
  await page.close();
}

const executablePath = await chromium();
// Without a browser the bundle sizes and module counts above are still printed, and only the
// measurements in pages are left out.
if (executablePath) {
  const { folder } = await build('web');
  const { address, stop } = await startService({ build: folder });
  const browser = await launcher.launch({ executablePath });
  await benchFirstLoad(browser, address);
  await benchJobs(browser, address);
  // The first two measurements share this service; the ones below are given build folders instead
  // of its address.
  stop();
  // With --before, the older folder comes second in the list for presses, starts and following;
  // benchMap gets the present build only.
  const builds = before ? [folder, before] : [folder];
  await benchPresses(browser, builds);
  await benchStart(browser, builds);
  await benchFollowing(browser, builds);
  await benchMap(browser, folder);
  await browser.close();
}
// Ends the process even if something that was started still holds it open.
process.exit(0);
