import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { must } from './run.mjs';

const STAMP = 'node_modules/.installed-lock';

/** Installs what the lock file names, unless that is what lies there already. Uses nothing but Node.js and npm. */
export async function install() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === lock) return;
  console.log('Installing packages (about a minute) ...');
  await must('npm', ['ci', '--no-audit', '--no-fund'], { quiet: true });
  writeFileSync(STAMP, lock);
}
