/** Everything that has to hold, side by side where it can be. `npm test -- types unit` runs the named steps only. */
import { install } from './lib/install.mjs';

const started = Date.now();
await install();
const { build } = await import('./lib/build.mjs');
const { chromium, NO_CHROMIUM } = await import('./lib/chromium.mjs');
const { checkNativeProjects } = await import('./lib/nativeProjects.mjs');
const { bin, run } = await import('./lib/run.mjs');

async function program(name, args, env) {
  const { code, output } = await run(bin(name), args, { quiet: true, env });
  if (code !== 0) throw new Error(output.replace(/^(PASS| +✓) .*\n/gm, ''));
  return output;
}

/** So jest tells of a file that it could not load, and that a run of the failed tests alone would leave out. */
const UNREADABLE = 'Test suite failed to run';

/**
 * Beside everything else a test may fail for want of time alone. `again` runs those that have failed once more, when
 * nothing else runs: what fails twice has failed.
 */
async function tests(name, args, again, env) {
  try {
    await program(name, args, env);
  } catch (error) {
    if (!error.message.includes(UNREADABLE)) error.again = () => program(name, [...args, ...again], env);
    throw error;
  }
}

async function bundle(platform) {
  const { folder } = await build(platform);
  return folder;
}

async function roads() {
  const browser = await chromium();
  if (!browser) throw new Error(NO_CHROMIUM);
  const folder = await bundles.web;
  const env = { CHROMIUM_PATH: browser, RIDER_BUILD: folder, TEST_RUN: String(process.pid) };
  return tests('playwright', ['test'], ['--last-failed', '--workers=1'], env);
}

/** The road tests wait for this bundle; when only they are asked for, it is built for them. */
const bundles = {
  get web() {
    this.started ??= bundle('web');
    return this.started;
  },
};

const steps = {
  types: () => program('tsc', ['--noEmit', '-p', 'tsconfig.json']),
  'types of the browser variants': () => program('tsc', ['--noEmit', '-p', 'tsconfig.web.json']),
  lint: () => program('biome', ['check', '.']),
  unit: () => tests('jest', ['--ci', '--maxWorkers=4'], ['--onlyFailures', '--maxWorkers=1']),
  'web bundle': () => bundles.web,
  'Android bundle': () => bundle('android'),
  'iOS bundle': () => bundle('ios'),
  'native projects': checkNativeProjects,
  roads,
};

const wanted = process.argv.slice(2);
const chosen = Object.entries(steps).filter(([name]) => !wanted.length || wanted.some((word) => name.includes(word)));

const results = await Promise.all(
  chosen.map(async ([name, step]) => {
    const from = Date.now();
    const result = await step().then(
      () => ({ name, ok: true }),
      (error) => ({
        name,
        ok: false,
        why: error instanceof Error ? error.message : String(error),
        again: error?.again,
      }),
    );
    console.log(`${result.ok ? 'ok    ' : 'FAILED'} ${name} (${Math.round((Date.now() - from) / 1000)} s)`);
    return result;
  }),
);

for (const result of results.filter(({ again }) => again)) {
  console.log(
    `\nAgain, and alone: what has failed of "${result.name}". The first time it said:\n${result.why.trim()}\n`,
  );
  const why = await result.again().then(
    () => null,
    (error) => error.message,
  );
  console.log(why === null ? `ok     ${result.name}, at the second try` : `FAILED ${result.name}, twice`);
  Object.assign(result, { ok: why === null, why });
}

const failed = results.filter(({ ok }) => !ok);
for (const { name, why } of failed) console.log(`\n──── ${name} ────\n${why.trim()}`);
console.log(`\nDone in ${Math.round((Date.now() - started) / 1000)} s.`);
console.log(`${results.length - failed.length} passed, ${failed.length} failed`);
process.exit(failed.length || !results.length ? 1 : 0);
