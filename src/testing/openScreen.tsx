import './cleanUp';
import { PortalProvider } from '@gorhom/portal';
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactElement, type ReactNode, useState } from 'react';
import { queryClient } from '@/api/queryClient';
import { ToastProvider } from '@/components/toast/ToastProvider';
import type { UserInput } from '@/models/user';
import { NavigationService } from '@/navigation/NavigationService';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Route } from '@/stores/routeStore';
import { type Answers, fakeService } from './fakeService';
import { ACCOUNT_ID, signIn, TOKEN } from './signIn';
import { pass } from './time';

// In these tests time stands still until `pass` is called.
jest.useFakeTimers();

type Move = [name: string, params?: object];
type ScreenOptions = { header?: () => ReactElement<{ goBack?: () => void }> };

/** The stack, as far as one screen sees it: whoever moves on is gone. */
function fakeStack(first: Route) {
  const moves: Move[] = [];
  const stack = { moves, leave: () => {}, current: first, isCovered: false, options: {} as ScreenOptions };
  const show = ({ name, params = {} }: Route) => {
    stack.current = { name, params };
    moves.push(Object.keys(params).length ? [name, params] : [name]);
    stack.leave();
  };
  const navigation = {
    getState: () => ({ routes: [stack.current] }),
    setOptions: (options: ScreenOptions) => Object.assign(stack.options, options),
    isFocused: () => !stack.isCovered,
    canGoBack: () => false,
    addListener: () => () => {},
    replace: (name: string, params?: object) => show({ name, params }),
    dispatch: ({ payload }: { payload: { routes: Route[] } }) => show(payload.routes[0] as Route),
  };
  return { stack, navigation };
}

function Stack({ stack, children }: { stack: { leave: () => void }; children: ReactNode }) {
  const [isLeft, setIsLeft] = useState(false);
  stack.leave = () => setIsLeft(true);
  NavigationService.setContainer(useAppNavigation());
  return isLeft ? null : children;
}

type Options = {
  /** Who is signed in, as far as the phone knows; null: a visitor. */
  rider?: UserInput | null;
  /** Of the service, beside those that recognise the rider. */
  answers?: Answers;
};

/**
 * Draws one screen, or any part of one, with all that the app has around it. `moves` tells where it has led since:
 * [name] or [name, params]. The header is not rendered: `options` has it. `cover`: a link opens another screen over it.
 */
export async function openScreen(element: ReactElement, { rider = { id: ACCOUNT_ID }, answers = {} }: Options = {}) {
  const id = rider?.id ?? ACCOUNT_ID;
  const service = fakeService({
    ...(rider && {
      'GET accounts/get-user-profile': { ...rider, id },
      'GET accounts/auth/': { userId: id },
      'POST accounts/keep-login': { token: { id: TOKEN } },
    }),
    'GET user-meta/get-self': [],
    // No plan: an empty reply would say nothing.
    'GET user-contracts/take-self-effect': { activeUserContract: [], runningUserContract: [] },
    ...answers,
  });
  if (rider) await signIn(rider);

  const { route } = element.props as { route?: Route };
  const first = { key: 'opened', name: 'OPENED_SCREEN', params: {}, ...route };
  const { stack, navigation } = fakeStack(first);
  const { unmount } = render(
    <QueryClientProvider client={queryClient}>
      <PortalProvider>
        <ToastProvider>
          <NavigationContext.Provider value={navigation as never}>
            <NavigationRouteContext.Provider value={first}>
              <Stack stack={stack}>{element}</Stack>
            </NavigationRouteContext.Provider>
          </NavigationContext.Provider>
        </ToastProvider>
      </PortalProvider>
    </QueryClientProvider>,
  );
  await pass();
  const cover = () => {
    stack.isCovered = true;
  };
  return { ...service, moves: stack.moves, options: stack.options, cover, unmount };
}

const CHOICES = ['checkbox', 'radio', 'tab'] as const;

/** Presses a button, or what else can be chosen, and waits until it can be pressed again. */
export async function press(name: string) {
  const [choice] = CHOICES.flatMap((role) => screen.queryAllByRole(role, { name }));
  fireEvent.press(choice ?? screen.getByRole('button', { name }));
  await pass(1000);
}
