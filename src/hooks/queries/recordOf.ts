import { ErrorRecord } from '@/api/errorRecord';

type Reply<Body> = Promise<{ data: Body }>;

const isRefusal = (body: unknown) => Boolean((body as { error?: unknown } | null | undefined)?.error);
const isNothing = (body: unknown) =>
  !body || (typeof body === 'object' && !Array.isArray(body) && Object.keys(body).length === 0);

/**
 * The record of a reply that always has one. A refusal inside a success, and a reply with nothing of what was asked
 * for, are no answer: "no plan" or "no debts" may not be read out of them.
 */
export async function recordOf<Body>(request: Reply<Body>): Promise<NonNullable<Body>> {
  const { data } = await request;
  if (isRefusal(data) || isNothing(data)) throw new ErrorRecord(data);
  return data as NonNullable<Body>;
}

/** The record of a reply, or null where the service has none: it then sends nothing at all. */
export async function recordOrNone<Body>(request: Reply<Body>): Promise<NonNullable<Body> | null> {
  const { data } = await request;
  if (isRefusal(data)) throw new ErrorRecord(data);
  return isNothing(data) ? null : (data as NonNullable<Body>);
}
