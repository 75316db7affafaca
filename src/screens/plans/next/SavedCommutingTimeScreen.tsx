/*
 * Shows a rider who is about to leave the minutes saved by this month's rides, and lets them stay
 * or go on. The logs in the user store give the ride minutes, while useStayGift decides where the
 * second button leads: to the coupon screen while the gift is not taken, otherwise straight to
 * ending the contract. While the gift is being loaded there are no buttons; if that failed, only
 * the one for staying is left, beside a retry.
 */
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ScreenNames } from '@/constants/screenNames';
import { RentalLogs } from '@/models/rentalLogs';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import banner from '@/styles/images/TerminationContract/saved_commuting_time_banner.png';
import { BannerPage, type PageButton } from '../BannerPage';
import { type LeavingRequest, useHandleUserContract } from '../leaving/useHandleUserContract';
import { computeSavedMinutesByRideMinutes, monthOf } from './dates';
import { useStayGift } from './useStayGift';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SAVED_COMMUTING_TIME_SCREEN: LeavingRequest;
  }
}

/** Tells riders who leave how much time riding has saved them this month. */
export function SavedCommutingTimeScreen({
  route: { params: request = {} },
}: ScreenProps<'SAVED_COMMUTING_TIME_SCREEN'>) {
  const { push, goBack } = useAppNavigation();
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);
  const { gift, onRetry } = useStayGift();
  const end = useHandleUserContract(request, null, { ignorePersuadeUserToStay: true });
  // A failed load leaves the gift undefined as well, so onRetry has to be ruled out here, or a
  // failure would count as loading for good.
  const isLoading = (gift === undefined && !onRetry) || end.isLoading;
  useLoadingWhile(isLoading);

  // Rides of 40 minutes in total give 80 saved minutes: 120 on foot less the 40 ridden.
  const minutes = new RentalLogs(rentalLogs).getFilteredByDuration(monthOf(new Date())).totalCeilMin;
  // An unknown gift falls to the ending branch too. The buttons below leave nextStep out in that
  // case, so nobody ends the plan past a gift that couldn't be loaded.
  const nextStep: PageButton =
    gift && !gift.isTaken
      ? {
          id: BUTTON_ID.MAIN.CANCEL,
          title: '繼續',
          isSecond: true,
          onPress: () => push(ScreenNames.ACQUIRE_STOP_CANCEL_AUTO_RENEW_CONTRACT_COUPON_SCREEN, request),
        }
      : { id: BUTTON_ID.MAIN.CANCEL, title: '結束方案', isSecond: true, onPress: end.handleUserContract };
  const keep: PageButton = { id: BUTTON_ID.MAIN.CONFIRM, title: '保留騎乘時數', onPress: goBack };

  return (
    <BannerPage
      banner={banner}
      titles={[`此月您已省下 ${computeSavedMinutesByRideMinutes(minutes)} 分鐘`, '汗流浹背的通勤時間']}
      texts={['繼續維持會員資格，讓您繼續省力優雅通勤。', '15 分鐘的路程，滑板車 5 分鐘就可以輕鬆到達！']}
      notice={end.notice}
      buttons={isLoading ? [] : onRetry ? [keep] : [keep, nextStep]}
    >
      {onRetry && <LoadFailed fit="card" onRetry={onRetry} />}
    </BannerPage>
  );
}
