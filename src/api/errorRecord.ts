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
  /** Only of an `ErrorRecord`. */
  data?: unknown;
};

/** An error that carries the service's code, or its whole reply, on to whoever catches it. */
export class ErrorRecord extends Error {
  constructor(readonly data: unknown) {
    super(typeof data === 'string' ? data : JSON.stringify(data));
    this.name = 'ErrorRecord';
  }
}
