import { useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { findNextStep } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';

/** After the report: on with the registration, if that isn't done, else back to where the rider came from. */
export function useWayOn() {
  const { replace, goBack, hasPerviousRoute } = useAppNavigation();
  const isShown = useIsShown();
  const [isBusy, setIsBusy] = useState(false);
  useLoadingWhile(isBusy);

  return async () => {
    setIsBusy(true);
    try {
      const isVisitor = !useUserStore.getState().user.auth.accountId;
      const step = isVisitor ? ScreenNames.DASHBOARD_SCREEN : await findNextStep();
      if (!isShown.current) return;
      if (step === ScreenNames.DASHBOARD_SCREEN && hasPerviousRoute) goBack();
      else replace(step);
    } catch (error) {
      // The report has arrived; only the way on is unknown. The rider stays, and the header leads back.
      tellRider(error);
    } finally {
      setIsBusy(false);
    }
  };
}
