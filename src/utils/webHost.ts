import { EnvConfig } from '@/constants/environment';
import { resolveHost } from '@/platform/hosts';

const webHost = () => resolveHost(EnvConfig.WEB_HOST ?? '');

/** An address of the service's own pages. What a value holds can't change where it leads. */
export function webPageAddress(path: string, query: Record<string, string> = {}) {
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${webHost()}/${path}${pairs.length ? `?${pairs.join('&')}` : ''}`;
}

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
