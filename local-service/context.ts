import { type Context, Hono } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Rider } from './riders/rider';
import type { World } from './world';

export type ServiceEnv = { Variables: { world: World; rider: Rider | undefined } };
export type ServiceContext = Context<ServiceEnv>;

/** The routes of one subject. A trailing "/" makes no difference, as at the real service. */
export const subject = () => new Hono<ServiceEnv>({ strict: false });

/** A refusal with a status of its own; the app reads the code from `message`. */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    readonly status: ContentfulStatusCode = 400,
  ) {
    super(code);
  }
}

export function signedIn(c: ServiceContext): Rider {
  const rider = c.get('rider');
  if (!rider) throw new Refusal('Unauthorized', 401);
  return rider;
}

/** The JSON body; an empty one reads as an empty record. */
export async function bodyOf<Body extends object>(c: ServiceContext): Promise<Partial<Body>> {
  const text = await c.req.text();
  if (!text) return {};
  try {
    return JSON.parse(text) ?? {};
  } catch {
    throw new Refusal('The body is not JSON.');
  }
}

export const numberParam = (c: ServiceContext, name: string) => Number(c.req.param(name));

/** The address of the world as the client reached it. */
export function worldAddress(c: ServiceContext) {
  return `${new URL(c.req.url).origin}/w/${encodeURIComponent(c.get('world').name)}/`;
}
