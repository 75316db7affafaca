import type {
  ActivateData,
  ActivateLog,
  ContractRecord,
  EffectContractReply,
  PurchaseOptions,
  UserContractDetails,
  UserContractRecord,
} from '@/models/records/contract';
import type { RidePlanRecord, UserRidePlanRecord } from '@/models/records/plan';
import { coupons } from '../catalogue/coupons';
import { contractDetails, planOfContract } from '../catalogue/plans';
import { newId } from '../ids';
import type { World } from '../world';
import { usableCoupon } from './coupons';
import { accountsOf, type Rider } from './rider';
import type { Ride } from './rides';

/** A bought contract with its texts still records. */
export type OwnedContract = Omit<UserContractRecord, 'details' | 'activateLogs' | 'contract'> & {
  details: UserContractDetails;
  activateLogs: ActivateLog[];
};

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;
const CONVERTED_DAYS = 30;
const iso = (at: number) => new Date(at).toISOString();

function periodEnd(startAt: number, plan: RidePlanRecord) {
  const isHourly = JSON.parse(String(plan.details)).isHourly;
  if (isHourly) return startAt + (plan.planMinutes ?? 0) * MINUTE_MS;
  const end = new Date(startAt);
  end.setMonth(end.getMonth() + 1);
  return end.getTime();
}

/** The first month's price, after the coupon when there is one. */
export function purchasePrice(rider: Rider, plan: RidePlanRecord, userCouponId?: number | null) {
  const price = plan.actualPayPrice ?? 0;
  const held = usableCoupon(rider, userCouponId);
  const discount = JSON.parse(String(coupons.find(({ id }) => id === held?.couponId)?.discount ?? '{}'));
  const reduced = price * (discount.contractFirstMonthDiscount ?? 1) - (discount.contractFirstMonthReducedPrice ?? 0);
  return Math.max(0, Math.round(reduced));
}

/** One that was ended keeps running as long as its allowance does. */
export const runningContract = ({ contracts, plan }: Rider, now = Date.now()) =>
  contracts.find(
    ({ id, isActive, details: { startTime, endTime } }) =>
      (isActive || plan?.userContractId === id) &&
      Date.parse(startTime ?? '') <= now &&
      now < Date.parse(endTime ?? ''),
  );

const nextContract = ({ contracts }: Rider, now = Date.now()) =>
  contracts.find(({ isActive, details }) => isActive && Date.parse(details.startTime ?? '') > now);

/** What a purchase would make. Beside a running contract it is the next one. */
export function draftContract(
  world: World,
  rider: Rider,
  contract: ContractRecord,
  options: PurchaseOptions & { startAt?: number } = {},
): OwnedContract {
  const plan = planOfContract(contract.id) as RidePlanRecord;
  const { startAt, ...opts } = options;
  const running = runningContract(rider);
  const convertedAt = Number(opts.customStartTimeMillis) || null;
  const firstStart = startAt ?? convertedAt ?? (running ? Date.parse(running.details.endTime ?? '') : Date.now());
  const activateDatas: ActivateData[] = [];
  let at = firstStart;
  for (let idx = 0; idx < (contractDetails(contract).installments ?? 1); idx += 1) {
    // A converted plan goes on after the period that was paid for.
    const end = convertedAt ? Number(opts.startTimeMillis) + CONVERTED_DAYS * DAY_MS : periodEnd(at, plan);
    activateDatas.push({
      idx,
      date: iso(at),
      isPaid: false,
      isActivated: at <= Date.now(),
      ridePlanDuration: [iso(at), iso(end)],
      ridePlanId: plan.id ?? undefined,
      activatedUserRidePlanId: at <= Date.now() ? newId(world) : null,
      amount: idx === 0 ? purchasePrice(rider, plan, opts.userCouponId) : (plan.actualPayPrice ?? 0),
      lastFour: rider.cards[0]?.lastFour,
    });
    at = end;
  }
  const owned: OwnedContract = {
    id: newId(world),
    contractId: contract.id,
    isActive: true,
    createdAt: iso(Math.min(firstStart, Date.now())),
    details: {
      activateDatas,
      startTime: iso(firstStart),
      endTime: iso(at),
      autoRenewCanceled: !!opts.autoRenewCanceled,
      autoRenewContractId: contract.id,
      userCouponIdForAutoRenew: null,
      opts,
    },
    activateLogs: [],
  };
  const [first] = activateDatas;
  if (first) noteCharge(owned, first, { at: Math.min(firstStart, Date.now()) });
  return owned;
}

/** A try to charge one period. */
export function noteCharge(
  owned: OwnedContract,
  instalment: ActivateData,
  { at = Date.now(), paymentSuccess = true } = {},
) {
  instalment.isPaid = paymentSuccess;
  const orderId = `c-${owned.id}_a-${instalment.idx}`;
  owned.activateLogs.push({ payForActivate: { orderId, paymentSuccess, date: iso(at) } });
  return { orderId, paymentSuccess };
}

const isNow = ({ ridePlanDuration: [start, end] = ['', ''] }: ActivateData, now = Date.now()) =>
  Date.parse(start) <= now && now < Date.parse(end);

/** What one period allows at its start. */
function allowanceOf(
  { id, contractId }: OwnedContract,
  { activatedUserRidePlanId, ridePlanDuration }: ActivateData,
): UserRidePlanRecord {
  const plan = planOfContract(contractId) as RidePlanRecord;
  return {
    id: activatedUserRidePlanId,
    userContractId: id,
    remainingMinutes: plan.planMinutes ?? 0,
    discountPrice: 0,
    startDate: ridePlanDuration?.[0],
    endDate: ridePlanDuration?.[1],
    ridePlan: plan,
  };
}

/** The allowance that runs now: a pass for some hours may be over since it was bought. */
export const runningAllowance = ({ plan }: Rider, now = Date.now()) =>
  plan && now < Date.parse(plan.endDate ?? '') ? plan : null;

/** What the rider rode on at that time. Of periods that are over nobody keeps account: each ride finds them untouched. */
export function allowanceAt(rider: Rider, at: number): UserRidePlanRecord | null {
  const plan = runningAllowance(rider, at);
  if (plan && Date.parse(plan.startDate ?? '') <= at) return plan;
  for (const owned of rider.contracts) {
    const period = owned.details.activateDatas?.find((entry) => isNow(entry, at) && !isNow(entry));
    if (period) return allowanceOf(owned, period);
  }
  return null;
}

export function addContract(rider: Rider, owned: OwnedContract) {
  const { activateDatas = [], opts } = owned.details;
  rider.contracts.push(owned);
  const coupon = rider.coupons.find(({ id }) => id === opts?.userCouponId);
  if (coupon) coupon.isApplied = true;
  const current = activateDatas.find((entry) => isNow(entry));
  if (!current) return;
  const minutesLeft = opts?.retriveLatestRemainingMinutes ? (rider.lastPlan?.remainingMinutes ?? 0) : 0;
  const allowance = allowanceOf(owned, current);
  rider.plan = { ...allowance, remainingMinutes: (allowance.remainingMinutes ?? 0) + minutesLeft };
}

/** The allowance lasts until its period is over, and the contract with it, unless that is ended too. */
export function terminateContract(rider: Rider, owned: OwnedContract, { terminateUserRidePlan = false } = {}) {
  owned.isActive = false;
  owned.activateLogs.push({ terminated: { date: iso(Date.now()) } });
  if (rider.plan?.userContractId !== owned.id) return;
  if (!terminateUserRidePlan) {
    owned.details.endTime = rider.plan.endDate ?? owned.details.endTime;
    return;
  }
  rider.lastPlan = rider.plan;
  rider.plan = null;
}

export const contractRow = ({ details, activateLogs, ...owned }: OwnedContract): UserContractRecord => ({
  ...owned,
  details: JSON.stringify(details),
  activateLogs: JSON.stringify(activateLogs),
});

export function effectOf(rider: Rider): EffectContractReply {
  const running = runningContract(rider);
  const next = nextContract(rider);
  return {
    activatedUserRidePlan: runningAllowance(rider),
    activeUserContract: rider.contracts.filter(({ isActive }) => isActive).map(contractRow),
    runningUserContract: running ? [contractRow(running)] : [],
    nextActivateRidePlan: (next && planOfContract(next.contractId)) ?? null,
  };
}

export const dueInstalments = ({ details }: OwnedContract) =>
  (details.activateDatas ?? []).filter(
    ({ isPaid, isGift, date }) => !isPaid && !isGift && Date.parse(date) < Date.now(),
  );
export const isUnpaid = (owned: OwnedContract) => owned.isActive && dueInstalments(owned).length > 0;

/** A plan is sold to riders without one, and after one that they have ended. */
export const hasPlanThatStays = (rider: Rider) => !!runningContract(rider)?.isActive || !!nextContract(rider);

/** A purchase of what the phone number may not buy again, whichever of its accounts has bought it. */
export function purchaseLimit(world: World, rider: Rider, contract: ContractRecord) {
  const records = accountsOf(world, rider).map(({ account, contracts }) => ({
    id: account.id,
    email: account.email ?? '',
    count: contracts.filter(({ contractId }) => contractId === contract.id).length,
  }));
  const bought = records.reduce((sum, { count }) => sum + count, 0);
  return {
    isReached: bought >= (contractDetails(contract).maxPurchaseTimes ?? Number.POSITIVE_INFINITY),
    purchaseRecords: Object.fromEntries(records.map(({ id, ...record }) => [id, record])),
  };
}

/** Rides beyond the plan of periods that are over. They are charged with the plan's next bill. */
export function unpaidExtraRides(rider: Rider, { id, isActive, details }: OwnedContract): Ride[] {
  const isOver = (userRidePlanId: unknown) =>
    details.activateDatas?.some(
      (entry) => entry.activatedUserRidePlanId === userRidePlanId && !(isActive && isNow(entry)),
    );
  return rider.rides.filter(
    ({ isPaid, bill }) => !isPaid && bill?.userContractId === id && isOver(bill.userRidePlanId),
  );
}
