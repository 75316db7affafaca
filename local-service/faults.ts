import type { HttpBindings } from '@hono/node-server';
import type { MiddlewareHandler, Next } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { ServiceContext, ServiceEnv } from './context';
import { newId } from './ids';
import type { World } from './world';

type Timeout = { isDone?: boolean; breaksAfterMs?: number; doneAfterMs?: number };
/** How a call goes wrong; README.md tells each kind. */
type FaultKind =
  | { kind: 'delay'; ms?: number }
  | ({ kind: 'timeout' } & Timeout)
  | { kind: 'status'; status?: number; message?: string }
  | { kind: 'refusal'; code: string; status?: number }
  | { kind: 'error'; code: string }
  | { kind: 'reply'; body?: unknown; status?: number }
  | { kind: 'html'; status?: number }
  | { kind: 'sockets' };

export type FaultRequest = FaultKind & {
  /** Path inside the world, or inside its API; `*` stands for anything. Missing: every call. */
  path?: string;
  method?: string;
  /** How many calls it hits; missing: until it is lifted. */
  times?: number;
};
export type Fault = FaultRequest & { id: number };

const LONGER_THAN_ANY_CLIENT_WAITS_MS = 60_000;
const KINDS: Record<FaultKind['kind'], true> = {
  delay: true,
  timeout: true,
  status: true,
  refusal: true,
  error: true,
  reply: true,
  html: true,
  sockets: true,
};

export function addFault(world: World, request: Partial<FaultRequest>): Fault | null {
  if (!request.kind || !Object.hasOwn(KINDS, request.kind)) return null;
  const fault = { ...request, id: newId(world) } as Fault;
  if (fault.times !== 0) world.faults.push(fault);
  if (fault.kind === 'sockets') world.sockets.dropAll();
  return fault;
}

function matches(pattern: string, path: string) {
  const pieces = pattern.replace(/^\//, '').split('*');
  const text = pieces.map((piece) => piece.replace(/[.+?^${}()|[\]\\]/g, '\\$&')).join('.*');
  return new RegExp(`^(api/)?${text}/?$`).test(path);
}

/** The fault that hits this call, used up by one. */
export function takeFault(world: World, isHit: (fault: Fault) => boolean) {
  const fault = world.faults.find(isHit);
  if (fault?.times !== undefined) {
    fault.times -= 1;
    if (fault.times <= 0) world.faults.splice(world.faults.indexOf(fault), 1);
  }
  return fault;
}

const HTML_PAGE = '<!doctype html><title>502 Bad Gateway</title><h1>502 Bad Gateway</h1>';

function wait(ms: number, signal: AbortSignal) {
  return new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, ms);
    signal.addEventListener('abort', () => {
      clearTimeout(timer);
      resolve();
    });
  });
}

/** The connection breaks in mid-call; what was asked for is done that much later, or never. */
async function dropped(c: ServiceContext, next: Next, { breaksAfterMs = 1000, doneAfterMs }: Timeout) {
  const { method, headers, signal } = c.req.raw;
  const isDoneLater = doneAfterMs !== undefined && !c.finalized;
  // The body comes off the connection while there is one.
  const body = isDoneLater && !['GET', 'HEAD'].includes(method) ? await c.req.raw.arrayBuffer() : undefined;
  await wait(breaksAfterMs, signal);

  const { socket } = (c.env as HttpBindings).outgoing;
  // Browsers silently repeat a call whose connection ends without a single byte, so an answer begins.
  socket?.write('HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n');
  socket?.destroySoon();
  if (!isDoneLater) return;

  await new Promise((resolve) => setTimeout(resolve, doneAfterMs));
  c.req.raw = new Request(c.req.url, { method, headers, body });
  await next();
}

export const failOnDemand: MiddlewareHandler<ServiceEnv> = async (c, next) => {
  const path = new URL(c.req.url).pathname.replace(/^\/w\/[^/]+\//, '');
  const fault = takeFault(
    c.get('world'),
    ({ kind, path: pattern = '*', method = c.req.method }) =>
      kind !== 'sockets' && method.toUpperCase() === c.req.method && matches(pattern, path),
  );
  const { signal } = c.req.raw;
  switch (fault?.kind) {
    case 'delay':
      // The answer is worked out at once and comes late: it may be out of date by then.
      await next();
      await wait(fault.ms ?? 3000, signal);
      return;
    case 'timeout':
      if (fault.isDone) await next();
      if (fault.doneAfterMs === undefined && fault.breaksAfterMs === undefined) {
        await wait(LONGER_THAN_ANY_CLIENT_WAITS_MS, signal);
      } else await dropped(c, next, fault);
      // Nobody hears how the work ended, only the log.
      if (c.finalized) return;
      return c.json({ statusCode: 504, message: 'Gateway Timeout' }, 504);
    case 'status': {
      const status = (fault.status ?? 500) as ContentfulStatusCode;
      return c.json(
        { statusCode: status, message: fault.message ?? (status === 401 ? 'Unauthorized' : 'Fault') },
        status,
      );
    }
    case 'refusal': {
      const status = (fault.status ?? 400) as ContentfulStatusCode;
      return c.json({ statusCode: status, message: fault.code }, status);
    }
    case 'error':
      return c.json({ error: fault.code });
    case 'reply': {
      const status = (fault.status ?? 200) as ContentfulStatusCode;
      return fault.body === undefined ? c.body('', status) : c.json(fault.body, status);
    }
    case 'html':
      return c.html(HTML_PAGE, (fault.status ?? 200) as ContentfulStatusCode);
    default:
      return next();
  }
};
