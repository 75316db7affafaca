import { PAYMENT_METHODS } from '@/constants/app';
import { findBoughtPlan, PLANS } from '@/hooks/mutations/boughtPlans';
import { nextPeriodReply } from '@/hooks/mutations/contractChanges';
import { assertNothingEnds } from '@/hooks/mutations/endContract';
import {
  useCancelPausingUserContract,
  usePauseUserContract,
  usePurchaseContract,
  usePurchaseContractByLinePay,
  usePurchaseContractTopUpMinutes,
  usePurchaseContractTopUpMinutesByLinePay,
  useUpgradeMonthlyContract,
} from '@/hooks/mutations/machineContractMutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import type { useOldPlanEnd } from '@/hooks/plan/useOldPlanEnd';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import type { EffectContract } from '@/hooks/queries/effectContract';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { assertMayPurchase } from '@/hooks/queries/plans';
import { useEffectContract, useOriginUserPaymentMethod } from '@/hooks/queries/userQueryHooks';
import { subjectOf } from '@/models/checkout/subject';
import { newestFirst } from '@/models/period';
import type {
  ContractRecord,
  PlanWithContracts,
  PurchaseContractReply,
  PurchaseOptions,
  TopUpReply,
} from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { useUserStore } from '@/stores/userStore';
import type { Booking } from '../kit/checkout';
import { useChangeRun } from '../kit/useChangeRun';
import { usePaymentRun } from '../kit/usePaymentRun';

/** Paid without a word of what was bought: the service is asked for it. */
export const withReceipt = <Receipt>(
  payment: Payment<Receipt>,
  isWhole: (receipt: Receipt) => unknown,
): Payment<Receipt> => (payment.kind === 'paid' && !isWhole(payment.receipt) ? { kind: 'unknown' } : payment);

/** The next period has no record yet: the app makes one in the form of a purchase's reply. */
const asReply = (reply: Promise<{ createdUserContract: object }>) =>
  reply as Promise<unknown> as Promise<PurchaseContractReply>;

/** What all purchases of a plan or a pass have in common. */
export const planPurchase = (contractId: number) => ({
  subject: subjectOf.contract(contractId),
  group: PLANS,
  isRepeatable: true,
  lastBooked: findBoughtPlan,
});

/** For the press: 'ask again' where the price has risen. */
type PriceCheck = () => Promise<'ask again' | undefined>;
/** For the press: 'ask again' where the price has risen, 'told' where the rider can't buy the plan any more. */
type SaleCheck = () => Promise<'ask again' | 'told' | undefined>;

export type PurchaseInfo = {
  contractId: number;
  opt?: PurchaseOptions;
  check?: SaleCheck;
};

/** Buys a plan or an hourly pass. */
export function usePurchaseContractCheckoutAction({ contractId, opt, check }: PurchaseInfo) {
  const { mutateAsync: payByCard } = usePurchaseContract();
  const { mutateAsync: payByLinePay } = usePurchaseContractByLinePay();
  const { data: storedMethod } = useOriginUserPaymentMethod(useUserStore(({ user }) => user.id));
  const { mutateAsync: endPause } = useCancelPausingUserContract();

  return usePaymentRun<PurchaseContractReply>({
    ...planPurchase(contractId),
    paidBy: 'any',
    check: async () => (await Promise.all([check?.(), assertNothingEnds()]))[0],
    send: async (method) => {
      // LINE Pay can't renew, and it is the stored method that does.
      const purchase = { contractId, opt: { ...opt, autoRenewCanceled: storedMethod === PAYMENT_METHODS.LINE_PAY } };
      const pay: (info: PurchaseInfo) => Promise<PurchaseContractReply> =
        method === PAYMENT_METHODS.LINE_PAY ? payByLinePay : payByCard;
      return withReceipt(await paymentOf(pay(purchase)), ({ createdUserContract }) => createdUserContract);
    },
    afterwards: () => endPause(),
  });
}

export type TopUpInfo = {
  userContractId: number;
  topUpMinutesId: number;
  opt?: PurchaseOptions;
  check?: PriceCheck;
};

/** The newest top-up of the running contract. */
function newestTopUp(effect: EffectContract, userContractId: number): Booking<TopUpReply> | null {
  const record = effect.runningUserContract.find(({ id }) => id === userContractId);
  const topUps = new UserContract(record).monthlyRidePlanPayForTopUpLogs;
  const [payForTopUp] = newestFirst(topUps.map((topUp) => ({ ...topUp, createdAt: topUp.date })));
  if (!payForTopUp) return null;
  const updatedUserRidePlan = effect.activatedUserRidePlan ?? undefined;
  return { id: payForTopUp.date, receipt: { payForTopUp: { payForTopUp }, updatedUserRidePlan } };
}

export function usePurchaseContractTopUpMinutesCheckoutAction({
  userContractId,
  topUpMinutesId,
  opt,
  check,
}: TopUpInfo) {
  const accountId = useUserStore(({ user }) => user.id);
  const { mutateAsync: payByCard } = usePurchaseContractTopUpMinutes();
  const { mutateAsync: payByLinePay } = usePurchaseContractTopUpMinutesByLinePay();

  return usePaymentRun<TopUpReply>({
    subject: subjectOf.topUp(userContractId, topUpMinutesId),
    paidBy: 'any',
    group: `topUp/${userContractId}`,
    isRepeatable: true,
    check,
    lastBooked: async () => newestTopUp(await useEffectContract.fetchAfresh(accountId), userContractId),
    send: async (method) => {
      const pay: (info: TopUpInfo) => Promise<TopUpReply> =
        method === PAYMENT_METHODS.LINE_PAY ? payByLinePay : payByCard;
      const payment = await paymentOf(pay({ userContractId, topUpMinutesId, opt }));
      return withReceipt(payment, ({ payForTopUp }) => payForTopUp);
    },
  });
}

type NextPeriodOptions = PurchaseOptions & { billCost?: number };

export type UpgradeInfo = {
  activatedUserRidePlan: UserRidePlan | null;
  plans: PlanWithContracts[];
  paymentInfo: {
    currentUserContract: UserContract | null;
    upcomingContract: ContractRecord;
    opt?: NextPeriodOptions;
  };
  checkPrice?: PriceCheck;
  oldPlan: ReturnType<typeof useOldPlanEnd>;
};

/** One of the old monthly rents ends, and its successor is bought at once. */
function useUpgradeDeprecatedContract({ activatedUserRidePlan, paymentInfo, checkPrice, oldPlan }: UpgradeInfo) {
  const { currentUserContract, upcomingContract, opt } = paymentInfo;
  const { mutateAsync: buy } = usePurchaseContract();
  const replacement = {
    endedUserContractId: currentUserContract?.id ?? null,
    contractId: upcomingContract.id,
    ridePlanId: upcomingContract.itemId,
    periodEnd: activatedUserRidePlan?.endDate ?? null,
    opt,
  };
  return usePaymentRun<PurchaseContractReply>({
    ...planPurchase(upcomingContract.id),
    paidBy: 'card',
    check: async () => {
      oldPlan.look(replacement);
      return checkPrice?.();
    },
    prepare: () => oldPlan.end(replacement),
    send: async () =>
      withReceipt(
        await paymentOf(buy({ contractId: upcomingContract.id, opt })),
        ({ createdUserContract }) => createdUserContract,
      ),
    // Also of a purchase that went through without an answer.
    afterwards: forgetPlanLeftToBuy,
  });
}

/** For a press that changes the next period: whether the rider may buy its contract, and what that costs by now. */
const checkNext = async (contractId: number, checkPrice: PriceCheck | undefined) =>
  (await Promise.all([checkPrice?.(), assertMayPurchase(contractId)]))[0];

/** Sets the contract of the next monthly period. From one of the old monthly rents it is bought at once. */
export function useUpgradeContractAction(info: UpgradeInfo) {
  const { activatedUserRidePlan, plans, paymentInfo, checkPrice } = info;
  const { currentUserContract, upcomingContract, opt } = paymentInfo;
  const { mutateAsync: reserve } = useUpgradeMonthlyContract({ plans });
  const change = useChangeRun<PurchaseContractReply>({
    subject: subjectOf.renewal(upcomingContract.id),
    check: () => checkNext(upcomingContract.id, checkPrice),
    send: (check) =>
      asReply(reserve({ currentUserContract: currentUserContract as UserContract, upcomingContract, opt, check })),
  });
  const purchase = useUpgradeDeprecatedContract(info);
  // After a refused card the old rent has ended already, and only the purchase is left.
  const isOldRent = !activatedUserRidePlan || activatedUserRidePlan.ridePlan.isDeprecatedRidePlan;
  return isOldRent ? purchase : change;
}

type ApplyCouponInfo = {
  plans: PlanWithContracts[];
  /** That of the next period, as the page shows it. */
  contract: ContractRecord;
  paymentInfo: { opt?: NextPeriodOptions };
  checkPrice?: PriceCheck;
};

/** Gives the next automatic renewal, or the period after a pause, its coupon. */
export function useApplyCouponToNextAutoRenewContractAction({
  plans,
  contract,
  paymentInfo: { opt },
  checkPrice,
}: ApplyCouponInfo) {
  const { isPausingUserContract, pausingUserContract } = usePausingUserContract();
  const runningUserContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const { mutateAsync: changePause } = usePauseUserContract();
  const { mutateAsync: reserve } = useUpgradeMonthlyContract({ plans });

  const changePausedCoupon = async (check: () => Promise<void>) => {
    const { ts: startTime } = pausingUserContract;
    const { userCouponId, billCost: amount } = opt ?? {};
    await changePause({ pauseContractId: contract.id, userCouponId, nextRenewUserContractTime: startTime, check });
    return nextPeriodReply(plans, { contractId: contract.id, startTime, amount });
  };
  const changeRenewalCoupon = async (check: () => Promise<void>) => {
    if (!runningUserContract) throw new Error('There is no renewal.');
    const renewal = { currentUserContract: runningUserContract, upcomingContract: contract, keepsNextContract: true };
    return reserve({ ...renewal, opt, check });
  };
  return useChangeRun<PurchaseContractReply>({
    subject: subjectOf.renewalCoupon,
    check: () => checkNext(contract.id, checkPrice),
    send: (check) => asReply(isPausingUserContract ? changePausedCoupon(check) : changeRenewalCoupon(check)),
  });
}
