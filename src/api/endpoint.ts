import type { AxiosInstance, AxiosResponse } from 'axios';
import { apiInstances } from './clients';
import { uploadPatiently } from './patientUpload';

type Row<Args extends unknown[]> = {
  /** Default: the service's JSON client. */
  client?: AxiosInstance;
  headers?: Record<string, string>;
  /** Query parameters; missing ones are left out. */
  params?: (...args: Args) => Record<string, unknown>;
  body?: (...args: Args) => unknown;
  /** For uploads that may take long. */
  isPatient?: boolean;
};

type Path<Args extends unknown[]> = string | ((...args: Args) => string);

/** An address whose inserted values are escaped, each for its own place: at`/loans/${id}`. */
export function at(texts: TemplateStringsArray, ...values: unknown[]) {
  return texts.reduce((path, text, index) => `${path}${encodeURIComponent(String(values[index - 1]))}${text}`);
}

/** A row of an endpoint table: `get<Reply, [id: number]>((id) => at`/loans/${id}`)`. */
function method(name: 'GET' | 'POST' | 'PATCH' | 'DELETE') {
  return <Reply = unknown, Args extends unknown[] = []>(
    path: Path<Args>,
    { client = apiInstances.nestInstance, headers, params, body, isPatient }: Row<Args> = {},
  ) =>
    (...args: Args): Promise<AxiosResponse<Reply>> => {
      const request = {
        method: name,
        url: typeof path === 'function' ? path(...args) : path,
        headers,
        params: params?.(...args),
        data: body?.(...args),
      };
      if (!isPatient) return client.request<Reply>(request);
      return uploadPatiently((watched) => client.request<Reply>({ ...request, ...watched }));
    };
}

export const get = method('GET');
export const post = method('POST');
export const patch = method('PATCH');
export const del = method('DELETE');

/** For endpoints that take their one argument as the body. */
export const asGiven = { body: (request: unknown) => request };
export const noCache = { headers: { 'Cache-Control': 'no-cache' } };
