import { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { apiInstances, zendeskInstance } from '@/api/clients';

/** A reply's body, a function of the request's body, or an `Error`: a refusal with its message, and its `statusCode` or 400. */
type Answer = unknown;

/**
 * For tests: answers the service's requests from a table of "METHOD path" rows, where a row that ends in "/" answers
 * every path below it. Answers can be changed at any time; `requests` tells what was sent, oldest first.
 */
export function fakeService(answers: Record<string, Answer> = {}) {
  const requests: { call: string; body: unknown }[] = [];

  const adapter = async (config: InternalAxiosRequestConfig) => {
    const [path = ''] = (config.url ?? '').replace(/^\//, '').split('?');
    const call = `${config.method?.toUpperCase()} ${path}`;
    const body = typeof config.data === 'string' ? JSON.parse(config.data) : config.data;
    requests.push({ call, body });

    const row = call in answers ? call : Object.keys(answers).find((key) => key.endsWith('/') && call.startsWith(key));
    const answer = row === undefined ? {} : answers[row];
    const data = await (typeof answer === 'function' ? answer(body) : answer);
    const response = { data, status: 200, statusText: '', headers: {}, config };
    if (!(data instanceof Error)) return response;
    const { message, statusCode = 400 } = data as Error & { statusCode?: number };
    const refusal = { ...response, status: statusCode, data: { statusCode, message } };
    throw new AxiosError(data.message, 'ERR_BAD_REQUEST', config, null, refusal);
  };
  for (const instance of [...Object.values(apiInstances), zendeskInstance]) instance.defaults.adapter = adapter;

  return {
    answers,
    requests,
    /** Only the writes, as "METHOD path": reloads run on their own time. */
    writes: () => requests.map(({ call }) => call).filter((call) => !call.startsWith('GET ')),
    bodyOf: (call: string) => requests.findLast((request) => request.call === call)?.body,
  };
}
