import { parseJsonText } from '@/utils/jsonText';

export type FailedRequest = { url: string; method: string; data: string };

/**
 * What a failed request of the service's clients rejects with: the fields of the service's refusal, or those of the
 * transport failure when no reply came, and the request itself.
 */
export type RequestError = {
  message: string;
  statusCode?: number;
  code?: string;
  error?: unknown;
  originalRequest?: FailedRequest;
  /** Refused for a token that another one has replaced since: it says nothing about the session. */
  isTokenReplaced?: true;
  /** Only of an `ErrorRecord`. */
  data?: unknown;
};

/**
 * An error that carries the service's code, or its whole reply, on to whoever catches it. Where it hides a failure that
 * was no refusal, such as a time-out, that one is its `cause`.
 */
export class ErrorRecord extends Error {
  constructor(
    readonly data: unknown,
    options?: { cause: unknown },
  ) {
    super(typeof data === 'string' ? data : JSON.stringify(data), options);
    this.name = 'ErrorRecord';
  }
}

/** A write was given up because its rider has left: nobody is there to be told. */
export class RiderLeft extends Error {
  constructor() {
    super('The rider has left.');
    this.name = 'RiderLeft';
  }
}

/** The failed request behind an error. */
export const requestOf = (error: unknown): unknown =>
  error instanceof ErrorRecord && error.cause ? requestOf(error.cause) : error;

/** The status of the reply; undefined when none came. The help desk's client hands on the library's own error. */
export function statusOf(error: unknown): number | undefined {
  const { statusCode, response } = (requestOf(error) ?? {}) as RequestError & { response?: { status?: number } };
  return statusCode ?? response?.status;
}

/** Refused, and the same request will be refused again. */
export function isFinalRefusal(error: unknown) {
  const status = statusOf(error) ?? 0;
  return status >= 400 && status < 500 && ![401, 408, 429].includes(status);
}

/** No answer in time. What was asked for may have been done all the same. */
export const isTimeout = ({ code, message }: Partial<RequestError>) =>
  code === 'ECONNABORTED' && String(message).includes('timeout');

/** The request never got through, or its answer never came back. */
export const isConnectionLost = ({ code, message }: Partial<RequestError>) =>
  code === 'ERR_NETWORK' || code === 'ECONNABORTED' || message === 'Network Error';

/** The service doesn't know the token that came with the request, or no longer takes it. */
export const isUnauthorized = (error: unknown) =>
  refusalCode(error) === 'Unauthorized' && !(requestOf(error) as RequestError).isTokenReplaced;

/** What payments fail with when the service has not said what became of them. */
export const UNHANDLED = 'Unhandled exception';
/** Stands for a refusal that gives no reason. */
const UNNAMED = 'REFUSED';

const isCode = (text: string) => /^[A-Z][A-Z0-9_]*$/.test(text);
/** The client's own words for a reply without any: a proxy's page, most likely. */
const isWordless = (text: string) => text === '' || text === UNHANDLED || text.startsWith('Request failed with status');

function textsIn(reply: unknown): string[] {
  if (typeof reply === 'string') {
    const record = parseJsonText<object | null>(reply, null);
    return typeof record === 'object' && record !== null ? textsIn(record) : isWordless(reply) ? [] : [reply];
  }
  if (Array.isArray(reply)) return reply.flatMap(textsIn);
  if (typeof reply !== 'object' || reply === null) return [];
  const { message, error, reasons, success } = reply as Record<string, unknown>;
  const texts = [message, error, reasons].flatMap(textsIn);
  return texts.length === 0 && success === false ? [UNNAMED] : texts;
}

/** The service writes its codes in capitals, and puts a sentence or the status in words beside some of them. */
function codeIn(reply: unknown) {
  const texts = textsIn(reply);
  return texts.find(isCode) ?? texts[0] ?? null;
}

/**
 * Why the service has refused: its code, or its words where it has none. Null when it has not: for a time-out, a lost
 * connection, a page, a status from 500 on, and for errors of the app itself. What was asked for may then be done.
 */
export function refusalCode(error: unknown): string | null {
  const failure = requestOf(error);
  if (failure instanceof ErrorRecord) return codeIn(failure.data);
  const status = statusOf(failure);
  if (status !== undefined) {
    const { response } = failure as { response?: { data?: unknown } };
    return status >= 500 ? null : codeIn(response ? response.data : failure);
  }
  const text = failure instanceof Error ? failure.message : '';
  return isCode(text) ? text : null;
}
