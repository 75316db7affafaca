import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { USER_META_KEYS } from '@/constants/app';
import { forgetPlan, reloadContracts } from '@/hooks/queries/effectContract';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { readContractDetails } from '@/hooks/queries/plans';
import { useUserCoupons } from '@/hooks/queries/rewards';
import { changeMetaRow, USER_META } from '@/hooks/queries/userMeta';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type {
  ContractRecord,
  PlanWithContracts,
  PurchaseOptions,
  UserContractDetails,
} from '@/models/records/contract';
import type { ResumeContractMeta } from '@/models/records/meta';
import type { UserContract } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { UserCoupons } from '@/models/userCoupons';
import { DateClass, type DateInput } from '@/utils/date';
import { wait } from '@/utils/wait';
import { type AssertSameRider, defineMutation, reload, useDefinedMutation } from './defineMutation';
import {
  chooseInTurn,
  endPause,
  endPauseThatStood,
  isPauseSaved,
  isRenewalCouponOpen,
  keepRenewal,
  readPause,
  savePause,
  setRenewal,
  setRenewalCoupon,
} from './nextPeriod';
import { outcomeOf, Unconfirmed } from './outcomeOf';
import { acquireCoupon } from './rewards';

/** The next period has its contract, but not the coupon that was chosen. `isRemoval`: none was, and it has one. */
export type CouponLeft = { error: string; isCouponLeft: true; isRemoval: boolean };

export const isCouponLeft = (reason: unknown): reason is CouponLeft =>
  (reason as Partial<CouponLeft> | null | undefined)?.isCouponLeft === true;

/** The code of a press that would give a coupon to a renewal, or to a pause, that has been ended meanwhile. */
export const NOTHING_RENEWS = 'NOTHING_RENEWS';

const contractIdIn = ({ autoRenewCanceled, autoRenewContractId }: UserContractDetails) =>
  autoRenewCanceled ? undefined : autoRenewContractId;
const couponIdIn = ({ userCouponIdForAutoRenew }: UserContractDetails) => userCouponIdForAutoRenew ?? null;

export type Reservation = {
  /** The running one. */
  currentUserContract: UserContract;
  upcomingContract: ContractRecord;
  opt?: PurchaseOptions & { billCost?: number };
  /** Only the coupon is new: a contract that the rider has chosen for the next period stays. */
  keepsNextContract?: boolean;
};

/** Of a bought contract, which has one. */
const idOf = ({ currentUserContract }: Reservation) => currentUserContract.id as number;

/**
 * What the next period will be by the contract's own word, in the shape of a purchase's reply: one success screen can
 * show both. The price is told only where it is the one that the rider has agreed to.
 */
function replyFrom(plans: PlanWithContracts[], reservation: Reservation, details: UserContractDetails) {
  const { currentUserContract, upcomingContract, opt } = reservation;
  const contractId = contractIdIn(details) ?? upcomingContract.id;
  const isAsShown = contractId === upcomingContract.id && couponIdIn(details) === (opt?.userCouponId ?? null);
  const reserved = getRidePlanContractByContractId({ ridePlanWithContracts: plans, contractId });
  const [, startTime] = currentUserContract.getActivatedPeriod();
  const period = {
    activateDatas: [{ ridePlanId: reserved.ridePlan?.id, amount: isAsShown ? opt?.billCost : undefined }],
    startTime,
  };
  return {
    createdUserContract: {
      ...(contractId === upcomingContract.id ? upcomingContract : reserved.contract),
      contractId,
      details: JSON.stringify(period),
    },
  };
}

/** Whether the contract shows all of it that was sent: another press sends the rest. It throws where nobody can say. */
export async function isReserved(reservation: Reservation) {
  const { upcomingContract, opt, keepsNextContract } = reservation;
  const details = await readContractDetails(idOf(reservation));
  const hasContract = keepsNextContract ? !details.autoRenewCanceled : contractIdIn(details) === upcomingContract.id;
  if (!hasContract || couponIdIn(details) === (opt?.userCouponId ?? null)) return hasContract;
  return !keepsNextContract && !(await isRenewalCouponOpen(idOf(reservation)));
}

/**
 * Part of a write: the contract that follows the running one, and its coupon. What an earlier try has done is not sent
 * again. Where the service refuses only the coupon, the error's `data` is a `CouponLeft`.
 */
async function reserveContract(plans: PlanWithContracts[], reservation: Reservation, assertSameRider: AssertSameRider) {
  const { upcomingContract, opt, keepsNextContract = false } = reservation;
  const id = idOf(reservation);
  // What the app has loaded may be from before the last change, which a coupon alone must not undo.
  const before = await readContractDetails(id).catch((error: unknown): UserContractDetails => {
    if (keepsNextContract) throw error;
    return {};
  });
  assertSameRider();
  if (keepsNextContract && before.autoRenewCanceled) throw new ErrorRecord({ error: NOTHING_RENEWS });
  const reservedId = contractIdIn(before);
  const contractId = (keepsNextContract && reservedId) || upcomingContract.id;
  if (reservedId !== contractId) await setRenewal(id, contractId, assertSameRider);
  else await keepRenewal(id, contractId);
  assertSameRider();
  if (!keepsNextContract) {
    // The plan renews again: a pause would resume, and be charged, beside it. The receipt tells if it stays.
    await endPause(assertSameRider).catch((error) => {
      if (error instanceof Unconfirmed) throw error;
    });
    assertSameRider();
  }
  const userCouponId = opt?.userCouponId;
  try {
    await setRenewalCoupon(id, userCouponId, assertSameRider);
  } catch (error) {
    const code = refusalCode(error);
    if (code === null) throw error;
    throw new ErrorRecord({ error: code, isCouponLeft: true, isRemoval: !userCouponId } satisfies CouponLeft);
  }
  const asAsked = { autoRenewContractId: contractId, userCouponIdForAutoRenew: userCouponId };
  const after = await readContractDetails(id).catch(() => asAsked);
  assertSameRider();
  return replyFrom(plans, reservation, after);
}

/** Whether another contract follows by now than the one that a page shows. */
export async function isRenewalReplaced(userContractId: number, contractId: number) {
  const reservedId = contractIdIn(await readContractDetails(userContractId));
  return reservedId !== undefined && reservedId !== contractId;
}

/** Reserves the contract that follows the running one, month by month. */
export function useUpgradeMonthlyContract({ plans }: { plans: PlanWithContracts[] }) {
  return useDefinedMutation({
    call: (reservation: Reservation, assertSameRider) =>
      chooseInTurn(() => reserveContract(plans, reservation, assertSameRider)),
    onSettled: reloadContracts,
  });
}

type StayOffer = Omit<Reservation, 'opt' | 'keepsNextContract'> & {
  couponId: number;
  code: string;
  plans: PlanWithContracts[];
};

const TAKEN_EFFECT_MS = 1000;

/** The first that can be used, in the order of the wallet. */
async function findHeldCoupon(couponId: number) {
  const held = (await useUserCoupons.fetchAfresh()).map((record) => new UserCoupon(record));
  return new UserCoupons(held).filterUserCouponsByCouponId(couponId).value.find(({ isUsable }) => isUsable) ?? null;
}

const withCoupon = (renewal: Reservation, { id }: UserCoupon) => ({
  ...renewal,
  opt: { userCouponId: id },
  keepsNextContract: true,
});

/** Whether the next renewal has the coupon that is offered to riders who stay. */
export async function isStayCouponSet({ couponId, ...renewal }: StayOffer) {
  const held = await findHeldCoupon(couponId);
  return held !== null && isReserved(withCoupon(renewal, held));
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
      await outcomeOf<unknown>({
        send: () => acquireCoupon(code, assertSameRider),
        look: () => findHeldCoupon(couponId),
        assertSameRider,
        mayBeDone: () => true,
      });
      await wait(TAKEN_EFFECT_MS);
      assertSameRider();
      held = await findHeldCoupon(couponId);
      assertSameRider();
    }
    if (!held) return { isApplied: false };
    const coupon = held;
    await chooseInTurn(() => reserveContract(plans, withCoupon(renewal, coupon), assertSameRider));
    return { isApplied: true };
  },
  onSettled: reloadContracts,
});

type Pause = {
  /** The running user contract. Left out where only the coupon of a pause that stands changes. */
  userContactId?: number | null;
  pauseContractId: number;
  userCouponId?: number | null;
  nextRenewUserContractTime: DateInput;
};

const pauseOf = ({ pauseContractId, userCouponId, nextRenewUserContractTime }: Pause): ResumeContractMeta => ({
  contractId: pauseContractId,
  userCouponId,
  ts: new DateClass(nextRenewUserContractTime).unixMs,
});

/** Whether the service shows the pause as it was asked for, with its coupon. It throws where nobody can say. */
export const isPauseNoted = async (asked: Pause) => isPauseSaved(pauseOf(asked));

async function pauseContract(asked: Pause, assertSameRider: AssertSameRider) {
  const { userContactId } = asked;
  // Before the first request: a date that can't be read must not cost the rider the renewal.
  const pause = pauseOf(asked);
  if (userContactId) {
    await notePauseLeft(userContactId);
    assertSameRider();
    await setRenewal(userContactId, null, assertSameRider);
    assertSameRider();
  } else {
    // One that was ended meanwhile must not begin again for a coupon.
    const noted = await readPause();
    assertSameRider();
    if (noted?.contractId !== pause.contractId || noted?.ts !== pause.ts)
      throw new ErrorRecord({ error: NOTHING_RENEWS });
  }
  await savePause(pause, assertSameRider);
}

/** Where it fails between its steps, the renewal is cancelled and no pause noted: the running contract tells. */
export const usePauseUserContract = defineMutation({
  call: (asked: Pause, assertSameRider) => chooseInTurn(() => pauseContract(asked, assertSameRider)),
  onSuccess: (_, asked) => {
    changeMetaRow(USER_META_KEYS.RESUME_CONTRACT, JSON.stringify(pauseOf(asked)));
    return notePauseLeft(null);
  },
  // Also after a failure: whoever then rather leaves must end the pause, if there is one.
  onSettled: () => reload(USER_META),
});

/** After a purchase: a paused plan would resume, and be charged, beside the new one. */
export const useCancelPausingUserContract = defineMutation({
  // Also after a payment on LINE Pay's page, which no write of the app brings the answer of.
  onMutate: forgetPlan,
  call: (pause: string | null, assertSameRider) =>
    endPauseThatStood(pause, assertSameRider).catch(() => {
      // The receipt tells of a pause that stands. A dialog over it would doubt the purchase.
    }),
});
