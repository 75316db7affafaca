import { type NavigationContainerRef, type ParamListBase, StackActions } from '@react-navigation/native';
import { type RefObject, useEffect, useState } from 'react';
import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { getInitialLink, onLink } from '@/platform/links';
import { storage } from '@/platform/storage';
import { workbenchRequest } from '@/platform/workbench';
import { claimLinePayTrade } from '@/services/linePayTrades';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { type Route, routeStore, useCurrentRouteStore } from '@/stores/routeStore';
import { useUserStore } from '@/stores/userStore';

/** Path and query. The query may hold further question marks. */
const LINK = /^vovodez:\/\/([^/?#]*)\/?(?:\?([^#]*))?(?:#.*)?$/;

/** Each path opens a landing screen, which then moves on by the app's own rules. */
const LANDINGS: Record<string, string | undefined> = {
  redirection: ScreenNames.REDIRECTION_SCREEN,
  contracts: ScreenNames.CONTRACT_REDIRECTION_SCREEN,
  acquire_coupon: ScreenNames.ACQUIRE_COUPON_REDIRECTION_SCREEN,
  line_pay_checkout_result: ScreenNames.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN,
  bind_card_result: ScreenNames.BIND_CARD_RESULT_REDIRECTION_SCREEN,
};

/** The landing of a link with its query as parameters, all texts. null: a link that the app does not know. */
export function routeOfLink(link: string | null): (Route & { params: Record<string, string> }) | null {
  const [, path = '', query] = link?.match(LINK) ?? [];
  const name = Object.hasOwn(LANDINGS, path) && LANDINGS[path];
  return name ? { name, params: Object.fromEntries(new URLSearchParams(query)) } : null;
}

/** Until the app counts the network as back, and has moved on from where the loss met it. */
function untilConnected() {
  const isConnected = () => useNetInfoStore.getState().netInfo.isConnected;
  return new Promise<void>((resolve) => {
    if (isConnected()) {
      resolve();
      return;
    }
    const stop = useNetInfoStore.subscribe(() => {
      if (!isConnected()) return;
      stop();
      resolve();
    });
  });
}

/** The checkout may have gone on with this payment already, or another link to it. */
async function isTakenCareOf({ name }: Route) {
  if (name !== ScreenNames.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN) return false;
  // Offline no landing is shown, and one that is not shown never gives its trade back.
  await untilConnected();
  const tradeId = await storage.getItem(LINE_PAY_TRADE_ID);
  return tradeId !== null && !claimLinePayTrade(tradeId);
}

async function routeOfFirstLink() {
  const route = routeOfLink(await getInitialLink());
  return route && !(await isTakenCareOf(route)) ? route : null;
}

/**
 * The screen to begin with when a link has started the app, null for the usual one. Undefined until that is known: the
 * system's launch picture still stands.
 */
export function useFirstRoute(): Route | null | undefined {
  const [route, setRoute] = useState<Route | null>();
  useEffect(() => {
    const request = workbenchRequest();
    if (request && 'screen' in request) {
      // No splash comes first here, and the update checks would wait for it in vain.
      useUserStore.setState({ isAlreadyShowSplash: true });
      setRoute({ name: request.screen, params: request.params });
      return;
    }
    routeOfFirstLink().then(setRoute, () => setRoute(null));
  }, []);
  return route;
}

/**
 * Follows links that come while the app runs. The navigator could do both, but in a browser it would take over the
 * page's address.
 */
export function useLinksWhileRunning(container: RefObject<NavigationContainerRef<ParamListBase> | null>) {
  useEffect(
    () =>
      onLink(async (link) => {
        const route = routeOfLink(link);
        if (!route || (await isTakenCareOf(route))) return;
        // The screen that is left becomes the way back. Before the first move there is none.
        const { currentRoute } = useCurrentRouteStore.getState();
        if (currentRoute) routeStore.addPreviousRoute(currentRoute);
        container.current?.dispatch(StackActions.push(route.name, route.params));
      }),
    [container],
  );
}
