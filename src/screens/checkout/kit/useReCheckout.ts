import { ScreenNames } from '@/constants/screenNames';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { routeStore } from '@/stores/routeStore';

/** Back into the checkout that the rider has come from. Where none is known there is nothing left to pay. */
export function useReCheckoutByCheckoutRouteContext(useContextStore = useCheckoutContextStore) {
  const { replace } = useAppNavigation();
  const goToReCheckoutScreen = () => {
    const { getExistCheckoutRouteContext, clearCurrentCheckoutRouteContext } = useContextStore.getState();
    const { name, params } = getExistCheckoutRouteContext() ?? { name: ScreenNames.DASHBOARD_SCREEN };
    // Its own way back stands as before: none of the pages since, such as that of a refused payment, is a part of it.
    const before = routeStore.previousRoutes.findLastIndex((route) => route.name === name);
    if (before >= 0) routeStore.previousRoutes = routeStore.previousRoutes.slice(0, before);
    replace(name as typeof ScreenNames.DASHBOARD_SCREEN, params, {
      animation: slideAnimationFromLeft,
      ignoreAddCurrentPageToRouteHistory: true,
    });
    clearCurrentCheckoutRouteContext();
  };
  return { goToReCheckoutScreen };
}
