/*
 * Runs BaseView with real navigation but empty screens, and plays the system's part by calling the
 * listeners that the app has registered for links and the network. Each mocked screen leaves its
 * navigation object under its route name, so a test can move from a screen even when another
 * covers it.
 */
import { act, render } from '@testing-library/react-native';
import { BackHandler, Platform } from 'react-native';
import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { onLink } from '@/platform/links';
import { onNetworkChange } from '@/platform/network';
import { storage } from '@/platform/storage';
import { claimLinePayTrade } from '@/services/linePayTrades';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { routeStore } from '@/stores/routeStore';
import { fakeService } from '@/testing/fakeService';
import { pass } from '@/testing/time';
import { BaseView } from './BaseView';

/**
 * Jest lets a mock factory use outside variables only if their names begin with "mock".
 */
const mockNavigationOf: Record<string, AppNavigation> = {};
jest.mock('./screenComponents', () => {
  const { useAppNavigation } = require('@/navigation/useAppNavigation');
  function Any({ route }: { route: { name: string } }) {
    mockNavigationOf[route.name] = useAppNavigation();
    return null;
  }
  const names = Object.values(require('@/constants/screenNames').ScreenNames) as string[];
  return { screenComponents: Object.fromEntries(names.map((name) => [name, async () => Any])) };
});
jest.mock('@/platform/links', () => ({ onLink: jest.fn(() => () => {}), getInitialLink: async () => null }));
jest.mock('@/platform/network', () => ({ onNetworkChange: jest.fn(() => () => {}) }));

jest.useFakeTimers();

const shown = () => NavigationService.getCurrentRouteName();
/**
 * Calls the listener registered last, which belongs to the BaseView of the running test.
 */
const follow = (path: string) => act(async () => void jest.mocked(onLink).mock.lastCall?.[0](`vovodez://${path}`));

async function open() {
  useNetInfoStore.getState().reset();
  fakeService();
  render(<BaseView />);
  await pass(100);
  // Leaves the splash by hand, so that its own move can't interfere with the test.
  await act(async () => mockNavigationOf[S.SPLASH_SCREEN]?.replace(S.ABOUT_SCREEN));
  await pass(1000);
}

test("the landing of a link stays: neither Android's back key nor the screen below takes it away", async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  const listeners: ((event: never) => unknown)[] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    // Newest first, the order in which Android asks its back key listeners. The first that returns
    // true ends the search, as with some() below.
    listeners.unshift(listener);
    return { remove: () => {} };
  });
  await open();
  await follow('contracts');
  await pass(1000);
  expect(shown()).toBe(S.CONTRACT_REDIRECTION_SCREEN);

  await act(async () => expect(listeners.some((listener) => listener({} as never))).toBe(true));
  const history = routeStore.previousRoutes;
  // The covered screen tries to move on, as after a late reply. Neither the landing nor the
  // history may change.
  await act(async () => mockNavigationOf[S.ABOUT_SCREEN]?.replace(S.PLAN_LIST_SCREEN));
  await pass(1000);
  expect(shown()).toBe(S.CONTRACT_REDIRECTION_SCREEN);
  expect(routeStore.previousRoutes).toEqual(history);
});

test('back from LINE Pay without a network, the payment is taken up once there is one', async () => {
  jest.spyOn(console, 'info').mockImplementation(() => {});
  await open();
  await storage.setItem(LINE_PAY_TRADE_ID, 'offline');
  const network = async (isConnected: boolean) =>
    act(async () => jest.mocked(onNetworkChange).mock.lastCall?.[0]({ type: 'wifi', isConnected }));
  await network(false);
  // More than the ten seconds after which a loss counts as disconnected.
  await pass(11_000);
  await follow('line_pay_checkout_result');
  await pass(1000);
  // The link waits in untilConnected, so no landing has been pushed yet.
  expect(shown()).toBe(S.ABOUT_SCREEN);

  await network(true);
  await pass(1000);
  expect(shown()).toBe(S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN);
  // A second claim fails, which shows that following the link has claimed the trade.
  expect(claimLinePayTrade('offline')).toBe(false);
});
