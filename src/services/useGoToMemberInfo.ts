import { ScreenNames } from '@/constants/screenNames';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useAppNavigation } from '@/navigation/useAppNavigation';

/** Riders on one of the old plans keep their old member page. */
export function useGoToMemberInfo() {
  const { replace } = useAppNavigation();
  const isOldPlan = useRidePlanStoreWithEffectContract(
    ({ activatedUserRidePlan }) => activatedUserRidePlan?.ridePlan?.isDeprecatedRidePlan,
  );
  const getRedirectPageName = () => (isOldPlan ? ScreenNames.MEMBER_INFO_SCREEN : ScreenNames.PERSONAL_PROFILE_SCREEN);
  return { getRedirectPageName, goToMemberInfo: () => replace(getRedirectPageName()) };
}
