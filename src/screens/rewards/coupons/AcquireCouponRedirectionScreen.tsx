/*
 * Turns a link that names a coupon into an offer in the store, then sends the rider to the
 * dashboard, where the offer is shown. A link that fits no known coupon ends in a warning instead.
 */
import { useCoupons, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { Coupon } from '@/models/coupon';
import type { CouponRecord } from '@/models/records/coupon';
import { DASHBOARD, type Outcome } from '@/screens/landing/outcomes';
import { useLanding } from '@/screens/landing/useLanding';
import { type OfferedCoupon, useAcquireCouponModalStore } from '@/stores/useAcquireCouponModalStore';
import { parseJsonText } from '@/utils/jsonText';

const URL_ERROR: Outcome = { kind: 'warning', type: 'URL_ERROR' };

/** The coupon that a link names: its `param` is the JSON text of {id, code}. */
export function couponOfLink(param: unknown, coupons: readonly CouponRecord[]): OfferedCoupon | null {
  const { id, code } = parseJsonText<{ id?: unknown; code?: unknown }>(param, {});
  // Compared strictly: an id of "7" as text doesn't find coupon 7. A link that finds none gives
  // null, and so URL_ERROR.
  const record = coupons.find((coupon) => coupon.id === id);
  return record && typeof code === 'string' && code !== '' ? { ...new Coupon(record), code } : null;
}

/** "acquire_coupon": the dashboard offers the coupon. */
export const AcquireCouponRedirectionScreen = () =>
  useLanding(async (accountId, { param }) => {
    // The profile is awaited but not used here. If either read fails the whole landing function
    // rejects, and no offer is stored.
    const [coupons] = await Promise.all([useCoupons.fetch(), useUserProfile.fetch(accountId)]);
    const coupon = couponOfLink(param, coupons);
    if (!coupon) return URL_ERROR;
    useAcquireCouponModalStore.getState().setAcquireCoupon(coupon);
    return DASHBOARD;
  });
