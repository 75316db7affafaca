import './cleanUp';
import { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { apiInstances, jobAuthInstance, jobInstance, zendeskInstance } from '@/api/clients';
import { parseJsonText } from '@/utils/jsonText';

/**
 * A reply's body, a promise of it, a function of the request's body that yields one of these, or a failure: an `Error`
 * is a refusal with status 400; the functions below make the others.
 */
export type Answer = unknown;
/** "METHOD path" → answer. A row that ends in "/" answers every path below it. */
export type Answers = Record<string, Answer>;

type Failure = Error & { statusCode?: number; code?: string };

export const refusal = (message: string, statusCode = 400): Failure =>
  Object.assign(new Error(message), { statusCode });

/** The client has given up waiting: nobody knows whether the service did its work. */
export const noAnswer = (): Failure =>
  Object.assign(new Error('timeout of 15000ms exceeded'), { code: AxiosError.ECONNABORTED });

export const lostConnection = (): Failure =>
  Object.assign(new Error('Network Error'), { code: AxiosError.ERR_NETWORK });

/** The service does the work, usually by changing what it answers from now on; its own answer never arrives. */
export const doneButUnanswered =
  <Body>(work: (body: Body) => unknown) =>
  async (body: Body) => {
    await work(body);
    return noAnswer();
  };

/** Answers the service's requests from a table that can be changed at any time. What it doesn't have is answered `{}`. */
export function fakeService(answers: Answers = {}) {
  /** What was sent, oldest first. */
  const requests: { call: string; body: unknown }[] = [];

  const adapter = async (config: InternalAxiosRequestConfig) => {
    const [path = ''] = (config.url ?? '').replace(/^\//, '').split('?');
    const call = `${config.method?.toUpperCase()} ${path}`;
    // A form's body stays the text that it is.
    const body = parseJsonText<unknown>(config.data, config.data);
    requests.push({ call, body });

    const row = call in answers ? call : Object.keys(answers).find((key) => key.endsWith('/') && call.startsWith(key));
    const answer = row === undefined ? {} : answers[row];
    const data = await (typeof answer === 'function' ? answer(body) : answer);
    const response = { data, status: 200, statusText: '', headers: {}, config };
    if (!(data instanceof Error)) return response;
    const { message, code, statusCode = 400 } = data as Failure;
    if (code) throw new AxiosError(message, code, config);
    const refused = { ...response, status: statusCode, data: { statusCode, message } };
    throw new AxiosError(message, AxiosError.ERR_BAD_REQUEST, config, null, refused);
  };
  const clients = [...Object.values(apiInstances), zendeskInstance, jobAuthInstance, jobInstance];
  for (const client of clients) client.defaults.adapter = adapter;

  return {
    answers,
    requests,
    /** Only the writes, as "METHOD path": reloads run on their own time. */
    writes: () => requests.map(({ call }) => call).filter((call) => !call.startsWith('GET ')),
    bodyOf: (call: string) => requests.findLast((request) => request.call === call)?.body,
  };
}
