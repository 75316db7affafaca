import { html, raw } from 'hono/html';
import { Refusal, subject } from '../context';
import { issueToken } from '../tokens';

export const signInAs = subject();

/** The device of riders who are there to be moved from it. */
const ELSEWHERE = 'another-phone';

/** JSON inside a script must not be able to end it. */
const scriptValue = (value: unknown) => raw(JSON.stringify(value).replaceAll('<', '\\u003c'));

/**
 * Hands the token over within the tab, never in an address, and opens the app with the query it was given. Without a
 * name it opens it for a visitor.
 */
signInAs.get('/:rider?', (c) => {
  const world = c.get('world');
  const name = c.req.param('rider');
  const rider = world.riders.find((candidate) => candidate.name === name);
  if (name && !rider) throw new Refusal(`Nobody here is called ${name}.`, 404);
  // Whoever is tried on a computer and then on a phone isn't asked which one he belongs to.
  if (rider && rider.account.boundDeviceImei !== ELSEWHERE) rider.account.boundDeviceImei = null;
  const signIn =
    rider && html`sessionStorage.setItem(folder + ':ACCESS_TOKEN', ${scriptValue(issueToken(world, rider))});`;
  c.header('Cache-Control', 'no-store');
  return c.html(html`<!doctype html>
    <title>${name ?? 'Visitor'}</title>
    <script>
      const folder = new URL('../app/', location.href).pathname;
      for (const key of Object.keys(sessionStorage)) if (key.startsWith(folder + ':')) sessionStorage.removeItem(key);
      ${signIn}
      location.replace(folder + location.search + location.hash);
    </script>`);
});
