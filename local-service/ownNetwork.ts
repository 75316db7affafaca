import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';

/** Names that nobody outside can lead here. Any web site can have one of its own point at this computer. */
function isOwnName(name: string) {
  return isIP(name) > 0 || /^(.+\.)?localhost$|^[\w-]+(\.local)?$/.test(name);
}

/**
 * Whoever reaches the service can open any rider, so the web sites that a developer visits must not: neither under a name
 * of theirs, nor by writing or opening sockets across from their pages. Phones and scripts name no origin, or the
 * service's own. `listensTo`: the name under which it was told to be reached.
 */
export function isForeign(
  { method = 'GET', headers: { host = '', origin, upgrade } }: IncomingMessage,
  listensTo: string,
) {
  const name = host
    .replace(/:\d*$/, '')
    .replace(/^\[|\]$/g, '')
    .toLowerCase();
  if (name !== listensTo.toLowerCase() && !isOwnName(name)) return true;
  const isRead = ['GET', 'HEAD'].includes(method) && !upgrade;
  return !isRead && origin !== undefined && origin.replace(/^\w+:\/\//, '') !== host;
}
