import type { ScreenName } from '@/constants/screenNames';
import { SCREENS } from './screenRegistry';

const rows = new Map<unknown, (typeof SCREENS)[number]>(SCREENS.map((row) => [row.name, row]));

/** Whether a name from outside the app names a screen. */
export const isScreenName = (name: unknown): name is ScreenName => rows.has(name);

const isClosed = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some(isClosed)
    : rows.get(value)?.isClosedToLinks === true;

/**
 * Whether a link may open this screen with these parameters: anybody can write one. Screens take names of further
 * screens as parameters, so those count too.
 */
export const mayLinkOpen = (name: unknown, params: unknown): name is ScreenName =>
  isScreenName(name) && !isClosed(name) && !isClosed(params);
