/*
 * Checks which screens may still move, by running the hook for the route `below` over three
 * different stacks. Each case asks for a replace, a reset and a step back in turn, and lets time
 * pass after each, because the screen changes only in a later timer. `shown` is the number of
 * moves expected per request, 1 or 0.
 */
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { ScreenNames as S } from '@/constants/screenNames';
import { routeStore } from '@/stores/routeStore';
import { pass } from '@/testing/time';
import { useAppNavigation } from './useAppNavigation';

jest.useFakeTimers();

const below = { key: 'below', name: S.REGISTER_SCREEN };
const above = { key: 'above', name: S.REDIRECTION_SCREEN };

test.each([
  ['the screen on top moves on', [below], 1],
  ['a screen under the landing of a link stays, whatever it asks for', [below, above], 0],
  ['a screen that has just gone still moves: the later of two moves counts', [above], 1],
])('%s', async (_, routes, shown) => {
  // Having `replace` makes the hook take this for a screen of the stack, and `setOptions` must
  // exist because a transition is set before each move.
  const navigation = { getState: () => ({ routes }), setOptions: () => {}, replace: jest.fn(), dispatch: jest.fn() };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <NavigationContext.Provider value={navigation as never}>
      <NavigationRouteContext.Provider value={below}>{children}</NavigationRouteContext.Provider>
    </NavigationContext.Provider>
  );
  const { result } = renderHook(() => useAppNavigation(), { wrapper });
  const history = [{ name: S.DASHBOARD_SCREEN }];
  const target = { name: S.TERMS_SCREEN };

  routeStore.previousRoutes = history;
  result.current.replace(S.TERMS_SCREEN);
  await pass();
  expect(navigation.replace).toHaveBeenCalledTimes(shown);
  // The very same array: a covered screen must leave the history alone too, not only the screen.
  if (!shown) expect(routeStore.previousRoutes).toBe(history);

  routeStore.previousRoutes = history;
  result.current.reset({ routes: [target] });
  await pass();
  expect(navigation.dispatch).toHaveBeenCalledTimes(shown);

  // The moves before have changed the history. Without an entry `goBack` would take the
  // navigator's own way back instead of `replace`.
  routeStore.previousRoutes = history;
  result.current.goBack();
  await pass();
  // The mock still counts the first move, so the step back makes it two, or none when covered.
  expect(navigation.replace).toHaveBeenCalledTimes(2 * shown);
});
