/*
 * Offers a leaving rider a coupon for the next period, with two ways on: take it, or end the plan
 * after all. The screen joins the facts of the next period with the gift and lets `GiftOffer`
 * render only once both are known. Taking the coupon leads to the coupon list; declining runs the
 * handler from `useHandleUserContract`. Both share one busy state, so neither can start while the
 * other is running.
 */
import { ErrorRecord } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { useRepeatedPress } from '@/components/useRepeatedPress';
import { ScreenNames } from '@/constants/screenNames';
import { useTakeStayCoupon } from '@/hooks/mutations/machineContractMutationHooks';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { StayGift } from '@/models/plan/stayGift';
import type { ContractRecord, UserContractDetails } from '@/models/records/contract';
import type { UserContract } from '@/models/userContract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import banner from '@/styles/images/TerminationContract/gift_coupon_banner.png';
import { parseJsonText } from '@/utils/jsonText';
import { BannerPage } from '../BannerPage';
import { type LeavingRequest, useHandleUserContract } from '../leaving/useHandleUserContract';
import { renewalCouponText } from '../purchase/planFailure';
import { startOfNextPeriod } from './dates';
import { useStayGift } from './useStayGift';

declare module '@/navigation/screenParams' {
  // Merged into the shared `ScreenParams` interface, from which `ScreenProps` takes the type of
  // this route's params.
  interface ScreenParams {
    ACQUIRE_STOP_CANCEL_AUTO_RENEW_CONTRACT_COUPON_SCREEN: LeavingRequest;
  }
}

const UNFINISHED = '優惠尚未套用完成，請再按一次「領取優惠」。';
const NOT_APPLIED = '目前沒有可套用的優惠，下期方案未變更';

type Props = { gift: StayGift; next: NextRunUserContract; running: UserContract; request: LeavingRequest };

function GiftOffer({ gift, next, running, request }: Props) {
  const { push } = useAppNavigation();
  const { mutateAsync: take, isLoading: isTaking } = useTakeStayCoupon();
  // This page is itself the attempt to persuade, so its second button passes the rider on as
  // decided. No `answers` are at hand here, hence null.
  const end = useHandleUserContract(request, null, { ignorePersuadeUserToStay: true });
  const { press: confirm, isUnfinished } = useRepeatedPress(async () => {
    try {
      // An answer without an applied coupon is not an error: the rider gets an alert and still
      // goes on to the coupon list.
      const { isApplied } = await take({
        couponId: gift.coupon.id as number,
        code: gift.code,
        currentUserContract: running,
        // That of the next period: a change of plan that was made before stays.
        upcomingContract: next.contract as ContractRecord,
      });
      if (!isApplied) showAlert({ title: NOT_APPLIED });
      push(ScreenNames.USER_COUPON_LIST_SCREEN);
    } catch (error) {
      // For anything but an `ErrorRecord` the argument is false. An error with a text of its own
      // ends in an alert; all others are thrown on to `useRepeatedPress`, whose `isUnfinished`
      // feeds the notice below.
      const message = renewalCouponText(error instanceof ErrorRecord && error.data);
      if (!message) throw error;
      showAlert({ title: '變更尚未完成', message });
    }
  });
  // From the press to the end of the chain: nobody may end the renewal that is just getting its coupon.
  const isBusy = isTaking || end.isLoading;
  useLoadingWhile(isBusy);

  // If no start date comes out of the details, the text below promises the coupon for the renewal
  // without naming a day.
  const start = startOfNextPeriod(parseJsonText<UserContractDetails>(next.details, {}));
  return (
    <BannerPage
      banner={banner}
      titles={[`如果您留下，下個月可享 ${gift.coupon.description ?? ''} 優惠！`]}
      texts={[start ? `當方案於 ${start} 續訂時，您將獲得此優惠。` : '當方案續訂時，您將獲得此優惠。']}
      notice={!isBusy && ((isUnfinished && UNFINISHED) || end.notice)}
      buttons={[
        { id: BUTTON_ID.MAIN.CONFIRM, title: '領取優惠', isDisabled: isBusy, onPress: confirm },
        {
          id: BUTTON_ID.MAIN.CANCEL,
          title: '結束方案',
          isSecond: true,
          isDisabled: isBusy,
          onPress: end.handleUserContract,
        },
      ]}
    />
  );
}

/** Offers riders who leave a coupon for the next period. Without one there is nothing to offer. */
export function AcquireStopCancelAutoRenewContractCouponScreen({
  route: { params: request = {} },
}: ScreenProps<'ACQUIRE_STOP_CANCEL_AUTO_RENEW_CONTRACT_COUPON_SCREEN'>) {
  const { facts, onRetry } = useNextPeriodFacts();
  const { gift, onRetry: reloadGift } = useStayGift();
  // Undefined means not known yet, null means known and no gift. A gift of null therefore must not
  // be mistaken for one that is still loading, which is why it is compared with undefined first.
  const subject = facts && gift !== undefined ? gift && { ...facts, gift } : undefined;
  return (
    <SubjectGate subject={subject} onRetry={onRetry ?? reloadGift}>
      {({ next, running, gift: offered }) =>
        next && running && <GiftOffer gift={offered} next={next} running={running} request={request} />
      }
    </SubjectGate>
  );
}
