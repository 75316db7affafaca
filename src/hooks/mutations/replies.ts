import { ErrorRecord } from '@/api/errorRecord';

type Response<Body> = { data: Body };
type Check<Body> = (body: Body) => void;

/** The body of a response, once the check has let it pass. Without one of its own a write takes `orCodeError`. */
export async function replyOf<Body>(request: Promise<Response<Body>>, check: Check<Body> = orCodeError): Promise<Body> {
  return (await responseOf(request, check)).data;
}

/** The whole response, once the check has let its body pass. */
export async function responseOf<R extends Response<unknown>>(
  request: Promise<R>,
  check: Check<R['data']> = orCodeError,
): Promise<R> {
  const response = await request;
  check(response.data);
  return response;
}

function refusalIn(body: unknown): unknown {
  return (body as { error?: unknown } | null | undefined)?.error;
}

// The service refuses inside successful replies too. Screens tell these forms apart, so each write names its own.

/** The error's message is the service's code. */
export function orCodeError(body: unknown) {
  const refusal = refusalIn(body);
  if (refusal) throw new ErrorRecord(refusal);
}

/** The error carries the whole reply as its `data`. */
export function orReplyError(body: unknown) {
  if (refusalIn(body) || (body as { success?: unknown } | null | undefined)?.success === false) {
    throw new ErrorRecord(body);
  }
}

/** Anything but `success: true` fails, with the reply as JSON text in the message. */
export function orJsonError(body: unknown) {
  if ((body as { success?: unknown } | null | undefined)?.success !== true) throw new ErrorRecord(body);
}
