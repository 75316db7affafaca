/*
 * Decides what becomes of an HTTP upgrade request. A world's socket path is checked and handed to
 * that world's sockets; any other path goes to the bundler if there is one, or gets a 404. The
 * WebSocket handshake comes last, so a refusal can still be a plain HTTP answer.
 */
import { type IncomingMessage, request } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import { takeFault } from './faults';
import { spendOnceToken } from './tokens';
import type { Worlds } from './world';

const SOCKET_PATH = /^\/w\/([\w.-]{1,80})\/ws\/?$/;

/** Hands a socket of the bundler (live reload) on to it. */
function passOn(dev: string, incoming: IncomingMessage, socket: Duplex, head: Buffer) {
  const outgoing = request(new URL(dev).origin + incoming.url, { headers: incoming.headers });
  const end = () => socket.destroy();
  outgoing.on('upgrade', (reply, bundler, bundlerHead) => {
    // rawHeaders is a flat list of names and values in turn: ['Upgrade', 'websocket'] becomes
    // 'Upgrade: websocket', and odd positions are skipped as already used.
    const headers = reply.rawHeaders.flatMap((name, index, all) => (index % 2 ? [] : [`${name}: ${all[index + 1]}`]));
    socket.write(`HTTP/1.1 101 Switching Protocols\r\n${headers.join('\r\n')}\r\n\r\n`);
    // Bytes that arrived together with the handshake are in neither stream any more, so both sides
    // get theirs before the pipes start.
    bundler.write(head);
    socket.write(bundlerHead);
    bundler.on('error', end);
    bundler.on('close', end);
    socket.on('close', () => bundler.destroy());
    bundler.pipe(socket).pipe(bundler);
  });
  // A normal response means that the bundler declined the upgrade, so the socket is closed.
  outgoing.on('response', end);
  outgoing.on('error', end);
  outgoing.end();
}

export function refuse(socket: Duplex, status: string) {
  socket.end(`HTTP/1.1 ${status}\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`);
}

/** The app's own sockets come with a one-time token; who waits for a sign-in follows that one channel without. */
export function socketUpgrades(worlds: Worlds, dev?: string) {
  const server = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });

  const upgrade = (incoming: IncomingMessage, socket: Duplex, head: Buffer) => {
    // An error event without a listener would end the whole process.
    socket.on('error', () => socket.destroy());
    const url = new URL(`http://localhost${incoming.url}`);
    const name = SOCKET_PATH.exec(url.pathname)?.[1];
    if (!name) {
      if (dev) passOn(dev, incoming, socket, head);
      else refuse(socket, '404 Not Found');
      return;
    }
    const world = worlds.open(name);
    // Asked before the token is spent, so a planned failure doesn't cost one of its uses.
    if (takeFault(world, ({ kind }) => kind === 'sockets')) {
      refuse(socket, '503 Service Unavailable');
      return;
    }
    const channel = url.searchParams.get('subscribe');
    const accountId = spendOnceToken(world, url.searchParams.get('token'));
    if (accountId === null && !channel?.startsWith('login__')) {
      refuse(socket, '401 Unauthorized');
      return;
    }
    server.handleUpgrade(incoming, socket, head, (accepted) => {
      // Only a socket without an account starts with its channel; for one with an account the
      // subscribe parameter is ignored.
      world.sockets.accept(accepted, accountId, accountId === null && channel ? [channel] : []);
    });
  };

  const close = () => {
    for (const client of server.clients) client.terminate();
    server.close();
  };
  return { upgrade, close };
}
