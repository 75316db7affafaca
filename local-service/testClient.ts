/*
 * Drives one named world of the service over real HTTP and WebSocket connections. Requests go
 * through send, which adds the token; signInAs fills that token, so it has to come before anything
 * that needs a rider. Frames of all opened sockets gather in one list, and waiting is done by
 * polling with until.
 */
import { once } from 'node:events';
// The test environment's own `fetch` is a phone's.
import { type IncomingMessage, request } from 'node:http';
import { text } from 'node:stream/consumers';
import { WebSocket } from 'ws';

type Frame = { type: string; data: Record<string, unknown> };

/** One world, spoken to as a phone, a browser and a test would. */
export class TestClient {
  private readonly sockets: WebSocket[] = [];
  readonly frames: Frame[] = [];
  token = '';

  constructor(
    readonly world: string,
    private readonly address: string,
  ) {}

  /**
   * A string body goes out as it is, anything else as JSON; without a body nothing is written.
   */
  async send(path: string, method = 'GET', body?: unknown, type = 'application/json') {
    const headers = { Authorization: this.token, 'Content-Type': type };
    const call = request(`${this.address}w/${this.world}/${path}`, { method, headers });
    call.end(typeof body === 'string' ? body : JSON.stringify(body));
    const [reply] = (await once(call, 'response')) as [IncomingMessage];
    const content = await text(reply);
    // Only text that starts like an object or a list is parsed, so an empty reply stays an empty
    // string and HTML stays text.
    return { status: reply.statusCode, data: /^[[{]/.test(content) ? JSON.parse(content) : content };
  }
  get = async (path: string) => (await this.send(`api/${path}`)).data;
  post = async (path: string, body?: unknown) => (await this.send(`api/${path}`, 'POST', body)).data;
  control = async (path: string, method = 'GET', body?: unknown) =>
    (await this.send(`control/${path}`, method, body)).data;

  /** Opens the app's page of a seeded rider and takes the token that it leaves in the tab. */
  async signInAs(rider: string) {
    const { data } = await this.send(`as/${rider}`);
    this.token = /ACCESS_TOKEN', "([^"]+)"/.exec(data)?.[1] ?? '';
    return this;
  }

  /** Opened, or refused. */
  async listen(query: string, channels: string[] = []) {
    const socket = new WebSocket(`${this.address.replace('http', 'ws')}w/${this.world}/ws/?${query}`);
    this.sockets.push(socket);
    // Attached before the wait for opening, so that a frame sent right after it isn't lost.
    socket.on('message', (frame) => this.frames.push(JSON.parse(String(frame))));
    // once rejects when the socket emits an error, which is how a refused upgrade turns into
    // false.
    const opened = await once(socket, 'open').then(
      () => true,
      () => false,
    );
    if (!opened) return false;
    for (const data of channels) socket.send(JSON.stringify({ event: 'subscribe', data }));
    return opened;
  }

  async listenAsRider(channels: string[]) {
    await this.listen(`token=${(await this.get('accounts/get-one-time-token')).token}`, channels);
    // Sending a subscription doesn't tell when the service has handled it, so this waits until the
    // count fits. It looks at the first socket in the list only.
    await until(async () => (await this.control('sockets'))[0]?.channels.length === channels.length);
  }

  /**
   * Finds the oldest frame of the type, including one that came before the call.
   */
  frame = (type: string) => until(async () => this.frames.find((frame) => frame.type === type));
}

/** Asks again until there is an answer. */
export async function until<Value>(read: () => Promise<Value>): Promise<NonNullable<Value>> {
  // Up to 100 tries with 10 ms between them, so about a second plus the time of the reads. Zero,
  // false and an empty string count as no answer yet.
  for (let tries = 0; tries < 100; tries += 1) {
    const value = await read();
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
  throw new Error('It never came.');
}
