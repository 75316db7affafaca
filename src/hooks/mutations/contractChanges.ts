import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { forgetPlan, reloadContracts } from '@/hooks/queries/effectContract';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { useUserCoupons } from '@/hooks/queries/rewards';
import { USER_META } from '@/hooks/queries/userMeta';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type { ContractRecord, PlanWithContracts, PurchaseOptions } from '@/models/records/contract';
import type { UserContract } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { UserCoupons } from '@/models/userCoupons';
import { DateClass, type DateInput } from '@/utils/date';
import { wait } from '@/utils/wait';
import { type AssertSameRider, defineMutation, reload, useDefinedMutation } from './defineMutation';
import { chooseInTurn, endPause, readPause, readRenewal, setPause, setRenewal, setRenewalCoupon } from './nextPeriod';
import { outcomeOf } from './outcomeOf';
import { acquireCoupon } from './rewards';

/** The next period has its contract, but not the coupon that was chosen. `isRemoval`: none was, and it has one. */
export type CouponLeft = { error: string; isCouponLeft: true; isRemoval: boolean };

export const isCouponLeft = (reason: unknown): reason is CouponLeft =>
  (reason as Partial<CouponLeft> | null | undefined)?.isCouponLeft === true;

/** The code of a press that would give a coupon to a next period that has been changed or ended meanwhile. */
export const OTHER_NEXT_PERIOD = 'OTHER_NEXT_PERIOD';

/** For presses that read more than what they change: side by side with it, and where it throws nothing is sent. */
type Checked = { check?: () => Promise<unknown> };

type Reservation = Checked & {
  /** The running one. */
  currentUserContract: UserContract;
  upcomingContract: ContractRecord;
  opt?: PurchaseOptions & { billCost?: number };
  /** Only the coupon is new: it is for this contract, as long as that follows. */
  keepsNextContract?: boolean;
};

type NextPeriod = { contractId: number | undefined; startTime: DateInput; amount?: number };

/** The next period has no record yet: this has the form of a purchase's reply, so that one success screen can show both. */
export function nextPeriodReply(plans: PlanWithContracts[], { contractId, startTime, amount }: NextPeriod) {
  const { ridePlan, contract } = getRidePlanContractByContractId({ ridePlanWithContracts: plans, contractId });
  const details = JSON.stringify({ activateDatas: [{ ridePlanId: ridePlan?.id, amount }], startTime });
  return { createdUserContract: { ...contract, contractId, details } };
}

/** Part of a write. Where the service refuses only the coupon, the error's `data` is a `CouponLeft`. */
async function reserveContract(
  { currentUserContract, upcomingContract, opt, keepsNextContract = false, check }: Reservation,
  assertSameRider: AssertSameRider,
) {
  const id = currentUserContract.id as number; // A bought contract has one.
  const contractId = upcomingContract.id;
  const userCouponId = opt?.userCouponId ?? null;
  const [next, pause] = await Promise.all([readRenewal(id), keepsNextContract ? null : readPause(), check?.()]);
  if (keepsNextContract && next.contractId !== undefined && next.contractId !== contractId) {
    throw new ErrorRecord({ error: OTHER_NEXT_PERIOD });
  }
  const isContractThere = next.contractId === contractId;
  await setRenewal(id, contractId, assertSameRider, isContractThere);
  // With another contract the service may have dropped it.
  const isCouponThere = next.userCouponId === userCouponId && (isContractThere || !userCouponId);
  const [pauseEnd, coupon] = await Promise.allSettled([
    // Only now: without the change the paused plan still resumes.
    !keepsNextContract && setPause(null, assertSameRider, !pause),
    setRenewalCoupon(id, userCouponId, assertSameRider, isCouponThere),
  ]);
  if (coupon.status === 'rejected') {
    const code = refusalCode(coupon.reason);
    if (code === null) throw coupon.reason;
    throw new ErrorRecord({ error: code, isCouponLeft: true, isRemoval: !userCouponId } satisfies CouponLeft);
  }
  // A refusal is none of the change: the next visit to the map ends the pause.
  if (pauseEnd.status === 'rejected' && refusalCode(pauseEnd.reason) === null) throw pauseEnd.reason;
}

/** Reserves the contract that follows the running one, month by month. */
export function useUpgradeMonthlyContract({ plans }: { plans: PlanWithContracts[] }) {
  return useDefinedMutation({
    call: async (reservation: Reservation, assertSameRider) => {
      await chooseInTurn(() => reserveContract(reservation, assertSameRider));
      const { currentUserContract, upcomingContract, opt } = reservation;
      const [, startTime] = currentUserContract.getActivatedPeriod();
      return nextPeriodReply(plans, { contractId: upcomingContract.id, startTime, amount: opt?.billCost });
    },
    onSettled: reloadContracts,
  });
}

type StayOffer = Pick<Reservation, 'currentUserContract' | 'upcomingContract'> & { couponId: number; code: string };

const TAKEN_EFFECT_MS = 1000;

/** The first that can be used, in the order of the wallet. */
async function findHeldCoupon(couponId: number) {
  const held = (await useUserCoupons.fetchAfreshQuietly()).map((record) => new UserCoupon(record));
  return new UserCoupons(held).filterUserCouponsByCouponId(couponId).value.find(({ isUsable }) => isUsable) ?? null;
}

/**
 * Takes the coupon that is offered to riders who stay, and sets it for the next renewal. A coupon that an earlier try
 * has brought is used first: it can't be taken twice. Answers whether there was one; without it the renewal stands.
 */
export const useTakeStayCoupon = defineMutation({
  call: async ({ couponId, code, ...renewal }: StayOffer, assertSameRider) => {
    let held = await findHeldCoupon(couponId);
    assertSameRider();
    if (!held) {
      await outcomeOf<unknown>({
        send: () => acquireCoupon(code, assertSameRider),
        look: () => findHeldCoupon(couponId),
        assertSameRider,
        mayBeDone: () => true,
      });
      await wait(TAKEN_EFFECT_MS);
      assertSameRider();
      held = await findHeldCoupon(couponId);
    }
    if (!held) return { isApplied: false };
    const withCoupon = { ...renewal, opt: { userCouponId: held.id }, keepsNextContract: true };
    await chooseInTurn(() => reserveContract(withCoupon, assertSameRider));
    return { isApplied: true };
  },
  onSettled: reloadContracts,
});

type Pause = Checked & {
  /** The running user contract. Left out where only the coupon of a pause that stands changes. */
  userContactId?: number | null;
  pauseContractId: number;
  userCouponId?: number | null;
  nextRenewUserContractTime: DateInput;
};

async function pauseContract(
  { userContactId, pauseContractId, userCouponId, nextRenewUserContractTime, check }: Pause,
  assertSameRider: AssertSameRider,
) {
  // Before the first request: a date that can't be read must not cost the rider the renewal.
  const pause = { contractId: pauseContractId, userCouponId, ts: new DateClass(nextRenewUserContractTime).unixMs };
  if (userContactId) {
    await notePauseLeft(userContactId);
    await setRenewal(userContactId, null, assertSameRider);
  } else {
    const [noted] = await Promise.all([readPause(), check?.()]);
    if (noted?.contractId !== pause.contractId || noted?.ts !== pause.ts)
      throw new ErrorRecord({ error: OTHER_NEXT_PERIOD });
  }
  await setPause(pause, assertSameRider);
}

/** Where it fails between its steps, the renewal is cancelled and no pause noted: the running contract tells. */
export const usePauseUserContract = defineMutation({
  call: (asked: Pause, assertSameRider) => chooseInTurn(() => pauseContract(asked, assertSameRider)),
  onSuccess: () => notePauseLeft(null),
  // Also after a failure: whoever then rather leaves must end the pause, if there is one.
  onSettled: () => reload(USER_META),
});

/** After a purchase: a paused plan would resume, and be charged, beside the new one. */
export const useCancelPausingUserContract = defineMutation<void>({
  // Also after a payment on LINE Pay's page, which no write of the app brings the answer of.
  onMutate: forgetPlan,
  call: (_, assertSameRider) =>
    endPause(assertSameRider).catch(() => {
      // The next visit to the map ends it. A dialog over the receipt would doubt the purchase.
    }),
});
