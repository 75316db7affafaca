/*
 * Lets the rider pick a coupon for a bill and carries the choice back to the checkout. The route
 * brings the bill, the checkout's own route and the coupon chosen so far. The choice lives in
 * local state until the save button sends it along with the checkout's parameters. The lists
 * depend on the rider's contracts too, so the page waits for these or offers a retry.
 */
import { useLayoutEffect, useMemo, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import type { CheckoutCouponListParams } from '@/components/checkout/fieldRows';
import { PageFooter } from '@/components/PageFooter';
import { PrimaryButton } from '@/components/PrimaryButton';
import { getScreenHeader } from '@/components/ScreenHeader';
import { TrackedButton } from '@/components/TrackedButton';
import type { ScreenName } from '@/constants/screenNames';
import { useContractsForCoupons } from '@/hooks/useCheckoutUserCoupon';
import { UserCoupon } from '@/models/userCoupon';
import type { ScreenProps } from '@/navigation/screenParams';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { CouponPage, type CouponTab } from './CouponPage';
import { couponsForBill } from './couponLists';

declare module '@/navigation/screenParams' {
  // Merges this screen's parameters into the shared interface, which is what lets ScreenProps type
  // the route by its name.
  interface ScreenParams {
    USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN: CheckoutCouponListParams;
  }
}

export const CHECKOUT_COUPON_USABILITY = { USABLE: 'usable', UNUSABLE: 'unusable' } as const;

/** The rider chooses the coupon for a checkout, or none. Leaving by the arrow changes nothing there. */
export function UserCouponListWhenCheckoutScreen({ route }: ScreenProps<'USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN'>) {
  const { bill, checkoutScreenRoute, currentUserCoupon } = route.params;
  const { width } = useWindowDimensions();
  const { navigate, setOptions } = useAppNavigation();
  // Undefined contracts mean "not known yet", which differs from an empty list, where the rider
  // simply has none.
  const { userContracts, isFetching, refetch } = useContractsForCoupons();
  // One without an id: the rider wants none.
  const [selected, setSelected] = useState(() => currentUserCoupon ?? new UserCoupon());
  const checkout = checkoutScreenRoute.name as ScreenName;

  // biome-ignore lint/correctness/useExhaustiveDependencies: once: every move opens the screen anew
  useLayoutEffect(() => {
    const header = getScreenHeader({
      title: '優惠券',
      shadowShown: false,
      dividerShown: true,
      // With the very parameters that the checkout had: only then is this a way back.
      goBack: () => navigate(checkout, checkoutScreenRoute.params as never, { animation: slideAnimationFromLeft }),
    });
    setOptions({ header, headerShown: true });
  }, []);

  // Rebuilt only when the contracts or the bill change, so that a press on a coupon, which renders
  // this screen again, leaves the tabs as they were.
  const tabs = useMemo((): [CouponTab, CouponTab] => {
    // Both tabs split the same coupons by the same rule, so an available coupon lands in exactly
    // one of them.
    const listsOf = (userCoupons: readonly UserCoupon[]) => couponsForBill(userCoupons, bill, userContracts ?? []);
    return [
      {
        text: '可用優惠',
        name: CHECKOUT_COUPON_USABILITY.USABLE,
        title: '您可用的優惠',
        subTitle: '僅可使用一項優惠',
        isSelectable: true,
        listOf: (userCoupons) => listsOf(userCoupons).usable,
      },
      {
        text: '不可用優惠',
        name: CHECKOUT_COUPON_USABILITY.UNUSABLE,
        title: '目前無法使用',
        subTitle: '本次結帳不適用以下優惠',
        isDimmed: true,
        listOf: (userCoupons) => listsOf(userCoupons).unusable,
      },
    ];
  }, [userContracts, bill]);

  const save = () => {
    // Called before the move, so it has already run when the checkout opens.
    useCheckoutContextStore.getState().noteCouponChosen();
    // The chosen coupon comes after the spread and so replaces an earlier one. With it the
    // parameters differ from those the checkout had, so the two flags tidy the route history: this
    // screen isn't added, and the checkout's old entry goes.
    navigate(checkout, { ...checkoutScreenRoute.params, userCoupon: selected } as never, {
      ignoreAddCurrentPageToRouteHistory: true,
      removeLastRoteInRouteHistory: true,
    });
  };

  // A press on the selected coupon swaps it for a blank one, which means none. Loading shows only
  // while there are no contracts at all, so a later refetch doesn't hide the lists; retry is
  // offered only when there are none and no fetch is running.
  return (
    <CouponPage
      tabs={tabs}
      takesCodes
      isLoading={isFetching && !userContracts}
      onRetry={userContracts || isFetching ? undefined : () => void refetch()}
      selectedId={selected.id}
      onSelect={(userCoupon) => setSelected(userCoupon.id === selected.id ? new UserCoupon() : userCoupon)}
      footer={
        <PageFooter>
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.GO_TO(checkout)}
            title="儲存"
            width={width - 40}
            onPress={save}
          />
        </PageFooter>
      }
    />
  );
}
