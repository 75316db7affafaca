import { accountApi } from '@/api/accountApi';
import type { UserCouponRecord } from '@/models/records/coupon';
import { defineQuery } from './defineQuery';
import { recordOf } from './recordOf';
import { rowsOf, rowsOrNone } from './rowsOf';

export const useCoupons = defineQuery({
  key: ['Coupons'],
  read: () => rowsOf(accountApi.getCoupons()),
  placeholder: [],
});

/** For a press that must know: it fails where the hook below goes on with what it has. */
export async function readUserCoupons(): Promise<UserCouponRecord[]> {
  const [coupons, userCoupons] = await Promise.all([
    rowsOf(accountApi.getCoupons()),
    rowsOf(accountApi.getUserCoupons()),
  ]);
  const couponOf = new Map(coupons.map((coupon) => [coupon.id, coupon]));
  return userCoupons.map((userCoupon) => ({ ...userCoupon, coupon: couponOf.get(userCoupon.couponId) }));
}

/** The rider's coupons, each with what it is in the catalogue; null when they could not be read yet. */
export const useUserCouponsOrNull = defineQuery({
  key: ['userCoupons'],
  read: (): Promise<UserCouponRecord[] | null> => readUserCoupons(),
  // One failed reload must not empty the wallet, and none may alarm a rider who looks at the map or pays.
  fallback: null,
});

const NO_COUPONS: UserCouponRecord[] = [];
/** For whoever goes on without coupons when they can't be read. */
export const useUserCoupons = useUserCouponsOrNull.selecting((records) => records ?? NO_COUPONS, {
  absent: NO_COUPONS,
});

export const useUserFlexibleMissions = defineQuery({
  key: ['userFlexibleMissions'],
  read: () => rowsOf(accountApi.getUserFlexibleMission()),
  when: (options?: { enabled?: boolean }) => options?.enabled !== false,
});

export const useRavoLifeCircleAdvertisements = defineQuery({
  key: ['RavoLifeCircleAdvertisement'],
  read: () => rowsOrNone(accountApi.getRavoLifeCircleAdvertisements()),
});

export const useUserAwardRavoLifeCircleAdvertisementCouponLogs = defineQuery({
  key: ['userAwardRavoLifeCircleAdvertisementCouponLogs'],
  read: () => rowsOf(accountApi.getUserAwardRavoLifeCircleAdvertisementCouponLogs()),
});

type DateRange = { startDate: string; endDate: string };

export const useScooterRentalComboStatus = defineQuery({
  key: ({ startDate, endDate }: DateRange) => ['scooter-rental-combo-status', startDate, endDate],
  read: (range) => recordOf(accountApi.getScooterRentalComboStatus(range)),
});

/** All ranges share one entry: the last load wins. */
export const useScooterRentalComboStatusWithHPLogs = defineQuery({
  key: (_range: DateRange) => ['scooter-rental-combo-status-with-hp-logs'],
  read: (range) => recordOf(accountApi.getScooterRentalComboStatusWithHPLogs(range)),
  isReplacedByRefetch: true,
});
