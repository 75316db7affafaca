import isEqual from 'fast-deep-equal';
import type { Route } from '@/stores/routeStore';

export type MoveOptions = {
  /** A transition in place of the table's. */
  animation?: object;
  ignoreAddCurrentPageToRouteHistory?: boolean;
  /** The way back also leaves out the screen before this one. */
  removeLastRoteInRouteHistory?: boolean;
};

/** Names first: parameters can be large, and those of different screens need no comparing. */
const isSameRoute = (one: Route | undefined, other: Route) => one?.name === other.name && isEqual(one, other);

/**
 * The history after a forward move. A move to the very screen that "back" would lead to uses up that entry instead of
 * adding one. Routes are compared whole: one without parameters differs from one with an empty record.
 */
export function afterForwardMove(history: Route[], current: Route, target: Route, options: MoveOptions = {}): Route[] {
  const isWayBack = isSameRoute(history.at(-1), target);
  const kept = isWayBack || options.removeLastRoteInRouteHistory ? history.slice(0, -1) : history;
  return isWayBack || options.ignoreAddCurrentPageToRouteHistory ? kept : [...kept, current];
}

/** Where "back" leads. The screen can tell by `isByGoBack` how it was reached. */
export function backTarget(entry: Route): Route {
  return { name: entry.name, params: { ...entry.params, isByGoBack: true } };
}
