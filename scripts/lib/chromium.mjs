/*
 * Looks for a Chromium program in a fixed order, CHROMIUM_PATH first and then the folders of PATH.
 * When neither has one, root on a system with apt-get installs it and the search runs once more.
 */
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function find() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  // Names count before folders: a chromium in the last folder of PATH wins over a google-chrome in
  // the first.
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path));
}

/** The browser that tests and pictures use: from CHROMIUM_PATH or PATH, else installed where we may. null: none to be had. */
export async function chromium() {
  const found = find();
  if (found) return found;
  const mayInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (mayInstall) {
    console.log('Installing Chromium ...');
    await run('apt-get', ['update'], { quiet: true });
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    await run('apt-get', ['install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk'], {
      quiet: true,
      env,
    });
  }
  // An exit code does not make run reject, so this second search is what tells whether the install
  // worked.
  return find() ?? null;
}

export const NO_CHROMIUM = 'No Chromium found: install it (apt install chromium) or set CHROMIUM_PATH to its program.';
