/*
 * Serves a world's start page and, apart from it, a JSON snapshot of the world's current state.
 * The page is a file on disk, while `/overview` is put together from the shared world on each
 * request and changes nothing in it. Mails, messages and log lines are reversed, so the last one
 * added comes first.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { subject } from '../context';
import { runningRide } from '../riders/rides';

const FILE = join(__dirname, 'start.html');
const LOG_LINES = 40;

export const startPage = subject();

startPage.get('/', (c) => {
  const url = new URL(c.req.url);
  // Read anew each time: changes show on reload. Its links are relative, so it has to lie in the world's folder.
  return url.pathname.endsWith('/') ? c.html(readFileSync(FILE, 'utf8')) : c.redirect(`${url.pathname}/`);
});

/** Everything that changes on the page, in one answer. */
startPage.get('/overview', (c) => {
  const world = c.get('world');
  return c.json({
    world: world.name,
    machines: world.machines.length,
    riders: world.riders.map(({ name, about, group }) => ({ name, about, group })),
    refusing: world.machines
      .filter(({ refuses }) => refuses)
      .map(({ plate, refuses }) => ({ plate, code: refuses?.rent ?? `return: ${refuses?.return}` })),
    riding: world.riders.flatMap((rider) => {
      const ride = runningRide(rider);
      // An empty array makes `flatMap` drop riders who aren't riding.
      if (!ride) return [];
      // Full minutes only: 90 seconds show as 1 here, while `billOf` rounds up and charges 2.
      const minutes = Math.floor((Date.now() - ride.startedAt) / 60_000);
      return [{ name: rider.name, plate: ride.plate, type: ride.type, minutes }];
    }),
    mails: world.mails
      .filter(({ isOpened }) => !isOpened)
      .map(({ id, to, purpose }) => ({ id, to, purpose }))
      .reverse(),
    sms: world.sms.slice(-5).reverse(),
    faults: world.faults,
    isPaused: world.isPaused,
    opensMails: world.opensMailsAfterMs !== null,
    sockets: world.sockets.count,
    log: world.log.slice(-LOG_LINES).reverse(),
  });
});
