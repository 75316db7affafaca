import { useMemo } from 'react';
import type { UserCouponRecord } from '@/models/records/coupon';
import { UserCoupon } from '@/models/userCoupon';
import { rideUserCouponsInfoOf } from '@/models/userCoupons';

/** What the rider's coupons offer for rides: `useRideUserCouponsInfo(useUserCoupons().data)`. */
export const useRideUserCouponsInfo = (records: readonly UserCouponRecord[]) =>
  useMemo(() => rideUserCouponsInfoOf(records.map((record) => new UserCoupon(record))), [records]);
