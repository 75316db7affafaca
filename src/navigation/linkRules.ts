import { SCREENS } from './screenRegistry';

const rows = new Map<unknown, (typeof SCREENS)[number]>(SCREENS.map((row) => [row.name, row]));

const isClosed = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some(isClosed)
    : rows.get(value)?.isClosedToLinks === true;

/**
 * Whether a link or a notification may open this screen with these parameters. Screens take names of further screens
 * as parameters, so those count too.
 */
export const mayLinkOpen = (name: unknown, params: unknown) => rows.has(name) && !isClosed(name) && !isClosed(params);
