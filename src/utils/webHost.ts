import { EnvConfig } from '@/constants/environment';
import { resolveHost } from '@/platform/hosts';

const webHost = () => resolveHost(EnvConfig.WEB_HOST ?? '');

type Pair = readonly [name: string | number, value: string | number | null | undefined];

const encode = (part: Pair[number]) => encodeURIComponent(String(part ?? ''));

/** The pairs in their order. What a value holds can't change where the address leads; a missing one is empty. */
export const withQuery = (page: string, pairs: readonly Pair[]) =>
  pairs.length ? `${page}?${pairs.map((pair) => pair.map(encode).join('=')).join('&')}` : page;

/** An address of the service's own pages. */
export const webPageAddress = (path: string, query: Record<string, string> = {}) =>
  withQuery(`${webHost()}/${path}`, Object.entries(query));

/** Scheme, host and port, in small letters; an address with a name and password before the host has none. */
const originOf = (address: string) => /^(https?:\/\/[\w.:-]+)(?=[/?#]|$)/i.exec(address)?.[1]?.toLowerCase();

/** Only these pages may ask something of the app. */
export function isOfWebHost(address: string) {
  const origin = originOf(address);
  return origin !== undefined && origin === originOf(webHost());
}

/** Whether a page may send the rider there: never to another app, nor over an open connection. */
export const mayPageOpen = (address: unknown): address is string =>
  typeof address === 'string' && (/^https:\/\//i.test(address) || isOfWebHost(address));
