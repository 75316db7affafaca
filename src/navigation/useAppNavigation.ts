import {
  CommonActions,
  type NavigationProp,
  NavigationRouteContext,
  type ParamListBase,
  useNavigation,
} from '@react-navigation/native';
import { useContext, useMemo } from 'react';
import type { ScreenName } from '@/constants/screenNames';
import { type Route, routeStore, useCurrentRouteStore } from '@/stores/routeStore';
import { type UserAction, useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { afterForwardMove, backTarget, type MoveOptions } from './history';
import type { ParamsAnd, ScreenRoute } from './screenParams';
import {
  getNavigationAnimation,
  noAnimation,
  slideAnimationFromLeft,
  slideAnimationFromRight,
  type Transition,
} from './transitions';

type Navigation = NavigationProp<ParamListBase> & { replace?: (name: string, params?: object) => void };

/** The parameters are those that the screen declares; one that declares none takes any. */
export type ForwardMove = <Name extends ScreenName>(
  name: Name,
  ...rest: ParamsAnd<Name, [options?: MoveOptions]>
) => void;

export type AppNavigation = Omit<Navigation, 'navigate' | 'replace' | 'goBack' | 'reset' | 'push'> & {
  /** The three are one move: no screen is ever stacked on another. */
  navigate: ForwardMove;
  replace: ForwardMove;
  push: ForwardMove;
  goBack: () => void;
  /** Shows the last of the routes; the others become the way back. */
  reset: (state: { routes: readonly ScreenRoute[] }) => void;
  resetAndBackToPreviousRoute: () => void;
  clearRoutes: () => void;
  /** Whether there is a way back. */
  readonly hasPerviousRoute: boolean;
};

function currentRouteOf(navigation: Navigation): Route {
  const route = navigation.getState()?.routes.at(-1);
  return route ? { name: route.name, params: route.params ?? {} } : { name: 'unknown' };
}

/**
 * Every move has two halves: history and transition change at once, the screen one turn later. So whoever moves can
 * still close dialogs and read the old route.
 */
function movesOf(navigation: Navigation, record: (action: UserAction) => void, ownKey: string | undefined) {
  // Outside the stack there is no screen to replace and none to give a transition.
  const isScreen = typeof navigation.replace === 'function';

  /**
   * A link opens on top of the screen that was shown. If that one still moved on by itself, the link would be lost.
   * Whoever is gone from the stack has moved on before, in the same turn.
   */
  const isCovered = () => {
    const routes = (isScreen && navigation.getState()?.routes) || [];
    return routes.some(({ key }) => key === ownKey) && routes.at(-1)?.key !== ownKey;
  };

  const prepare = (target: Route, fallback: Transition, override?: object) => {
    if (!isScreen) return;
    navigation.setOptions(override ?? getNavigationAnimation(currentRouteOf(navigation), target) ?? fallback);
  };

  const show = (target: Route, isReset = !isScreen) => {
    if (isCovered()) return;
    useCurrentRouteStore.getState().setCurrentRoute(target);
    const event = { fromPage: currentRouteOf(navigation).name, toPage: target.name, toPageParams: target.params };
    record({ type: 'Navigate', event });
    if (isReset) navigation.dispatch(CommonActions.reset({ index: 0, routes: [target] }));
    else navigation.replace?.(target.name, target.params);
  };

  const forward = (name: string, params: object = {}, options: MoveOptions = {}) => {
    if (isCovered()) return;
    const target = { name, params };
    routeStore.previousRoutes = afterForwardMove(
      routeStore.previousRoutes,
      currentRouteOf(navigation),
      target,
      options,
    );
    prepare(target, slideAnimationFromRight, options.animation);
    setTimeout(() => show(target), 0);
  };

  return {
    navigate: forward,
    replace: forward,
    push: forward,
    goBack: () => {
      if (isCovered()) return;
      const entry = routeStore.previousRoutes.at(-1);
      if (!entry) {
        if (navigation.canGoBack()) navigation.goBack();
        return;
      }
      prepare(entry, slideAnimationFromLeft);
      setTimeout(() => {
        // This very entry: asked for twice in one turn, the way back is still one step.
        routeStore.previousRoutes = routeStore.previousRoutes.filter((route) => route !== entry);
        show(backTarget(entry));
      }, 0);
    },
    reset: ({ routes }: { routes: readonly Route[] }) => {
      const target = routes.at(-1);
      if (!target || isCovered()) return;
      routeStore.previousRoutes = routes.slice(0, -1);
      prepare(target, slideAnimationFromRight);
      setTimeout(() => show(target, true), 0);
    },
    resetAndBackToPreviousRoute: () => {
      if (isCovered()) return;
      const entry = routeStore.previousRoutes.at(-1);
      routeStore.removeLastPreviousRoute();
      if (isScreen) navigation.setOptions(noAnimation);
      if (entry) setTimeout(() => show(entry, true), 0);
    },
    clearRoutes: () => routeStore.clearRoutes(),
  };
}

/** How screens move. Whoever uses it is rendered again after every move. */
export function useAppNavigation(): AppNavigation {
  const navigation = useNavigation<Navigation>();
  const record = useUserActionRecorderStore((state) => state.record);
  const currentRoute = useCurrentRouteStore((state) => state.currentRoute);
  const ownKey = useContext(NavigationRouteContext)?.key;
  const moves = useMemo(() => movesOf(navigation, record, ownKey), [navigation, record, ownKey]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a move changes what `hasPerviousRoute` answers
  return useMemo(
    () => ({
      ...navigation,
      ...moves,
      get hasPerviousRoute() {
        return routeStore.previousRoutes.length > 0;
      },
    }),
    [navigation, moves, currentRoute],
  ) as AppNavigation;
}
