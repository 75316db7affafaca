import { ScreenNames } from '@/constants/screenNames';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';

/** Back into the checkout that the rider has come from. Where none is known there is nothing left to pay. */
export function useReCheckoutByCheckoutRouteContext(useContextStore = useCheckoutContextStore) {
  const { replace } = useAppNavigation();
  const goToReCheckoutScreen = () => {
    const { getExistCheckoutRouteContext, clearCurrentCheckoutRouteContext } = useContextStore.getState();
    const { name, params } = getExistCheckoutRouteContext() ?? { name: ScreenNames.DASHBOARD_SCREEN };
    replace(name as typeof ScreenNames.DASHBOARD_SCREEN, params, { animation: slideAnimationFromLeft });
    clearCurrentCheckoutRouteContext();
  };
  return { goToReCheckoutScreen };
}
