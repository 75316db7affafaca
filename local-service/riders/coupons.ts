/*
 * Tells whether a rider's coupon can be used at a given moment.
 */
import type { UserCouponRecord } from '@/models/records/coupon';
import type { Rider } from './rider';

/**
 * A missing date sets no limit; the start itself still counts, the end no longer does.
 */
export const isUsable = ({ isApplied, usableStart, usableEnd }: UserCouponRecord, now = Date.now()) =>
  !isApplied && (!usableStart || Date.parse(usableStart) <= now) && (!usableEnd || now < Date.parse(usableEnd));

export const usableCoupon = ({ coupons }: Rider, userCouponId: number | null | undefined) =>
  coupons.find((held) => held.id === userCouponId && isUsable(held));
