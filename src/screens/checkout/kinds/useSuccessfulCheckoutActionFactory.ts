/*
 * Decides what the button of a checkout result does, by the name of the screen, and says when its
 * data is still being read. After a paid ride the press starts a chain of steps: some first-time
 * riders are led off early, then achieved missions are looked for, then a coupon to recommend, and
 * the dashboard is what remains. A free return goes through the first-ride step alone and then
 * home. Both null the cached bill before the chain starts, while contract results lead straight to
 * the profile or to member info.
 */
import { type EntryKey, writeEntry } from '@/api/queryClient';
import { AppConstants } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { useBill } from '@/hooks/queries/queryHooks';
import {
  useEffectContract,
  useIsUserFirstTimeRiding,
  useUserFlexibleMissions,
  useUserMetas,
  useUserMissionsMetaCreatedAt,
} from '@/hooks/queries/userQueryHooks';
import { AchieveUserMissionsChecker } from '@/models/achieveUserMissionsChecker';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { storage } from '@/platform/storage';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';
import { useUserStore } from '@/stores/userStore';
import { useRecommendUseUserCoupon } from './useRecommendUseUserCoupon';

type ResultAction = { isLoading: boolean; onConfirm: () => void };
type Step = () => void | Promise<void>;

/** After a paid ride: what the rider has earned, and what would suit them next. Each step ends the way or hands on. */
function useWayFromRide() {
  const { navigate, push } = useAppNavigation();
  const firstRide = useIsUserFirstTimeRiding();
  const metas = useUserMetas();
  const { data: missionsCreatedAt } = useUserMissionsMetaCreatedAt();
  // Disabled, so it isn't read on mount: `tellOfMissions` asks by `refetch` at the press, and
  // `isFetching` keeps `isLoading` true meanwhile.
  const missions = useUserFlexibleMissions({ enabled: false });
  const { recommendUseUserCoupon, isLoading: isReadingCoupons } = useRecommendUseUserCoupon();

  const goHome: Step = () => push(S.DASHBOARD_SCREEN);
  const offerCoupon: Step = () => (recommendUseUserCoupon ? push(S.REDIRECT_USE_USER_COUPON_SCREEN) : goHome());
  const tellOfMissions: Step = async () => {
    const { data, isError } = await missions.refetch();
    // A failed read counts as no achieved missions, so the rider moves on to the coupon step
    // instead of being stuck on the result.
    const checker = new AchieveUserMissionsChecker({ userFlexibleMissions: isError ? [] : data });
    if (checker.currentAchievedUserFlexibleMissions.length > 0) push(S.ACHIEVE_USER_MISSION_HINT_SCREEN);
    else await offerCoupon();
  };
  const welcome = async (next: Step) => {
    if (firstRide.data !== true) return next();
    // A storage failure becomes null and ends in `default`, just like a type that no case names:
    // the rider takes the usual next step.
    switch (await storage.getItem(AppConstants.ONBOARD_USER_TYPE).catch(() => null)) {
      case 'STUDENT_OR_STAFF':
        if (missionsCreatedAt) return next();
        // Set before the move, so that the flag is already in the store when the instructions
        // screen first renders.
        useFirstRentalProcessStore.getState().setIsEnterAfterFirstRentalProcess();
        return navigate(S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN);
      case 'SURROUNDING_RESIDENT':
      case 'TOURIST':
        return navigate(S.DASHBOARD_SCREEN);
      default:
        return next();
    }
  };

  // Whoever can't be asked for the first ride is taken for an old hand.
  const isFirstRideOpen = firstRide.data === undefined && !firstRide.isError;
  // `onConfirm` doesn't check `isLoading` itself. The steps read `firstRide.data` and the coupon
  // from the render they were made in, so a press while this is true would act on unsettled
  // answers.
  return {
    isLoading: metas.isLoading || missions.isFetching || isReadingCoupons || isFirstRideOpen,
    afterRide: () => void welcome(tellOfMissions),
    afterFreeReturn: () => void welcome(goHome),
  };
}

const forget = (...keys: EntryKey<unknown>[]) => {
  for (const key of keys) writeEntry(key, null);
};

/** What the button of a result does, by the result's screen. */
export function useSuccessfulCheckoutActionFactory(screenName: string): ResultAction {
  // The hooks run for every screen name, ahead of the switch, because React needs the same hooks
  // in the same order at each render.
  const { push } = useAppNavigation();
  const { isFetching: isReadingPlan } = useEffectContract(useUserStore(({ user }) => user.id));
  const { goToMemberInfo } = useGoToMemberInfo();
  const { isLoading, afterRide, afterFreeReturn } = useWayFromRide();
  const goToProfile = () => push(S.PERSONAL_PROFILE_SCREEN);

  switch (screenName) {
    case S.SUCCESSFUL_CHECKOUT_SCREEN:
    case S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN:
    case S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN: {
      const onConfirm = () => {
        forget(RETURNING_MACHINE, useBill.key());
        afterRide();
      };
      return { isLoading, onConfirm };
    }
    case S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN: {
      const onConfirm = () => {
        forget(useBill.key());
        afterFreeReturn();
      };
      return { isLoading, onConfirm };
    }
    case S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN:
    case S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN:
    case S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN:
      return { isLoading: isReadingPlan, onConfirm: goToProfile };
    case S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN:
      return { isLoading: false, onConfirm: goToProfile };
    case S.APPLY_CONTRACT_REFUND_SCREEN:
    case S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN:
      return { isLoading: false, onConfirm: goToMemberInfo };
    default:
      // Thrown while rendering, not at the press: a result screen without a case here fails as
      // soon as it opens.
      throw new Error(`${screenName} is not successful checkout category.`);
  }
}
