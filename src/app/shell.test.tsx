/*
 * Drives the real RootStack, NetworkInfoReminder and navigation with screens that draw nothing, in
 * fake time. The screens hand out their navigation object, through which the tests move; the
 * result is read from the container and from the history in routeStore. Other parts cover loading
 * and drawing failures, the loss of the network and the end of the splash. RootStack builds its
 * screens once on import, so a screen loaded in one test stays loaded in the next.
 */
import { createNavigationContainerRef, NavigationContainer, type ParamListBase } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { type AppNavigation, useAppNavigation } from '@/navigation/useAppNavigation';
import { sendReport } from '@/platform/crashReports';
import { type NetworkState, onNetworkChange } from '@/platform/network';
import { NetworkInfoReminder } from '@/services/network/NetworkInfoReminder';
import { useLoadingStore } from '@/stores/loadingStore';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { type Route, routeStore } from '@/stores/routeStore';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { pass } from '@/testing/time';
import { RootStack } from './RootStack';

/**
 * Set by whichever plain screen was drawn last, so it belongs to the screen on show.
 */
let mockNavigation: AppNavigation;
/**
 * Counts how often the returning screen is mounted, which stands for requests to return a machine.
 */
let mockReturnRequests = 0;
let mockIsDataBroken = false;

jest.mock('./screenComponents', () => {
  const { useEffect } = require('react');
  const { useAppNavigation: useNavigation } = require('@/navigation/useAppNavigation');
  function Any() {
    mockNavigation = useNavigation();
    return null;
  }
  function Returning() {
    useEffect(() => {
      mockReturnRequests++;
    }, []);
    return <Any />;
  }
  // The real splash, because its timing and its move to registration are tested below.
  const { RavoSplashScreen } = require('@/screens/landing/RavoSplashScreen');
  function Crashing() {
    if (mockIsDataBroken) throw new Error('broken row');
    return <Any />;
  }
  const special: Record<string, unknown> = {
    RETURNING_MACHINE_SCREEN: Returning,
    SPLASH_SCREEN: RavoSplashScreen,
    USER_COUPON_LIST_SCREEN: Crashing,
  };
  // Only the very first load of the jobs screen fails, so no earlier test may open that screen.
  let hasFailed = false;
  async function load(name: string) {
    if (name !== 'JOBS_SCREEN' || hasFailed) return special[name] ?? Any;
    hasFailed = true;
    throw new Error('Failed to fetch');
  }
  const names = Object.values(require('@/constants/screenNames').ScreenNames) as string[];
  return { screenComponents: Object.fromEntries(names.map((name) => [name, () => load(name)])) };
});
jest.mock('@/platform/network', () => ({ onNetworkChange: jest.fn(() => () => {}) }));
// Keeps the rest of the module and replaces only the sending, so that reports can be counted.
jest.mock('@/platform/crashReports', () => ({
  ...jest.requireActual('@/platform/crashReports'),
  sendReport: jest.fn(),
}));
jest.mock('@/platform/launchScreen', () => ({ hideLaunchScreen: () => {} }));

jest.useFakeTimers();

let atContainer: AppNavigation;
function Root() {
  // Taken around the stack, where no screen is, as the wrappers in BaseView do.
  atContainer = useAppNavigation();
  return <RootStack />;
}

/** The app's stack, with screens that only tell how they are reached. */
async function open(...routes: Route[]) {
  const container = createNavigationContainerRef<ParamListBase>();
  render(
    <NavigationContainer ref={container} initialState={routes.length ? { routes } : undefined}>
      <NetworkInfoReminder>
        <Root />
      </NetworkInfoReminder>
    </NavigationContainer>,
  );
  await pass();
  // Missing parameters are read as an empty object, so that the cases can compare them simply.
  const shown = () => {
    const route = container.getCurrentRoute();
    return { name: route?.name, params: route?.params ?? {} };
  };
  return { container, shown };
}

// The stores are module state and outlive a test; without this a rider or a network loss would
// leak into the next.
beforeEach(() => {
  jest.spyOn(console, 'info').mockImplementation(() => {});
  useUserStore.getState().reset();
  useNetInfoStore.getState().reset();
  mockReturnRequests = 0;
});

/**
 * The parameters of A matter: the same name with another tab counts as another place.
 */
const [A, B, C, X] = [
  { name: S.HISTORY_RECORD_SCREEN, params: { tab: 1 } },
  { name: S.PLAN_LIST_SCREEN, params: {} },
  { name: S.MEMBER_SETTING_SCREEN, params: {} },
  { name: S.ABOUT_SCREEN, params: {} },
] as const;
const DASHBOARD = { name: S.DASHBOARD_SCREEN };
const LEAVES_NO_TRACE = { ignoreAddCurrentPageToRouteHistory: true };
/**
 * Going back marks the route, so that a screen can tell a return from a fresh visit.
 */
const back = ({ name, params }: Route) => ({ name, params: { ...params, isByGoBack: true } });

type Case = [what: string, before: Route[], on: Route, move: () => void, after: Route[], shown: Route];
// Each row gives the history before, the screen it starts on, the move, then the history and the
// screen afterwards. For example, with A in the history and B on show, a move to A with tab 1
// takes A out and leaves the history empty, while tab 2 adds B to it.
test.each<Case>([
  ['forward', [A], B, () => mockNavigation.navigate(X.name), [A, B], X],
  ['forward to where "back" leads', [A], B, () => mockNavigation.replace(A.name, { tab: 1 }), [], A],
  [
    'forward to the same screen with other parameters',
    [A],
    B,
    () => mockNavigation.push(A.name, { tab: 2 }),
    [A, B],
    { name: A.name, params: { tab: 2 } },
  ],
  ['leaving no trace', [A], B, () => mockNavigation.push(X.name, {}, LEAVES_NO_TRACE), [A], X],
  [
    'to a checkout that was left for its coupon',
    [A, C],
    B,
    () => mockNavigation.replace(X.name, {}, { ...LEAVES_NO_TRACE, removeLastRoteInRouteHistory: true }),
    [A],
    X,
  ],
  ['back', [A, B], C, () => mockNavigation.goBack(), [A], back(B)],
  ['back with nowhere to go', [], C, () => mockNavigation.goBack(), [], C],
  [
    'back twice in one turn',
    [A, B],
    C,
    () => {
      // The second call comes before the first has taken effect and must not use up A as well.
      mockNavigation.goBack();
      mockNavigation.goBack();
    },
    [A],
    back(B),
  ],
  [
    'two moves in one turn',
    [],
    A,
    () => {
      // The screen is still A when the second push is made, so A is recorded twice and B never.
      mockNavigation.push(B.name);
      mockNavigation.push(X.name);
    },
    [A, A],
    X,
  ],
  ['reset with a way back', [A, B], C, () => mockNavigation.reset({ routes: [DASHBOARD, X] }), [DASHBOARD], X],
  [
    'to a dashboard that was stored without parameters',
    [DASHBOARD],
    X,
    () => mockNavigation.navigate(S.DASHBOARD_SCREEN),
    [DASHBOARD, X],
    { ...DASHBOARD, params: {} },
  ],
  ['back without a trace', [A, B], C, () => mockNavigation.resetAndBackToPreviousRoute(), [A], B],
  ['from outside the screens', [A], B, () => atContainer.push(X.name), [A, B], X],
])('%s', async (_, before, on, move, after, expected) => {
  const { container, shown } = await open(on);
  // Set after opening, so that the case begins with exactly this history.
  routeStore.previousRoutes = before;
  await act(async () => move());
  await pass(1000);
  expect({ history: routeStore.previousRoutes, shown: shown() }).toEqual({ history: after, shown: expected });
  // Even a push leaves a single route in the library's stack. The way back lives in routeStore
  // alone.
  expect(container.getRootState()?.routes).toHaveLength(1);
});

test('a move that can not be recorded is made all the same', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // The recorder throws here, and the move must not depend on it.
  useUserActionRecorderStore.getState().setRecord(() => {
    throw new Error('circular structure');
  });
  const { shown } = await open(A);
  await act(async () => mockNavigation.push(X.name));
  await pass(1000);
  expect(shown()).toEqual(X);
});

test('a screen whose code could not be loaded is asked for again', async () => {
  // Earlier tests have filled it; emptied, it shows whether this screen has been drawn.
  mockNavigation = undefined as never;
  await open({ name: S.JOBS_SCREEN });
  expect(mockNavigation).toBeUndefined();
  // After 300 ms an empty page counts as late and the loading sign appears. The second try comes
  // 500 ms after the failure, so at 400 ms the sign is up and at 1000 ms it is gone.
  await pass(400);
  expect(useLoadingStore.getState().loadingState).toHaveLength(1);
  await pass(600);
  expect(mockNavigation).toBeDefined();
  expect(useLoadingStore.getState().loadingState).toHaveLength(0);
});

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(1000);
}

test('a screen that can not be drawn is reported, and leaves the rider a way on', async () => {
  // React logs errors that a boundary catches, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.mocked(sendReport).mockClear();
  // With an account id the way home leads to the dashboard, not to the guests' one.
  transformUserInstance()({ id: 7, auth: { accountId: 7, accessToken: 't' } });
  mockIsDataBroken = true;
  const { shown } = await open({ name: S.USER_COUPON_LIST_SCREEN });
  expect(screen.getByText(/已通知維運單位處理/)).toBeOnTheScreen();
  expect(sendReport).toHaveBeenCalledTimes(1);

  // The data is whole again before the button is pressed, so drawing afresh succeeds.
  mockIsDataBroken = false;
  await press('再試一次');
  expect(screen.queryByText(/已通知維運單位處理/)).toBeNull();

  mockIsDataBroken = true;
  // Opens the screen anew to make it fail once more, this time to try the way home.
  await act(async () => mockNavigation.replace(S.USER_COUPON_LIST_SCREEN, { again: true }));
  await pass(1000);
  await press('返回首頁');
  expect(shown().name).toBe(S.DASHBOARD_SCREEN);
});

const network = async (state: Partial<NetworkState>) => {
  // The listener of the reminder mounted last. What a test leaves out is filled in as type none
  // and connected.
  const [listener] = jest.mocked(onNetworkChange).mock.lastCall ?? [];
  await act(async () => listener?.({ type: 'none', isConnected: true, ...state }));
};

// The two times lie on either side of the ten seconds after which a loss counts. The shorter one
// must leave the screen mounted, the longer one replaces it and ends at registration, as nobody is
// signed in.
test.each([
  ['8 s change nothing', 8000, S.RETURNING_MACHINE_SCREEN],
  ['12 s lead to a fresh start', 12_000, S.REGISTER_SCREEN],
])('without a network, %s and return the machine once', async (_, ms, expected) => {
  jest.mocked(sendReport).mockClear();
  const { shown } = await open({ name: S.RETURNING_MACHINE_SCREEN });
  await network({ isConnected: false });
  await pass(ms);
  expect(useNetInfoStore.getState().netInfo.isDisconnected).toBe(ms > 10_000);
  await network({ type: 'wifi' });
  await pass(1000);
  expect(shown().name).toBe(expected);
  expect(useNetInfoStore.getState().netInfo.isConnected).toBe(true);
  // The count rises with each mount, so a second one would mean that the machine was returned
  // twice.
  expect(mockReturnRequests).toBe(1);
  expect(sendReport).toHaveBeenCalledTimes(1);
});

// A signed-in rider goes to the dashboard, except from the steps before it, which begin again at
// registration.
test.each([
  [S.HISTORY_RECORD_SCREEN, S.DASHBOARD_SCREEN],
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN, S.REGISTER_SCREEN],
  [S.DETECT_DEVICE_BIND_SCREEN, S.REGISTER_SCREEN],
  [S.REQUEST_PERMISSIONS_SCREEN, S.REGISTER_SCREEN],
])('a loss that met a signed-in rider on %s ends on %s', async (name, expected) => {
  const { shown } = await open({ name });
  transformUserInstance()({ id: 7, auth: { accountId: 7, accessToken: 't' } });
  await network({ isConnected: false });
  await pass(12_000);
  await network({ type: 'wifi' });
  await pass(1000);
  expect(shown().name).toBe(expected);
});

test('the splash leads to registration', async () => {
  const { shown } = await open();
  // The splash lasts about three seconds: it still stands at 2.9 and has gone at 3.1. The flag
  // must change together with the screen, not before.
  await pass(2900);
  expect([shown().name, useUserStore.getState().isAlreadyShowSplash]).toEqual([S.SPLASH_SCREEN, false]);
  await pass(200);
  expect([shown().name, useUserStore.getState().isAlreadyShowSplash]).toEqual([S.REGISTER_SCREEN, true]);
});

// A notification moves through the app's navigation, a link through a bare action on the
// container; the splash has to notice both.
test.each([
  ['a notification', () => atContainer.push(X.name)],
  [
    'a link',
    (container: { dispatch: (action: never) => void }) =>
      container.dispatch({ type: 'PUSH', payload: { name: X.name } } as never),
  ],
])('what %s has opened during the splash stays', async (_, openOther) => {
  const { container, shown } = await open();
  await pass(1000);
  await act(async () => openOther(container));
  // Four seconds in all, past the end of the splash. Its own move must not replace the new screen,
  // yet the flag is still set.
  await pass(3000);
  expect([shown().name, useUserStore.getState().isAlreadyShowSplash]).toEqual([X.name, true]);
});
