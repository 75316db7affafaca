import { ScreenNames } from '@/constants/screenNames';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { routeStore } from '@/stores/routeStore';
import { isOfCheckout } from './checkoutVisit';

/** Back into the checkout that the rider has come from. Where none is known there is nothing left to pay. */
export function useReCheckoutByCheckoutRouteContext(useContextStore = useCheckoutContextStore) {
  const { replace } = useAppNavigation();
  const goToReCheckoutScreen = () => {
    const { getExistCheckoutRouteContext, clearCurrentCheckoutRouteContext } = useContextStore.getState();
    const { name, params } = getExistCheckoutRouteContext() ?? { name: ScreenNames.DASHBOARD_SCREEN };
    // The way back out of it stands as before: the pages since, such as that of a refused payment, are no part of it.
    const { previousRoutes } = routeStore;
    const openedFrom = previousRoutes.findLastIndex((route) => !isOfCheckout(name, route.name));
    routeStore.previousRoutes = previousRoutes.slice(0, openedFrom + 1);
    replace(name as typeof ScreenNames.DASHBOARD_SCREEN, params, {
      animation: slideAnimationFromLeft,
      ignoreAddCurrentPageToRouteHistory: true,
    });
    clearCurrentCheckoutRouteContext();
  };
  return { goToReCheckoutScreen };
}
