import { accountApi } from '@/api/accountApi';
import type { UserCouponRecord } from '@/models/records/coupon';
import { defineQuery } from './defineQuery';

export const useCoupons = defineQuery({
  key: ['Coupons'],
  read: async () => (await accountApi.getCoupons()).data ?? [],
  placeholder: [],
});

/** The rider's coupons, each with what it is in the catalogue. */
export const useUserCoupons = defineQuery({
  key: ['userCoupons'],
  read: async (): Promise<UserCouponRecord[]> => {
    const { data: coupons } = await accountApi.getCoupons();
    const { data: userCoupons } = await accountApi.getUserCoupons();
    const couponOf = new Map((coupons ?? []).map((coupon) => [coupon.id, coupon]));
    return (userCoupons ?? []).map((userCoupon) => ({ ...userCoupon, coupon: couponOf.get(userCoupon.couponId) }));
  },
  // One failed reload must not empty the wallet.
  fallback: [],
});

export const useUserFlexibleMissions = defineQuery({
  key: ['userFlexibleMissions'],
  read: async () => (await accountApi.getUserFlexibleMission()).data,
  when: (options?: { enabled?: boolean }) => options?.enabled !== false,
});

export const useRavoLifeCircleAdvertisements = defineQuery({
  key: ['RavoLifeCircleAdvertisement'],
  read: async () => (await accountApi.getRavoLifeCircleAdvertisements()).data ?? [],
});

export const useUserAwardRavoLifeCircleAdvertisementCouponLogs = defineQuery({
  key: ['userAwardRavoLifeCircleAdvertisementCouponLogs'],
  read: async () => (await accountApi.getUserAwardRavoLifeCircleAdvertisementCouponLogs()).data,
});
