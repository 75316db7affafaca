import type { MiddlewareHandler } from 'hono';
import type { ServiceEnv } from './context';

/** `status` and `ms` are missing while the answer is on its way. */
export type LogEntry = { at: string; method: string; path: string; status?: number; ms?: number; rider?: string };

const KEPT = 500;

/** The path inside the world, without anything that would let a reader of the log in. */
export function loggedPath(url: URL) {
  const path = url.pathname.replace(/^\/w\/[^/]+\//, '').replace(/(accounts\/auth\/)[^/]+/, '$1…');
  const query = [...url.searchParams].filter(([name]) => !/token/i.test(name));
  return query.length ? `${path}?${new URLSearchParams(query)}` : path;
}

export const logRequest: MiddlewareHandler<ServiceEnv> = async (c, next) => {
  const { log } = c.get('world');
  const startedAt = Date.now();
  const entry: LogEntry = {
    at: new Date(startedAt).toISOString(),
    method: c.req.method,
    path: loggedPath(new URL(c.req.url)),
    rider: c.get('rider')?.name,
  };
  log.push(entry);
  if (log.length > KEPT) log.shift();
  await next();
  entry.status = c.res.status;
  entry.ms = Date.now() - startedAt;
};
