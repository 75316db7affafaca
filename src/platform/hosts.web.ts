/**
 * In the browser a host may be a path, taken relative to the page: one build then runs on any port and in any
 * world of the local service. Socket addresses follow the page's security.
 */
export function resolveHost(host: string, kind: 'http' | 'ws' = 'http') {
  if (/^[a-z]+:\/\//.test(host)) return host;
  const address = new URL(host, window.location.href).href;
  return kind === 'ws' ? address.replace(/^http/, 'ws') : address;
}
