/** @jest-environment node */
import { once } from 'node:events';
// The test environment's own `fetch` is a phone's.
import { type IncomingMessage, request } from 'node:http';
import { startLocalService } from './server';

type Service = Awaited<ReturnType<typeof startLocalService>>;
let service: Service;
beforeAll(async () => {
  service = await startLocalService();
});
afterAll(() => service.close());

/** `PORT` stands for the service's own. */
async function statusOf(method: string, named: { Host?: string; Origin?: string; Upgrade?: string }) {
  // The port is known only after the start, but the table below is built before it. Going through
  // JSON fills it into all the headers at once.
  const headers = JSON.parse(JSON.stringify(named).replaceAll('PORT', String(service.port)));
  const call = request(`${service.address}w/own/control/settings`, { method, headers });
  call.end(method === 'POST' ? '{}' : undefined);
  const [reply] = (await once(call, 'response')) as [IncomingMessage];
  // The body isn't needed, but unread it would hold on to the connection.
  reply.resume();
  return reply.statusCode;
}

/**
 * Node takes a request for an upgrade only if `Connection` says so too.
 */
const SOCKET = { Upgrade: 'websocket', Connection: 'Upgrade' };

// The last column tells whether the call is refused. A strange name in `Host` is enough, even for
// a GET. Otherwise the origin counts only for writes and sockets, and must equal the host
// including its port, which neither `null` nor `localhost:3000` does.
test.each([
  ['a script', 'POST', {}, false],
  ['its own page', 'POST', { Host: 'localhost:PORT', Origin: 'http://localhost:PORT' }, false],
  ['a phone on the same network', 'POST', { Host: '192.168.1.7:PORT', Origin: 'http://192.168.1.7:PORT' }, false],
  ['a link on a web site', 'GET', { Host: 'localhost:PORT', Origin: 'https://a.example' }, false],
  ['a form on a web site', 'POST', { Host: 'localhost:PORT', Origin: 'https://a.example' }, true],
  ['a page that hides where it is from', 'POST', { Host: 'localhost:PORT', Origin: 'null' }, true],
  ['another service on this computer', 'POST', { Host: 'localhost:PORT', Origin: 'http://localhost:3000' }, true],
  ['a socket of a web site', 'GET', { ...SOCKET, Host: 'localhost:PORT', Origin: 'https://a.example' }, true],
  ['a web site whose name leads here', 'GET', { Host: 'a.example:PORT' }, true],
])('%s', async (_, method, headers, isRefused) => {
  // Only 403 means refused; any other status shows that the call got past this check.
  expect((await statusOf(method, headers)) === 403).toBe(isRefused);
});
