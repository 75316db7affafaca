/*
 * Turns buying a contract, topping it up, and changing or discounting the next period into a
 * purchase description that `usePaymentRun` carries out. `prepare`, where given, may refuse before
 * anything is sent; `send` then calls a mutation, and `paymentOf` turns its promise into a payment
 * outcome. What charges the rider at once also has a `lastBooked`, a fresh read that builds the
 * same form of receipt from the service's records when the reply didn't bring one. Changes to the
 * next period are `paidBy: 'none'` and have no such read, so their receipt comes from the reply or
 * is put together here.
 */
import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { PAYMENT_METHODS } from '@/constants/app';
import {
  useEndPauseAfterPurchase,
  usePauseUserContract,
  usePurchaseContract,
  usePurchaseContractByLinePay,
  usePurchaseContractTopUpMinutes,
  usePurchaseContractTopUpMinutesByLinePay,
  useUpgradeDeprecatedContract,
  useUpgradeMonthlyContract,
} from '@/hooks/mutations/machineContractMutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import { useNextRunOrAutoRenewUserContract } from '@/hooks/plan/useNextRunOrAutoRenewUserContract';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import type { EffectContract } from '@/hooks/queries/effectContract';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { useCanPurchaseContract } from '@/hooks/queries/queryHooks';
import { useEffectContract, useOriginUserPaymentMethod, useUserContracts } from '@/hooks/queries/userQueryHooks';
import { newestFirst } from '@/models/period';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type {
  ContractRecord,
  PlanWithContracts,
  PurchaseContractReply,
  PurchaseOptions,
  TopUpReply,
  UserContractRecord,
} from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { useUserStore } from '@/stores/userStore';
import type { Booking, Purchase } from './checkout';
import { usePaymentRun } from './usePaymentRun';

/** Paid without a word of what was bought: the service is asked for it. */
export const withReceipt = <Receipt>(
  payment: Payment<Receipt>,
  isWhole: (receipt: Receipt) => unknown,
): Payment<Receipt> => (payment.kind === 'paid' && !isWhole(payment.receipt) ? { kind: 'unknown' } : payment);

/** The next period has no record yet: the app makes one in the form of a purchase's reply. */
const asReply = (reply: Promise<{ createdUserContract: object }>) =>
  reply as Promise<unknown> as Promise<PurchaseContractReply>;

type Bought = Pick<Purchase<PurchaseContractReply>, 'lastBooked' | 'bookedBefore'>;

/** The newest contract of this kind in the rider's hands. */
export function useBoughtContract(contractId: number): Bought {
  // Puts a stored contract into the form of a purchase's reply, so that the checkout needn't know
  // which of the two it got.
  const newestOf = (owned: readonly UserContractRecord[]): Booking<PurchaseContractReply> | null => {
    // Of owned records with contractId 7, 9 and 7, a search for 7 keeps two and takes the newer.
    // With none left the destructured value is undefined, and the result null.
    const [createdUserContract] = newestFirst(owned.filter((record) => record.contractId === contractId));
    // The booking goes by the record's own id, not by `contractId`: a plan bought twice has one
    // `contractId` but two records, and only the record id tells the purchases apart.
    return createdUserContract ? { id: createdUserContract.id, receipt: { success: true, createdUserContract } } : null;
  };
  return {
    // Asked for at the press: what is loaded may be from before the last purchase, which would then pass for this one.
    bookedBefore: undefined,
    lastBooked: async () => newestOf(await useUserContracts.fetchAfresh()),
  };
}

export type PurchaseInfo = { contractId: number; opt?: PurchaseOptions };

/** Buys a plan or an hourly pass. */
export function usePurchaseContractCheckoutAction({ contractId, opt }: PurchaseInfo) {
  const { mutateAsync: payByCard } = usePurchaseContract();
  const { mutateAsync: payByLinePay } = usePurchaseContractByLinePay();
  const { data: storedMethod } = useOriginUserPaymentMethod(useUserStore(({ user }) => user.id));
  const { mutateAsync: endPause } = useEndPauseAfterPurchase();

  return usePaymentRun<PurchaseContractReply>({
    subject: `contract/${contractId}`,
    paidBy: 'any',
    ...useBoughtContract(contractId),
    // `method` is what this payment is made with, while `autoRenewCanceled` follows the stored
    // method. Paying by card with LINE Pay stored still gives true. The flag stands after the
    // spread, so it overrides one in `opt`.
    send: async (method) => {
      // LINE Pay can't renew, and it is the stored method that does.
      const purchase = { contractId, opt: { ...opt, autoRenewCanceled: storedMethod === PAYMENT_METHODS.LINE_PAY } };
      const pay: (info: PurchaseInfo) => Promise<PurchaseContractReply> =
        method === PAYMENT_METHODS.LINE_PAY ? payByLinePay : payByCard;
      // Without a `createdUserContract` a paid outcome becomes 'unknown'; refused and unknown ones
      // pass through unchanged.
      return withReceipt(await paymentOf(pay(purchase)), ({ createdUserContract }) => createdUserContract);
    },
    afterwards: endPause,
  });
}

export type TopUpInfo = { userContractId: number; topUpMinutesId: number; opt?: PurchaseOptions };

/** The newest top-up of the running contract. */
function newestTopUp(effect: EffectContract, userContractId: number): Booking<TopUpReply> | null {
  const record = effect.runningUserContract.find(({ id }) => id === userContractId);
  const topUps = new UserContract(record).monthlyRidePlanPayForTopUpLogs;
  // Top-up logs carry their time as `date`, so each is copied with it as `createdAt` for the sort.
  // The copies leave the logs themselves untouched.
  const [payForTopUp] = newestFirst(topUps.map((topUp) => ({ ...topUp, createdAt: topUp.date })));
  if (!payForTopUp) return null;
  // Turns null into undefined, for a reply that leaves the plan out rather than setting it to
  // null.
  const updatedUserRidePlan = effect.activatedUserRidePlan ?? undefined;
  // The time of the top-up serves as the booking's id. The doubled `payForTopUp` follows the
  // nesting of the service's reply, which the receipt has to match.
  return { id: payForTopUp.date, receipt: { payForTopUp: { payForTopUp }, updatedUserRidePlan } };
}

export function usePurchaseContractTopUpMinutesCheckoutAction({ userContractId, topUpMinutesId, opt }: TopUpInfo) {
  const accountId = useUserStore(({ user }) => user.id);
  const { mutateAsync: payByCard } = usePurchaseContractTopUpMinutes();
  const { mutateAsync: payByLinePay } = usePurchaseContractTopUpMinutesByLinePay();

  return usePaymentRun<TopUpReply>({
    subject: `topUp/${userContractId}/${topUpMinutesId}`,
    paidBy: 'any',
    // At the press, as for a plan.
    bookedBefore: undefined,
    // The top-up and the activated plan come from one fresh answer, so the receipt can't mix two
    // moments.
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

/** Refused before anything is sent, where the rider may not buy the contract. */
const assertMayPurchase = (contractId: number) => async () => {
  // The outer call only binds the id. The request goes out when the run calls the inner function,
  // so the answer is as of the press and not of the render.
  try {
    await useCanPurchaseContract.fetchAfresh(contractId);
  } catch (error) {
    // An error without a refusal code, such as a broken connection, says nothing about eligibility
    // and is passed on as it is. With a code, the error's data is kept where it has any, and
    // `error` and `canPurchase: false` are written over it.
    const code = refusalCode(error);
    if (code === null) throw error;
    // Told apart from a refused payment, which is put down to the card.
    throw new ErrorRecord({ ...(error instanceof ErrorRecord && Object(error.data)), error: code, canPurchase: false });
  }
  // For a run, undefined means go on to `send`; a `prepare` may also return 'ask again' or a
  // receipt.
  return undefined;
};

export type UpgradeInfo = {
  activatedUserRidePlan: UserRidePlan | null;
  plans: PlanWithContracts[];
  paymentInfo: {
    currentUserContract: UserContract | null;
    upcomingContract: ContractRecord;
    opt?: NextPeriodOptions;
  };
};

/** Sets the contract of the next monthly period. From one of the old monthly rents it is bought at once. */
export function useUpgradeContractAction({ activatedUserRidePlan, plans, paymentInfo }: UpgradeInfo) {
  const { currentUserContract, upcomingContract, opt } = paymentInfo;
  const { mutateAsync: replaceOldRent } = useUpgradeDeprecatedContract();
  const { mutateAsync: reserve } = useUpgradeMonthlyContract({ plans });
  const bought = useBoughtContract(upcomingContract.id);
  // After a refused card the old rent has ended already, and only the purchase is left.
  const isOldRent = !activatedUserRidePlan || activatedUserRidePlan.ridePlan.isDeprecatedRidePlan;

  const prepare = assertMayPurchase(upcomingContract.id);
  // The subject also names the queue in which runs wait for each other. For contract 12 an old
  // rent uses 'contract/12', the same as a plain purchase of that plan, so the two take turns; a
  // reservation uses 'renewal/12' and doesn't wait for them.
  const purchase: Purchase<PurchaseContractReply> = isOldRent
    ? {
        subject: `contract/${upcomingContract.id}`,
        paidBy: 'card',
        prepare,
        ...bought,
        send: async () =>
          withReceipt(
            await paymentOf(replaceOldRent({ ...paymentInfo, periodEnd: activatedUserRidePlan?.endDate })),
            ({ createdUserContract }) => createdUserContract,
          ),
        // Also of a purchase that went through without an answer.
        afterwards: forgetPlanLeftToBuy,
      }
    : {
        subject: `renewal/${upcomingContract.id}`,
        paidBy: 'none',
        prepare,
        // There is no `withReceipt` here: with no `lastBooked`, an unknown outcome would have
        // nothing to look up.
        send: () =>
          paymentOf(
            asReply(reserve({ currentUserContract: currentUserContract as UserContract, upcomingContract, opt })),
          ),
      };
  return usePaymentRun(purchase);
}

type ApplyCouponInfo = { plans: PlanWithContracts[]; paymentInfo: { opt?: NextPeriodOptions } };

/** Gives the next automatic renewal, or the period after a pause, its coupon. */
export function useApplyCouponToNextAutoRenewContractAction({ plans, paymentInfo: { opt } }: ApplyCouponInfo) {
  const { isPausingUserContract, pausingUserContract } = usePausingUserContract();
  const runningUserContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const renewal = useNextRunOrAutoRenewUserContract();
  const { mutateAsync: pause } = usePauseUserContract();
  const { mutateAsync: reserve } = useUpgradeMonthlyContract({ plans });
  const { contractId: pausedContractId = 0, ts } = pausingUserContract;

  const changePause = async () => {
    // Sends the pause again with the same contract and time, now with the coupon. It is awaited
    // first, so a failed change never reaches the receipt below.
    await pause({
      pauseContractId: pausedContractId,
      userCouponId: opt?.userCouponId,
      nextRenewUserContractTime: ts,
    });
    const { ridePlan, contract } = getRidePlanContractByContractId({
      ridePlanWithContracts: plans,
      contractId: pausedContractId,
    });
    // `details` is a JSON string, as in a stored record. Plan 3 at a cost of 500 gives
    // activateDatas [{ridePlanId: 3, amount: 500}]; where the plan or the cost is undefined,
    // `JSON.stringify` drops that key.
    const details = { activateDatas: [{ ridePlanId: ridePlan?.id, amount: opt?.billCost }], startTime: ts };
    // `contractId` is set apart from the spread, since an offered contract carries its number as
    // `id`.
    return { createdUserContract: { ...contract, contractId: pausedContractId, details: JSON.stringify(details) } };
  };
  const changeRenewal = async () => {
    const upcomingContract = renewal?.contract as ContractRecord | undefined;
    // Thrown within an async function, so it reaches `paymentOf` as a rejected promise instead of
    // breaking out of `send`.
    if (!runningUserContract || !upcomingContract) throw new Error('There is no renewal.');
    // The upcoming contract is the one already due to renew, so what this changes is `opt`, with
    // the coupon in it.
    return reserve({ currentUserContract: runningUserContract, upcomingContract, opt, keepsNextContract: true });
  };

  // The eligibility check and the subject must name the contract that `send` will change, so this
  // choice uses the same flag as the one in `send`.
  const contractId = isPausingUserContract ? pausedContractId : (renewal?.contract?.id ?? 0);
  return usePaymentRun<PurchaseContractReply>({
    subject: `renewalCoupon/${contractId}`,
    paidBy: 'none',
    prepare: assertMayPurchase(contractId),
    send: () => paymentOf(asReply(isPausingUserContract ? changePause() : changeRenewal())),
  });
}
