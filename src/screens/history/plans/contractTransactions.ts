/*
 * Turns a rider's contracts into one common form of charge, from three sources: paid periods,
 * top-ups and rides beyond the plan. Each source spreads its raw record first and then sets the
 * shared fields, so the computed values win over raw ones of the same name. The plan catalogue
 * supplies names and kinds, and a plan that isn't in it still yields a charge.
 * monthsOfTransactions takes such a list, keeps one kind, sorts it by time and groups it for
 * display.
 */
import { Contract, type ContractBillType } from '@/models/contract';
import { instantOf } from '@/models/period';
import { getLegacyContractsRentalTransactions } from '@/models/plan/oldPlanBills';
import type { ActivateData, PayForTopUp } from '@/models/records/contract';
import type { RidePlanRecord } from '@/models/records/plan';
import type { RentalLog } from '@/models/rentalLog';
import type { UserContract } from '@/models/userContract';
import { DateClass, type DateInput } from '@/utils/date';
import { groupByMonth } from '../records/groupByMonth';

/** One charge of a plan: a period, more minutes, or the rides of a period that went beyond the plan. */
export type ContractTransaction = Partial<Omit<ActivateData & PayForTopUp, 'date' | 'ridePlanDuration'>> & {
  /** Tells it from all others. */
  key: string;
  name: string;
  /** Days. */
  ridePlanDuration: [start: string, end: string];
  /**
   * When it was charged. Without a readable date it sorts as instant 0, below the recent ones.
   */
  date?: DateInput;
  amount: number | undefined;
  paymentMethod?: string;
  /**
   * What monthsOfTransactions filters by. Top-ups are always MONTHLY, the others take it from
   * their plan.
   */
  contractBillType: ContractBillType;
  userContractId: number | null;
  /** Of the contract's first period, whichever one it is about. */
  userRidePlanId: number | null | undefined;
  /** Of extra rides alone. */
  rentalLogCount?: number;
};

/**
 * Blank for a date that can't be read, so DateClass never has to format one.
 */
const dayOf = (date: DateInput) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMD);
/**
 * Gives two strings even when the duration is missing, so callers can join or index them without a
 * check.
 */
const daysOf = (duration: ActivateData['ridePlanDuration']): [string, string] => [
  dayOf(duration?.[0]),
  dayOf(duration?.[1]),
];

/**
 * With periods of the ids 100 and 101, charges of both carry 100. A contract without periods gives
 * undefined.
 */
const commonOf = ({ id, activateDatas }: UserContract) => ({
  userContractId: id,
  userRidePlanId: activateDatas[0]?.activatedUserRidePlanId,
});

/**
 * An unknown plan becomes an empty record, so kind and name can still be worked out. The catalogue
 * may simply not be loaded yet.
 */
const planOf = (
  { ridePlanId }: Pick<ActivateData, 'ridePlanId'>,
  ridePlans: readonly RidePlanRecord[],
): RidePlanRecord => ridePlans.find(({ id }) => id === ridePlanId) ?? {};

/** When the period was charged. Gifts never are: they came with the contract. */
function getPayForActivateDate(userContract: UserContract, { idx, isGift, date }: ActivateData): DateInput {
  // The contract's creation stands for the charge, written in the form of YMDHms; if it is
  // unreadable, the period's own date is used.
  if (isGift)
    return Number.isNaN(userContract.createdAt.getTime()) ? date : new DateClass(userContract.createdAt).YMDHms;
  // Period 0 of contract 57 gives "c-57_a-0", which has to match the log's order id exactly.
  const orderId = `c-${userContract.id}_a-${idx}`;
  // Failed attempts can bear the same order id, hence the check for success. Of several successful
  // ones the first in the log counts.
  const charge = userContract.parsedActivateLogs.find(
    ({ payForActivate }) => payForActivate?.paymentSuccess === true && payForActivate.orderId === orderId,
  );
  return charge?.payForActivate?.date ?? date;
}

/** What the periods cost. */
export function getContractsTransactions(
  userContracts: readonly UserContract[] = [],
  ridePlans: readonly RidePlanRecord[] = [],
): ContractTransaction[] {
  // A contract whose logs hold no such entry is left out as a whole, even if its periods are
  // marked as paid.
  return userContracts
    .filter((userContract) => userContract.isActivateLogsExist('payForActivate'))
    .flatMap((userContract) =>
      userContract.activateDatas
        .filter(({ isPaid, isActivated }) => isPaid && isActivated)
        .map((period) => {
          const ridePlan = planOf(period, ridePlans);
          const contractBillType = userContract.getContractBillTypeByRidePlan(ridePlan);
          const { contractInstallment, contract, detailsObject } = userContract;
          const suffixText = contractBillType === 'IS_HOURLY' ? '悠遊券扣款' : '方案扣款';
          return {
            ...period,
            ...commonOf(userContract),
            key: `${userContract.id} period ${period.idx}`,
            name: Contract.getShowName(ridePlan, contractInstallment, contract.nickname, { suffixText }),
            ridePlanDuration: daysOf(period.ridePlanDuration),
            date: getPayForActivateDate(userContract, period),
            amount: period.amount,
            paymentMethod: detailsObject.paymentMethod,
            contractBillType,
            isGift: !!period.isGift,
          };
        }),
    );
}

/** What more minutes cost. */
export function getContractsTopUpTransactions(userContracts: readonly UserContract[] = []): ContractTransaction[] {
  // `place` is taken before unpaid top-ups are dropped, so the key depends on the position in the
  // log and not on what is shown. The charge's date comes with the spread.
  return userContracts.flatMap((userContract) =>
    userContract.monthlyRidePlanPayForTopUpLogs
      .map((topUp, place) => ({
        ...topUp,
        ...commonOf(userContract),
        key: `${userContract.id} topUp ${place}`,
        name: `${topUp.minutes} 分鐘加值扣款`,
        ridePlanDuration: daysOf(userContract.activateDatas[0]?.ridePlanDuration),
        amount: topUp.price,
        contractBillType: 'MONTHLY' as const,
      }))
      .filter(({ paymentSuccess }) => paymentSuccess),
  );
}

/** What riding beyond the plan cost, once a period is over. */
export const getContractsRentalTransactions = (
  userContracts: readonly UserContract[] | null | undefined,
  rentalLogs: readonly RentalLog[],
  ridePlans: readonly RidePlanRecord[] = [],
): ContractTransaction[] =>
  (userContracts ?? []).flatMap((userContract) =>
    getLegacyContractsRentalTransactions([userContract], rentalLogs).map(({ ridePlanId, ...transaction }) => ({
      ...transaction,
      ...commonOf(userContract),
      key: transaction.id,
      ridePlanDuration: daysOf(transaction.ridePlanDuration),
      contractBillType: userContract.getContractBillTypeByRidePlan(planOf({ ridePlanId }, ridePlans)),
    })),
  );

/** All charges of a kind, newest first, under the months in which their periods began. */
export function monthsOfTransactions(transactions: readonly ContractTransaction[], kind: ContractBillType) {
  // Dates come in different notations, so they are compared as instants and not as text. NaN
  // becomes 0 because a comparator that returns NaN gives no dependable order.
  const shown = transactions
    .filter(({ contractBillType }) => kind === 'ALL' || contractBillType === kind)
    .map((transaction) => ({ transaction, at: instantOf(transaction.date) || 0 }))
    .sort((a, b) => b.at - a.at)
    .map(({ transaction }) => transaction);
  // The heading follows the period, not the charge: one charged in February for days from 1 March
  // stands under March.
  return groupByMonth(shown, ({ ridePlanDuration }) => ridePlanDuration[0]);
}
