/*
 * Picks the one coupon worth recommending from the plan that runs now, and looks for a usable copy
 * among the rider's coupons. The configuration of that choice also holds the texts and the move to
 * the matching purchase, so a caller takes the coupon and its presentation from the same hook.
 * Where nothing suits, the configuration has a null id and no other field, which a caller must
 * check first.
 */
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import type { DiscountType } from '@/models/coupon';
import { UserCoupon } from '@/models/userCoupon';
import type { ForwardMove } from '@/navigation/useAppNavigation';

type CouponConfig = {
  /** Of the coupon, not of the rider's copy. */
  id: number;
  /** Whose value the recommendation shows as its "折". */
  discountKey: DiscountType;
  discountTarget: string;
  /** On to the purchase that the coupon is for. */
  handleRedirectScreen: (navigate: ForwardMove, defaultSelectedRidePlanId?: number | null) => void;
  /**
   * The plan's text puts the number straight into its sentence, so it has to be known by then; the
   * text for more minutes ignores it.
   */
  getRecommendText: (planMinutes?: number | null) => ReactNode;
};
type NoTarget = { id: null };

export function getCouponConfigs(highlight?: StyleProp<TextStyle>) {
  const text = (before: string, highlighted: string, after: string) => (
    <>
      {before}
      <Text style={highlight}>{highlighted}</Text>
      {after}
    </>
  );
  // With satisfies each entry is checked against CouponConfig while the two keys stay known to the
  // type.
  return {
    PURCHASE_CONTRACT_COUPON: {
      id: 19,
      discountKey: 'contractFirstMonthDiscount',
      discountTarget: '方案',
      handleRedirectScreen: (navigate, defaultSelectedRidePlanId) =>
        navigate(ScreenNames.PLAN_SCREEN, { ridePlanType: 'MONTHLY', defaultSelectedRidePlanId }),
      getRecommendText: (planMinutes) =>
        text('購買', ` ${planMinutes} 分鐘單月方案`, '，將在接下來 4 週都能享受一樣輕鬆、效率冠軍的校園生活。'),
    },
    TOP_UP_PURCHASE_MINUTES_COUPON: {
      id: 21,
      discountKey: 'totalPriceDiscount',
      discountTarget: '加值',
      handleRedirectScreen: (navigate) => navigate(ScreenNames.TOP_UP_MINUTES_SCREEN),
      getRecommendText: () => text('加值', '更多分鐘數', '，將能在方案期間享受更多一樣輕鬆、效率冠軍的校園生活。'),
    },
  } satisfies Record<string, CouponConfig>;
}

type Options = { recommendReasonHighLightTextStyle?: StyleProp<TextStyle> };

/** The coupon that the rider would profit from next: for a plan, or for more minutes in the one that runs. */
export function useRecommendUseUserCoupon({ recommendReasonHighLightTextStyle }: Options = {}) {
  // isFetching is also true during a refetch in the background, so isLoading may be true while
  // earlier records are at hand.
  const { data: records, isFetching } = useUserCoupons();
  const plan = useRidePlanStoreWithEffectContract(({ activatedUserRidePlan }) => activatedUserRidePlan?.ridePlan);

  const getTargetCouponConfig = (): CouponConfig | NoTarget => {
    const configs = getCouponConfigs(recommendReasonHighLightTextStyle);
    if (!plan) return configs.PURCHASE_CONTRACT_COUPON;
    // Neither an old rent nor an hourly pass gets a recommendation, even if the rider holds coupon
    // 21.
    return plan.isDeprecatedRidePlan || plan.isHourlyRidePlan ? { id: null } : configs.TOP_UP_PURCHASE_MINUTES_COUPON;
  };

  const { id } = getTargetCouponConfig();
  // Compares the id of the coupon, not of the rider's copy: without a plan the target is 19, and a
  // copy with the id 1 of coupon 19 matches. The first usable one wins; with none the result is
  // undefined.
  const recommendUseUserCoupon = records
    .map((record) => new UserCoupon(record))
    .find(({ isUsable, coupon }) => id !== null && isUsable && coupon.id === id);
  return { recommendUseUserCoupon, isLoading: isFetching, getTargetCouponConfig };
}
