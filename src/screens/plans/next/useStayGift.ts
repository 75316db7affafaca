import { isAwaited } from '@/hooks/queries/locations';
import { useContractAutoRenewCancelConfig, useRavoOptions } from '@/hooks/queries/queryHooks';
import { useCoupons, useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { Coupon } from '@/models/coupon';
import type { CouponRecord, UserCouponRecord } from '@/models/records/coupon';
import type { CancelAutoRenewConfig } from '@/models/records/option';
import { UserCoupon } from '@/models/userCoupon';
import { UserCoupons } from '@/models/userCoupons';

export type StayGift = {
  coupon: Coupon;
  code: string;
  /** The rider holds as many of it as anybody may. */
  isTaken: boolean;
};

/** What is given to riders who stay. Null: nothing. */
export function stayGiftOf(
  { giftCouponId, giftCouponCode }: CancelAutoRenewConfig,
  coupons: readonly CouponRecord[],
  userCoupons: readonly UserCouponRecord[],
): StayGift | null {
  const record = coupons.find(({ id }) => id === giftCouponId);
  if (!record || !giftCouponCode) return null;
  const coupon = new Coupon(record);
  const held = new UserCoupons(userCoupons.map((userCoupon) => new UserCoupon(userCoupon)));
  return { coupon, code: giftCouponCode, isTaken: held.getCouponIsAlreadyAcquiredOverLimit(coupon) };
}

/** Undefined until it is known: before that every rider seems to have had the gift. */
export function useStayGift() {
  const options = useRavoOptions();
  const { data: config } = useContractAutoRenewCancelConfig();
  const coupons = useCoupons();
  const userCoupons = useUserCoupons();
  const isLoading = isAwaited(options) || isAwaited(coupons) || isAwaited(userCoupons);
  const isFailed = !isLoading && (options.data.length === 0 || coupons.isError);
  const retry = () => {
    void options.refetch();
    void coupons.refetch();
  };
  return {
    gift: isLoading || isFailed ? undefined : stayGiftOf(config, coupons.data, userCoupons.data),
    onRetry: isFailed ? retry : undefined,
  };
}
