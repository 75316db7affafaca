/*
 * Chooses the screen that replaces the current one when the application ends, with one handler for
 * success and one for leaving it. Both check the first-rental flag before the jobs flag, so the
 * missions win when both are set.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { PlainScreenName } from '@/navigation/screenParams';
import { slideAnimationFromBottom, slideAnimationFromLeft, slideAnimationFromRight } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useEnterFromJobsScreenStore } from '@/stores/useEnterFromJobsScreenStore';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';

/** Where riders go on after an application for a campus pass, or without one: where they came from. */
export function useApplyPassportRedirectHandler() {
  const { replace } = useAppNavigation();
  const isFirstRental = useFirstRentalProcessStore((state) => state.isEnterAfterFirstRentalProcess);
  const { isEnterFromJobsScreen, filterJobType, clearIsEnterFromJobsScreen } = useEnterFromJobsScreenStore();

  const goToMissions = () =>
    replace(S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN, {}, { animation: slideAnimationFromBottom });

  const goToJobs = (params: { defaultFilterJobType?: string | null }) => {
    // The flag is cleared on the way out, so a later visit that starts elsewhere is not sent to
    // the jobs. `params` was built by the caller beforehand and still holds the filter.
    clearIsEnterFromJobsScreen();
    replace(S.JOBS_SCREEN, params, { animation: slideAnimationFromRight });
  };

  return {
    handleApplyPassportSuccess: () => {
      if (isFirstRental) return goToMissions();
      if (isEnterFromJobsScreen) return goToJobs({ defaultFilterJobType: filterJobType });
      replace(S.MEMBER_SETTING_SCREEN);
    },
    // `screen` counts only when neither flag is set; the missions and the jobs go before it.
    handleIgnore: (screen: PlainScreenName = S.MEMBER_SETTING_SCREEN) => {
      if (isFirstRental) return goToMissions();
      if (isEnterFromJobsScreen) return goToJobs({});
      replace(screen, {}, { animation: slideAnimationFromLeft });
    },
  };
}
