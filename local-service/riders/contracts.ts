import type {
  ActivateData,
  ActivateLog,
  ContractRecord,
  EffectContractReply,
  PurchaseOptions,
  UserContractDetails,
  UserContractRecord,
} from '@/models/records/contract';
import type { RidePlanRecord } from '@/models/records/plan';
import { coupons } from '../catalogue/coupons';
import { contractDetails, planOfContract } from '../catalogue/plans';
import { newId } from '../ids';
import type { World } from '../world';
import type { Rider } from './rider';

/** A bought contract with its texts still records. */
export type OwnedContract = Omit<UserContractRecord, 'details' | 'activateLogs' | 'contract'> & {
  details: UserContractDetails;
  activateLogs: ActivateLog[];
};

const MINUTE_MS = 60_000;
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
  const held = rider.coupons.find(({ id }) => id === userCouponId);
  const discount = JSON.parse(String(coupons.find(({ id }) => id === held?.couponId)?.discount ?? '{}'));
  const reduced = price * (discount.contractFirstMonthDiscount ?? 1) - (discount.contractFirstMonthReducedPrice ?? 0);
  return Math.max(0, Math.round(reduced));
}

export const runningContract = ({ contracts }: Rider, now = Date.now()) =>
  contracts.find(
    ({ isActive, details: { startTime, endTime } }) =>
      isActive && Date.parse(startTime ?? '') <= now && now < Date.parse(endTime ?? ''),
  );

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
  const firstStart = startAt ?? (running ? Date.parse(running.details.endTime ?? '') : Date.now());
  const activateDatas: ActivateData[] = [];
  let at = firstStart;
  for (let idx = 0; idx < (contractDetails(contract).installments ?? 1); idx += 1) {
    const end = periodEnd(at, plan);
    const isFirst = idx === 0;
    activateDatas.push({
      idx,
      date: iso(at),
      isPaid: isFirst,
      isActivated: at <= Date.now() && Date.now() < end,
      ridePlanDuration: [iso(at), iso(end)],
      ridePlanId: plan.id ?? undefined,
      activatedUserRidePlanId: null,
      amount: isFirst ? purchasePrice(rider, plan, opts.userCouponId) : (plan.actualPayPrice ?? 0),
      lastFour: rider.cards[0]?.lastFour,
    });
    at = end;
  }
  return {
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
    activateLogs: [{ payForActivate: { paymentSuccess: true, date: iso(Math.min(firstStart, Date.now())) } }],
  };
}

export function addContract(world: World, rider: Rider, owned: OwnedContract) {
  const plan = planOfContract(owned.contractId) as RidePlanRecord;
  const current = owned.details.activateDatas?.find(({ isActivated }) => isActivated);
  rider.contracts.push(owned);
  const coupon = rider.coupons.find(({ id }) => id === owned.details.opts?.userCouponId);
  if (coupon) coupon.isApplied = true;
  if (!current) {
    rider.nextPlan = plan;
    return;
  }
  current.activatedUserRidePlanId = newId(world);
  rider.plan = {
    id: current.activatedUserRidePlanId,
    userContractId: owned.id,
    remainingMinutes: plan.planMinutes ?? 0,
    discountPrice: 0,
    startDate: current.ridePlanDuration?.[0],
    endDate: current.ridePlanDuration?.[1],
    ridePlan: plan,
  };
}

export function terminateContract(rider: Rider, owned: OwnedContract) {
  owned.isActive = false;
  owned.activateLogs.push({ terminated: { date: iso(Date.now()) } });
  if (rider.plan?.userContractId === owned.id) rider.plan = null;
  if (!runningContract(rider)) rider.nextPlan = null;
}

export const contractRow = ({ details, activateLogs, ...owned }: OwnedContract): UserContractRecord => ({
  ...owned,
  details: JSON.stringify(details),
  activateLogs: JSON.stringify(activateLogs),
});

export function effectOf(rider: Rider): EffectContractReply {
  const running = runningContract(rider);
  return {
    activatedUserRidePlan: rider.plan,
    activeUserContract: rider.contracts.filter(({ isActive }) => isActive).map(contractRow),
    runningUserContract: running ? [contractRow(running)] : [],
    nextActivateRidePlan: rider.nextPlan,
  };
}

export const isUnpaid = (owned: OwnedContract) =>
  owned.isActive &&
  !!owned.details.activateDatas?.some(
    ({ isPaid, isGift, date }) => !isPaid && !isGift && Date.parse(date) < Date.now(),
  );
