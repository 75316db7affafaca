import { accountApi } from '@/api/accountApi';
import { ErrorRecord } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads, refetchEntries, removeEntries } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { useEffectContract } from '@/hooks/queries/effectContract';
import { forgetPlanLeftToBuy, keepPlanLeftToBuy, usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { DAMAGES, USER_CONTRACTS } from '@/hooks/queries/plans';
import { useUserCoupons } from '@/hooks/queries/rewards';
import { USER_META } from '@/hooks/queries/userMeta';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type { ContractRecord, PlanWithContracts, PurchaseOptions } from '@/models/records/contract';
import type { UserContract } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { UserCoupons } from '@/models/userCoupons';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { DateClass, type DateInput } from '@/utils/date';
import { type AssertSameRider, defineMutation, reload, useDefinedMutation } from './defineMutation';
import { endContract } from './endContract';
import { deletePause, persistently } from './persistently';
import { orCodeError, orReplyError, replyOf, responseOf } from './replies';
import { acquireCoupon } from './rewards';

/** The list of the rider's contracts, and what of them is in force. */
export const reloadContracts = () => reload(USER_CONTRACTS, useEffectContract.key());

/** What ending the contract would have cost: the entry may not answer for the next one. */
export const forgetDamages = () => removeEntries(DAMAGES);

export const useCancelUserContractAutoRenew = defineMutation({
  call: (userContractId: number) => responseOf(nestApi.cancelUserContractAutoRenew(userContractId), orCodeError),
  onSuccess: (_, userContractId) => noteRenewalCanceled(userContractId),
});

type Upgrade<Current> = { currentUserContract: Current; upcomingContract: ContractRecord; opt?: PurchaseOptions };

function orCodeRecord(reply: { error?: string } | null | undefined) {
  if (reply?.error) throw new ErrorRecord(reply.error);
}

/** Part of a write: the contract that follows the running one, and its coupon. */
async function reserveContract(
  plans: PlanWithContracts[],
  { currentUserContract, upcomingContract, opt }: Upgrade<UserContract>,
  assertSameRider: AssertSameRider,
) {
  const id = currentUserContract.id as number; // The running contract is a bought one, which has its id.
  await replyOf(nestApi.updateUserContractAutoRenewContractId(id, upcomingContract.id), orCodeRecord);
  assertSameRider();
  await replyOf(nestApi.updateUserContractAutoRenewUserCouponId(id, opt?.userCouponId), orCodeRecord);

  const { ridePlan } = getRidePlanContractByContractId({
    ridePlanWithContracts: plans,
    contractId: upcomingContract.id,
  });
  const [, startTime] = currentUserContract.getActivatedPeriod();
  const details = { activateDatas: [{ ridePlanId: ridePlan?.id, amount: opt?.billCost }], startTime };
  // The shape of a purchase's reply, so that one success screen can show both.
  return {
    createdUserContract: {
      ...upcomingContract,
      contractId: upcomingContract.id,
      details: JSON.stringify(details),
    },
  };
}

/** Reserves the contract that follows the running one, month by month. */
export function useUpgradeMonthlyContract({ plans }: { plans: PlanWithContracts[] }) {
  return useDefinedMutation({
    call: (upgrade: Upgrade<UserContract>, assertSameRider) => reserveContract(plans, upgrade, assertSameRider),
  });
}

type StayOffer = {
  couponId: number;
  code: string;
  plans: PlanWithContracts[];
  currentUserContract: UserContract;
  upcomingContract: ContractRecord;
};

const TAKEN_EFFECT_MS = 1000;

/** The first that can be used, in the order of the wallet. */
async function findHeldCoupon(couponId: number) {
  const held = (await useUserCoupons.fetchAfresh()).map((record) => new UserCoupon(record));
  return new UserCoupons(held).filterUserCouponsByCouponId(couponId).value.find(({ isUsable }) => isUsable);
}

/**
 * Takes the coupon that is offered to riders who stay, and sets it for the next renewal. A coupon that an earlier try
 * has brought is used first: it can't be taken twice. Answers whether there was one; without it the renewal stands.
 */
export const useTakeStayCoupon = defineMutation({
  call: async ({ couponId, code, plans, ...renewal }: StayOffer, assertSameRider) => {
    let held = await findHeldCoupon(couponId);
    assertSameRider();
    if (!held) {
      const failure = await acquireCoupon(code, assertSameRider).then(
        () => null,
        (error: unknown) => ({ error }),
      );
      assertSameRider();
      held = await findHeldCoupon(couponId);
      // Without an answer it may have come all the same.
      if (!held && failure) throw failure.error;
      await new Promise((resolve) => setTimeout(resolve, TAKEN_EFFECT_MS));
      assertSameRider();
    }
    if (!held) return { isApplied: false };
    await reserveContract(plans, { ...renewal, opt: { userCouponId: held.id } }, assertSameRider);
    return { isApplied: true };
  },
  onSettled: reloadContracts,
});

type Replacement = Upgrade<{ id: number | null; isActive?: boolean } | null | undefined> & {
  /** Of the plan that is replaced. */
  periodEnd?: string | null;
};

/**
 * Replaces a contract of a plan that is no longer sold. Once the old one has ended only the purchase is left, for this
 * call and for any later one.
 */
export const useUpgradeDeprecatedContract = defineMutation({
  call: async ({ currentUserContract, upcomingContract, opt, periodEnd = null }: Replacement, assertSameRider) => {
    const currentId = currentUserContract?.id;
    const leftBefore = await usePlanLeftToBuy.fetch();
    assertSameRider();
    if (currentId != null && currentUserContract?.isActive !== false && leftBefore?.endedUserContractId !== currentId) {
      await endContract(currentId, { ignoreLiquidatedDamages: true });
      assertSameRider();
      forgetDamages();
    }
    const endedUserContractId = currentId ?? leftBefore?.endedUserContractId;
    if (endedUserContractId !== undefined) {
      const { id: contractId, itemId: ridePlanId } = upcomingContract;
      await keepPlanLeftToBuy({ periodEnd, ...leftBefore, endedUserContractId, contractId, ridePlanId, opt });
      assertSameRider();
    }
    return replyOf(nestApi.purchaseContract(upcomingContract.id, opt), orReplyError);
  },
  onSuccess: forgetPlanLeftToBuy,
  onSettled: reloadContracts,
});

/** In place: readers see it when they next look, and nothing that shows the contract moves under the rider. */
function noteRenewalCanceled(userContractId: number) {
  const { runningUserContract } = useRidePlanStore.getState();
  if (runningUserContract?.id !== userContractId) return;
  runningUserContract.setDetails({ ...runningUserContract.detailsObject, autoRenewCanceled: true });
  overtakeLoads(useEffectContract.key());
}

type Pause = {
  /** The running user contract. Left out when its renewal is cancelled already, or only the coupon changes. */
  userContactId?: number | null;
  pauseContractId: number;
  userCouponId?: number | null;
  nextRenewUserContractTime: DateInput;
};

/** Where it fails between its steps, the renewal is cancelled and no pause noted: the running contract tells. */
export const usePauseUserContract = defineMutation({
  call: async ({ userContactId, pauseContractId, userCouponId, nextRenewUserContractTime }: Pause, assertSameRider) => {
    // Before the first request: a date that can't be read must not cost the rider the renewal.
    const ts = new DateClass(nextRenewUserContractTime).unixMs;
    if (userContactId) {
      await replyOf(nestApi.cancelUserContractAutoRenew(userContactId), orCodeError);
      assertSameRider();
      noteRenewalCanceled(userContactId);
    }
    const metaValue = JSON.stringify({ contractId: pauseContractId, userCouponId, ts });
    return replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.RESUME_CONTRACT, metaValue }), orCodeError);
  },
  onSuccess: () => reload(USER_META),
});

/** After a purchase: a paused plan would resume, and be charged, beside the new one. */
export const useEndPauseAfterPurchase = defineMutation<unknown>({
  call: (_, assertSameRider) => persistently(deletePause, assertSameRider),
  // Awaited: the receipt tells of a pause that stands.
  onSettled: () => refetchEntries(USER_META),
});
