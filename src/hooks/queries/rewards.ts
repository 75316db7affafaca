import { accountApi } from '@/api/accountApi';
import type { UserCouponRecord } from '@/models/records/coupon';
import { defineQuery } from './defineQuery';
import { rowsOf } from './rowsOf';

export const useCoupons = defineQuery({
  key: ['Coupons'],
  read: () => rowsOf(accountApi.getCoupons()),
  placeholder: [],
});

/** The rider's coupons, each with what it is in the catalogue. */
export const useUserCoupons = defineQuery({
  key: ['userCoupons'],
  read: async (): Promise<UserCouponRecord[]> => {
    const coupons = await rowsOf(accountApi.getCoupons());
    const userCoupons = await rowsOf(accountApi.getUserCoupons());
    const couponOf = new Map(coupons.map((coupon) => [coupon.id, coupon]));
    return userCoupons.map((userCoupon) => ({ ...userCoupon, coupon: couponOf.get(userCoupon.couponId) }));
  },
  // One failed reload must not empty the wallet.
  fallback: [],
});

export const useUserFlexibleMissions = defineQuery({
  key: ['userFlexibleMissions'],
  read: () => rowsOf(accountApi.getUserFlexibleMission()),
  when: (options?: { enabled?: boolean }) => options?.enabled !== false,
});

export const useRavoLifeCircleAdvertisements = defineQuery({
  key: ['RavoLifeCircleAdvertisement'],
  read: () => rowsOf(accountApi.getRavoLifeCircleAdvertisements()),
});

export const useUserAwardRavoLifeCircleAdvertisementCouponLogs = defineQuery({
  key: ['userAwardRavoLifeCircleAdvertisementCouponLogs'],
  read: () => rowsOf(accountApi.getUserAwardRavoLifeCircleAdvertisementCouponLogs()),
});
