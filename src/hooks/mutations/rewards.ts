import { accountApi } from '@/api/accountApi';
import { type AssertSameRider, defineMutation } from './defineMutation';
import { orCodeError, replyOf, responseOf } from './replies';

/** Part of a write. There are codes for everybody, and codes for one coupon each. */
export async function acquireCoupon(code: string, assertSameRider: AssertSameRider) {
  const { isUserCoupon } = await replyOf(accountApi.getCouponCodeType(code), orCodeError);
  assertSameRider();
  const acquire = isUserCoupon ? accountApi.acquireUserCouponByUserCouponCode : accountApi.acquireCouponByCode;
  return replyOf(acquire(code), orCodeError);
}

export const useAcquireCouponByCode = defineMutation({ call: acquireCoupon });

export const useAwardRavoLifeAdvertisement = defineMutation({
  call: (advertisementId: number) => replyOf(accountApi.awardRavoLifeCircleAdvertisement(advertisementId), orCodeError),
});

export const useSyncUserMetaMissions = defineMutation({
  key: ['sync', 'userMeta', 'mission'],
  call: () => responseOf(accountApi.syncUserMetaMissions()),
});

export const useUpdateMissionProgress = defineMutation({
  key: ['update', 'mission', 'progress'],
  call: () => responseOf(accountApi.updateMissionProgress()),
});

export const useClaimUserFlexibleMission = defineMutation({
  key: ['claim', 'mission'],
  call: (userMissionId: number) => responseOf(accountApi.claimedUserFlexibleMission(userMissionId)),
});
