import { accountApi } from '@/api/accountApi';
import { readEntry, refetchEntries, writeEntry } from '@/api/queryClient';
import { UserFlexibleMission } from '@/models/userFlexibleMission';
import {
  useUserAwardRavoLifeCircleAdvertisementCouponLogs,
  useUserCoupons,
  useUserFlexibleMissions,
} from '../queries/rewards';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { outcomeOf } from './outcomeOf';
import { orCodeError, replyOf, responseOf } from './replies';

/** Somebody may be waiting at a counter, and a second press does no harm. */
const PATIENCE_MS = 3000;

/** Part of a write. There are codes for everybody, and codes for one coupon each. */
export async function acquireCoupon(code: string, assertSameRider: AssertSameRider) {
  const { isUserCoupon } = await replyOf(accountApi.getCouponCodeType(code), orCodeError);
  assertSameRider();
  const acquire = isUserCoupon ? accountApi.acquireUserCouponByUserCouponCode : accountApi.acquireCouponByCode;
  return replyOf(acquire(code), orCodeError);
}

export const useAcquireCouponByCode = defineMutation({
  call: acquireCoupon,
  // Whoever has taken a coupon looks for it next.
  onSuccess: () => refetchEntries(useUserCoupons.key()),
  // Where only the answer was lost, the rider has it all the same.
  onError: () => reload(useUserCoupons.key()),
});

const USED_OFFERS = useUserAwardRavoLifeCircleAdvertisementCouponLogs.key();

export const useAwardRavoLifeAdvertisement = defineMutation({
  call: (advertisementId: number, assertSameRider) =>
    outcomeOf<unknown>({
      send: () => replyOf(accountApi.awardRavoLifeCircleAdvertisement(advertisementId), orCodeError),
      look: async () => {
        const used = await useUserAwardRavoLifeCircleAdvertisementCouponLogs.fetchAfreshQuietly();
        return used.find((log) => log.advertisementId === advertisementId) ?? null;
      },
      assertSameRider,
      patienceMs: PATIENCE_MS,
    }),
  // Noted at once, also where the others could not be read: a reload that fails must not offer it again.
  onSuccess: (_, advertisementId) => {
    writeEntry(USED_OFFERS, [...(readEntry(USED_OFFERS) ?? []), { advertisementId }]);
    reload(USED_OFFERS);
  },
  // A use without an answer may have been booked. Until that is known, nobody should press again.
  onError: () => refetchEntries(USED_OFFERS),
});

export const useUpdateMissionProgress = defineMutation({
  isQuiet: true,
  key: ['update', 'mission', 'progress'],
  call: () => responseOf(accountApi.updateMissionProgress()),
});

export const useClaimUserFlexibleMission = defineMutation({
  key: ['claim', 'mission'],
  call: (missionId: number, assertSameRider) =>
    outcomeOf<unknown>({
      send: () => responseOf(accountApi.claimedUserFlexibleMission(missionId), orCodeError),
      look: async () => {
        const mission = (await useUserFlexibleMissions.fetchAfreshQuietly()).find(({ id }) => id === missionId);
        return new UserFlexibleMission(mission).missionStatus === 'claimed' || null;
      },
      assertSameRider,
      patienceMs: PATIENCE_MS,
    }),
  onSuccess: () => refetchEntries(useUserCoupons.key()),
  // After a refusal, or no answer, the reward may have been claimed all the same.
  onError: () => reload(useUserCoupons.key()),
  onSettled: () => reload(useUserFlexibleMissions.key()),
});
