/** The figures that we steer by, each beside a naive way of doing the same in the same run. */
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { install } from './lib/install.mjs';

await install();
const { chromium: launcher } = await import('@playwright/test');
const { build } = await import('./lib/build.mjs');
const { benchMap } = await import('./lib/benchMap.mjs');
const { chromium } = await import('./lib/chromium.mjs');
const { bin, run } = await import('./lib/run.mjs');
const { startService } = await import('./lib/service.mjs');

for (const name of readdirSync('scripts/bench')) {
  const { output } = await run(bin('tsx'), ['scripts/lib/printBench.mts', join('scripts/bench', name)], {
    quiet: true,
  });
  console.log(output.trimEnd());
}

const megabytes = (bytes) => `${(bytes / 1e6).toFixed(2)} MB`;
function* scripts(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) yield* scripts(path);
    else if (/\.(js|hbc)$/.test(entry.name)) yield statSync(path).size;
  }
}
for (const platform of ['web', 'android', 'ios']) {
  const { folder } = await build(platform);
  const sizes = [...scripts(folder)];
  const total = sizes.reduce((sum, size) => sum + size, 0);
  console.log(
    `${platform} bundle: ${megabytes(Math.max(...sizes))} at start, ${megabytes(total)} with all that loads later`,
  );
}

const executablePath = await chromium();
if (executablePath) {
  const { folder } = await build('web');
  const { address, stop } = await startService({ build: folder });
  const browser = await launcher.launch({ executablePath });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const from = Date.now();
  await page.goto(`${address}w/bench/app/`);
  await page.getByTestId('splash').waitFor();
  console.log(`first screen after ${Date.now() - from} ms`);
  await page.close();
  stop();
  await benchMap(browser, folder);
  await browser.close();
}
process.exit(0);
