import type { WebSocket } from 'ws';
import type { SocketMessage } from '@/models/records/socket';

type Connection = { socket: WebSocket; accountId: number | null; channels: Set<string> };
/** What the app sends; the keep-alive is the event "message". */
type Frame = { event?: string; data?: unknown };

const CLOSED_BY_SERVICE = 1012;

function readFrame(text: string): Frame {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

/** A changed e-mail address comes with a new access token, so only its owner may listen. */
function mayListen(accountId: number | null, channel: string) {
  return !channel.startsWith('update-email__') || channel === `update-email__${accountId}`;
}

/** The open sockets of a world and the channels that each of them follows. */
export class Sockets {
  private readonly connections = new Set<Connection>();

  get count() {
    return this.connections.size;
  }

  /** With an account: an app's own socket, which subscribes by frames. Without: one that follows a single channel. */
  accept(socket: WebSocket, accountId: number | null, channels: string[] = []) {
    const connection: Connection = { socket, accountId, channels: new Set(channels) };
    this.connections.add(connection);
    socket.on('close', () => this.connections.delete(connection));
    // A broken line ends in "close" as well.
    socket.on('error', () => socket.terminate());
    if (accountId === null) return;
    socket.on('message', (text) => {
      const { event, data } = readFrame(String(text));
      if (typeof data !== 'string') return;
      if (event === 'subscribe' && mayListen(accountId, data)) connection.channels.add(data);
      if (event === 'unsubscribe') connection.channels.delete(data);
    });
  }

  publish<Data>(channel: string, data: Data) {
    let text: string | undefined;
    for (const { socket, channels } of this.connections) {
      if (!channels.has(channel)) continue;
      text ??= JSON.stringify({ type: channel, data } satisfies SocketMessage<Data>);
      socket.send(text);
    }
  }

  channels() {
    return [...this.connections].map(({ accountId, channels }) => ({ accountId, channels: [...channels] }));
  }

  dropAll() {
    for (const { socket } of this.connections) socket.close(CLOSED_BY_SERVICE);
  }
}
