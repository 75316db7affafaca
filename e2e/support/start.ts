import { writeCodeFilm } from './codeFilm';

/** Starts one local service for the whole run; each test opens a world of its own in it. */
export default async function start() {
  const { build } = await import('../../scripts/lib/build.mjs');
  const { chromium, NO_CHROMIUM } = await import('../../scripts/lib/chromium.mjs');
  const { startService } = await import('../../scripts/lib/service.mjs');

  process.env.CHROMIUM_PATH ??= (await chromium()) ?? '';
  if (!process.env.CHROMIUM_PATH) throw new Error(NO_CHROMIUM);
  process.env.RIDER_FILM = await writeCodeFilm('vovodez://rent?engineLicenseNumber=RS-0100');
  const folder = process.env.RIDER_BUILD ?? (await build('web')).folder;
  const { address, stop } = await startService({ build: folder });
  process.env.RIDER_SERVICE = address;
  return stop;
}
