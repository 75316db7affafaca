import { accountApi } from '@/api/accountApi';
import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads, refetchEntries, removeEntries } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { forgetPlan, useEffectContract } from '@/hooks/queries/effectContract';
import {
  forgetPlanLeftToBuy,
  keepPlanLeftToBuy,
  type PlanLeftToBuy,
  usePlanLeftToBuy,
} from '@/hooks/queries/planLeftToBuy';
import { DAMAGES, USER_CONTRACTS, useUserContracts } from '@/hooks/queries/plans';
import { useUserCoupons } from '@/hooks/queries/rewards';
import { USER_META, useUserResumeContractMeta } from '@/hooks/queries/userMeta';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type {
  ContractRecord,
  PlanWithContracts,
  PurchaseOptions,
  TerminationOptions,
  UserContractDetails,
} from '@/models/records/contract';
import type { ResumeContractMeta } from '@/models/records/meta';
import { UserContract } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { UserCoupons } from '@/models/userCoupons';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { DateClass, type DateInput } from '@/utils/date';
import { type AssertSameRider, defineMutation, reload, useDefinedMutation } from './defineMutation';
import { endContract, isContractKept } from './endContract';
import { deletePause, persistently } from './persistently';
import { orCodeError, orReplyError, replyOf } from './replies';
import { acquireCoupon } from './rewards';

/** The list of the rider's contracts, and what of them is in force. */
export const reloadContracts = () => reload(USER_CONTRACTS, useEffectContract.key());

/** What ending the contract would have cost: the entry may not answer for the next one. */
export const forgetDamages = () => removeEntries(DAMAGES);

/** After a purchase. */
export function reloadBoughtPlan() {
  forgetPlan();
  reloadContracts();
}

/** How the service has the contract by now. */
async function readDetails(userContractId: number): Promise<UserContractDetails | undefined> {
  const record = (await useUserContracts.fetchAfresh()).find(({ id }) => id === userContractId);
  return record && new UserContract(record).detailsObject;
}

/** Part of a write: a request whose failure counts only where the contract doesn't show it as done. */
async function doneOrNoted(
  userContractId: number,
  request: Promise<unknown>,
  isNoted: (details: UserContractDetails) => boolean | undefined,
) {
  try {
    await request;
  } catch (error) {
    const details = await readDetails(userContractId).catch(() => undefined);
    if (!details || !isNoted(details)) throw error;
  }
}

const cancelRenewal = (userContractId: number) =>
  doneOrNoted(
    userContractId,
    replyOf(nestApi.cancelUserContractAutoRenew(userContractId), orCodeError),
    ({ autoRenewCanceled }) => autoRenewCanceled,
  );

export const useCancelUserContractAutoRenew = defineMutation({
  call: cancelRenewal,
  onSuccess: (_, userContractId) => noteRenewalCanceled(userContractId),
});

type Upgrade<Current> = { currentUserContract: Current; upcomingContract: ContractRecord; opt?: PurchaseOptions };

function orCodeRecord(reply: { error?: string } | null | undefined) {
  if (reply?.error) throw new ErrorRecord(reply.error);
}

export const NO_ANSWER = 'NO_ANSWER';
/** The next period has its contract, but not the coupon. `NO_ANSWER`: nobody can say whether it has the coupon. */
export type CouponLeft = { error: string; isCouponLeft: true };

export const isCouponLeft = (reason: unknown): reason is CouponLeft =>
  (reason as Partial<CouponLeft> | null | undefined)?.isCouponLeft === true;

type Reservation = Upgrade<UserContract> & {
  /** Only the coupon is new: a contract that the rider has chosen for the next period stays. */
  keepsNextContract?: boolean;
};

/**
 * Part of a write: the contract that follows the running one, and its coupon. What an earlier try has done is not sent
 * again. Where only the coupon is left, the error's `data` is a `CouponLeft`.
 */
async function reserveContract(
  plans: PlanWithContracts[],
  { currentUserContract, upcomingContract, opt, keepsNextContract = false }: Reservation,
  assertSameRider: AssertSameRider,
) {
  const id = currentUserContract.id as number; // The running contract is a bought one, which has its id.
  const reservedIn = ({ autoRenewCanceled, autoRenewContractId }: UserContractDetails) =>
    autoRenewCanceled ? undefined : autoRenewContractId;
  // What the app has loaded may be from before the last change, which a coupon alone must not undo.
  const details = await readDetails(id).catch((error: unknown) => {
    if (keepsNextContract) throw error;
  });
  const reservedId = reservedIn(details ?? currentUserContract.detailsObject);
  assertSameRider();
  const contractId = (keepsNextContract && reservedId) || upcomingContract.id;
  if (reservedId !== contractId) {
    const request = replyOf(nestApi.updateUserContractAutoRenewContractId(id, contractId), orCodeRecord);
    await doneOrNoted(id, request, (now) => reservedIn(now) === contractId);
    assertSameRider();
  }
  if (!keepsNextContract) {
    // The plan renews again: a pause that stood would resume, and be charged, beside it. The receipt tells if it stays.
    await persistently(deletePause, assertSameRider).catch(() => {});
    assertSameRider();
  }
  const userCouponId = opt?.userCouponId;
  try {
    const request = replyOf(nestApi.updateUserContractAutoRenewUserCouponId(id, userCouponId), orCodeRecord);
    await doneOrNoted(
      id,
      request,
      (now) => userCouponId === undefined || (now.userCouponIdForAutoRenew ?? null) === userCouponId,
    );
  } catch (error) {
    throw new ErrorRecord({ error: refusalCode(error) ?? NO_ANSWER, isCouponLeft: true } satisfies CouponLeft);
  }

  const reserved = getRidePlanContractByContractId({ ridePlanWithContracts: plans, contractId });
  const [, startTime] = currentUserContract.getActivatedPeriod();
  // The price was that of the contract that the rider saw.
  const amount = contractId === upcomingContract.id ? opt?.billCost : undefined;
  const period = { activateDatas: [{ ridePlanId: reserved.ridePlan?.id, amount }], startTime };
  // The shape of a purchase's reply, so that one success screen can show both.
  return {
    createdUserContract: {
      ...(contractId === upcomingContract.id ? upcomingContract : reserved.contract),
      contractId,
      details: JSON.stringify(period),
    },
  };
}

/** Reserves the contract that follows the running one, month by month. */
export function useUpgradeMonthlyContract({ plans }: { plans: PlanWithContracts[] }) {
  return useDefinedMutation({
    call: (reservation: Reservation, assertSameRider) => reserveContract(plans, reservation, assertSameRider),
    onSettled: async () => {
      reloadContracts();
      // Awaited: the receipt tells of a pause that stands.
      await refetchEntries(USER_META);
    },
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
    const reservation = { ...renewal, opt: { userCouponId: held.id }, keepsNextContract: true };
    await reserveContract(plans, reservation, assertSameRider);
    return { isApplied: true };
  },
  onSettled: reloadContracts,
});

type Replacement = Upgrade<{ id: number | null; isActive?: boolean } | null | undefined> & {
  /** Of the plan that is replaced. */
  periodEnd?: string | null;
};

/**
 * Part of a write: ends a contract for another one. What is then left to buy is noted before, since the answer, or the
 * app itself, may be lost on the way.
 */
export async function endContractFor(
  left: PlanLeftToBuy,
  options: TerminationOptions,
  assertSameRider: AssertSameRider,
) {
  await keepPlanLeftToBuy({ ...left, isEnding: true });
  assertSameRider();
  try {
    await endContract(left.endedUserContractId, options);
  } catch (error) {
    assertSameRider();
    if (error instanceof ErrorRecord && isContractKept(error.data)) await forgetPlanLeftToBuy();
    throw error;
  }
  assertSameRider();
  forgetDamages();
}

/**
 * Replaces a contract of a plan that is no longer sold. Once the old one has ended only the purchase is left, for this
 * call and for any later one.
 */
export const useUpgradeDeprecatedContract = defineMutation({
  call: async ({ currentUserContract, upcomingContract, opt, periodEnd = null }: Replacement, assertSameRider) => {
    const currentId = currentUserContract?.id;
    const leftBefore = await usePlanLeftToBuy.fetch();
    assertSameRider();
    const endedUserContractId = currentId ?? leftBefore?.endedUserContractId;
    if (endedUserContractId !== undefined) {
      const { id: contractId, itemId: ridePlanId } = upcomingContract;
      const left = { periodEnd, ...leftBefore, endedUserContractId, contractId, ridePlanId, opt };
      const hasEnded =
        currentUserContract?.isActive === false || leftBefore?.endedUserContractId === endedUserContractId;
      if (!hasEnded) await endContractFor(left, { ignoreLiquidatedDamages: true }, assertSameRider);
      await keepPlanLeftToBuy(left);
      assertSameRider();
    }
    return replyOf(nestApi.purchaseContract(upcomingContract.id, opt), orReplyError);
  },
  onSuccess: forgetPlanLeftToBuy,
  onSettled: reloadBoughtPlan,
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

/** Without an answer it may be noted all the same. */
async function savePause(pause: ResumeContractMeta, assertSameRider: AssertSameRider) {
  const row = { metaKey: USER_META_KEYS.RESUME_CONTRACT, metaValue: JSON.stringify(pause) };
  try {
    await replyOf(accountApi.saveUserMeta(row), orCodeError);
  } catch (error) {
    assertSameRider();
    const noted = await useUserResumeContractMeta.fetchAfresh().catch(() => null);
    const isNoted =
      noted?.contractId === pause.contractId &&
      noted?.ts === pause.ts &&
      (noted?.userCouponId ?? null) === (pause.userCouponId ?? null);
    if (!isNoted) throw error;
  }
}

/** Where it fails between its steps, the renewal is cancelled and no pause noted: the running contract tells. */
export const usePauseUserContract = defineMutation({
  call: async ({ userContactId, pauseContractId, userCouponId, nextRenewUserContractTime }: Pause, assertSameRider) => {
    // Before the first request: a date that can't be read must not cost the rider the renewal.
    const ts = new DateClass(nextRenewUserContractTime).unixMs;
    if (userContactId) {
      await cancelRenewal(userContactId);
      assertSameRider();
      noteRenewalCanceled(userContactId);
    }
    await savePause({ contractId: pauseContractId, userCouponId, ts }, assertSameRider);
  },
  // Also after a failure: whoever then rather leaves must end the pause, if there is one.
  onSettled: () => reload(USER_META),
});

/** After a purchase: a paused plan would resume, and be charged, beside the new one. */
export const useEndPauseAfterPurchase = defineMutation<unknown>({
  // Also after a payment on LINE Pay's page, which no write of the app brings the answer of.
  onMutate: forgetPlan,
  call: (_, assertSameRider) => persistently(deletePause, assertSameRider),
  // Awaited: the receipt tells of a pause that stands.
  onSettled: () => refetchEntries(USER_META),
});
