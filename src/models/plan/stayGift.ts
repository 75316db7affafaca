import { Coupon } from '../coupon';
import type { CouponRecord, UserCouponRecord } from '../records/coupon';
import type { CancelAutoRenewConfig } from '../records/option';
import { UserCoupon } from '../userCoupon';
import { UserCoupons } from '../userCoupons';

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
