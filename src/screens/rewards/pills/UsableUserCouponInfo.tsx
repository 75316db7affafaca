import { memo } from 'react';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { useRideUserCouponsInfo } from '@/hooks/useRideUserCouponsInfo';
import { RideUserCouponInfoHeader } from '@/screens/rental/scan/RideUserCouponInfoHeader';

/** In a station's sheet: what the rider's coupons take off a ride. */
export const UsableUserCouponInfo = memo(function UsableUserCouponInfo() {
  const { data: records, isFetching } = useUserCoupons();
  const rideUserCouponInfo = useRideUserCouponsInfo(records);
  if (isFetching) return null;
  return <RideUserCouponInfoHeader rideUserCouponInfo={rideUserCouponInfo} use="可在騎乘後折抵" />;
});
