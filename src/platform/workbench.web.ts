import { Environment } from '@/constants/environment';

/**
 * For pictures and trials in the browser: `?look=NAME` draws one component alone, `?screen=NAME&params={...}` begins
 * with that screen. Only builds for the local service listen: any page could send a rider to such an address.
 */
export function workbenchRequest(): { look: string } | { screen: string; params: object } | null {
  if (!new Environment().isLocal) return null;
  const query = new URLSearchParams(window.location.search);
  const look = query.get('look');
  if (look !== null) return { look };
  const screen = query.get('screen');
  return screen ? { screen, params: JSON.parse(query.get('params') ?? '{}') } : null;
}
