import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { bin, must, run } from './run.mjs';
import { copyWebFonts } from './webFonts.mjs';

const BUILDS = '.cache/build';
const SOURCES = [
  'src',
  'assets',
  'public',
  'index.ts',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'tsconfig.json',
  'package-lock.json',
  '.env',
  '.env.local',
];
/** Several people build side by side, and a build that is being served must not vanish. */
const KEPT_BUILDS = 16;

function* filesOf(path) {
  if (!existsSync(path)) return;
  if (!statSync(path).isDirectory()) {
    yield path;
    return;
  }
  for (const name of readdirSync(path).sort()) yield* filesOf(join(path, name));
}

function hashOf(texts) {
  const hash = createHash('sha256');
  for (const text of texts) hash.update(text).update('\0');
  return hash.digest('hex').slice(0, 16);
}

/** The settings as the app's configuration sees them, `.env` included. */
const settingsText = async () => (await must(bin('expo'), ['config', '--json'], { quiet: true })).trim();

function dropOldBuilds(platform) {
  const builds = readdirSync(BUILDS).filter((name) => name.startsWith(`${platform}-`));
  const age = (name) => statSync(join(BUILDS, name)).mtimeMs;
  for (const name of builds.sort((a, b) => age(b) - age(a)).slice(KEPT_BUILDS)) {
    rmSync(join(BUILDS, name), { recursive: true, force: true });
  }
}

/**
 * The folder with the bundle of today's sources and settings, built when there is none yet.
 * Folders are named by content and moved into place when whole, so that runs side by side never meet. `isText`: phones
 * get their own machine's code otherwise.
 */
export async function build(platform, { isText = false } = {}) {
  if (platform === 'web') copyWebFonts();
  mkdirSync(BUILDS, { recursive: true });
  const settings = await settingsText();
  const sources = [...SOURCES].flatMap((source) => [...filesOf(source)]).filter((file) => !/\.test\.tsx?$/.test(file));
  const folder = join(
    BUILDS,
    `${platform}-${isText ? 'text-' : ''}${hashOf([settings, ...sources.flatMap((file) => [file, readFileSync(file)])])}`,
  );
  if (existsSync(folder)) return { folder, built: false };

  // The bundler's cache does not notice changed settings, so they cost one build from nothing.
  const stamp = join(BUILDS, `${platform}.settings`);
  const settingsHash = hashOf([settings]);
  const fresh = existsSync(stamp) && readFileSync(stamp, 'utf8') === settingsHash ? [] : ['--clear'];
  const unfinished = join(BUILDS, `unfinished-${platform}-${process.pid}`);
  const { code, output } = await run(
    bin('expo'),
    ['export', '--platform', platform, '--output-dir', unfinished, ...fresh, ...(isText ? ['--no-bytecode'] : [])],
    {
      quiet: true,
      env: { CI: '1', EXPO_NO_TELEMETRY: '1', SENTRY_DISABLE_AUTO_UPLOAD: 'true' },
    },
  );
  if (code !== 0) {
    rmSync(unfinished, { recursive: true, force: true });
    throw new Error(`The ${platform} bundle can't be built:\n${output}`);
  }
  writeFileSync(stamp, settingsHash);
  if (existsSync(folder)) rmSync(unfinished, { recursive: true, force: true });
  else renameSync(unfinished, folder);
  dropOldBuilds(platform);
  return { folder, built: true };
}
