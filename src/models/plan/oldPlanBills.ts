import { PAYMENT_METHODS } from '@/constants/app';
import type { ActivateData } from '../records/contract';
import type { RentalLog } from '../rentalLog';
import { RidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';

/** One line of the bills of an old monthly rent: an instalment, or the rides of a period that went beyond the plan. */
export type LegacyContractTransaction = Partial<Omit<ActivateData, 'idx'>> & {
  id: string;
  name: string;
  isPaid?: boolean;
  amount: number;
  lastFour?: string;
  /** Of instalments alone. */
  orderId?: string;
  /** Of extra rides alone. */
  rentalLogCount?: number;
  isHourlyRidePlan?: boolean;
};

/** What the contract's instalments cost. */
export function getLegacyContractsTransactions(
  userContracts: readonly UserContract[] | null | undefined,
): LegacyContractTransaction[] {
  return (userContracts ?? []).flatMap((userContract) => {
    const isByLinePay = userContract.detailsObject.paymentMethod === PAYMENT_METHODS.LINE_PAY;
    return userContract.validActivateDatas.map((entry, index) => ({
      orderId: `c-${userContract.id}_a-${entry.idx}`,
      id: `${userContract.id}_${entry.idx}_${index}`,
      name: '訂閱費用',
      ...entry,
      amount: entry.amount ?? 0,
      ...(isByLinePay && { lastFour: 'line pay' }),
    }));
  });
}

/** What riding beyond the plan cost in the periods that are over: one line for what is paid, one for what isn't. */
export function getLegacyContractsRentalTransactions(
  userContracts: readonly UserContract[] | null | undefined,
  rentalLogs: readonly RentalLog[],
): LegacyContractTransaction[] {
  return (userContracts ?? []).flatMap((userContract) =>
    userContract.getRentalLogsInContractsActivatedDatas([...rentalLogs]).flatMap((period) => {
      const legacyTransactionGenerator = (isPaid: boolean) => {
        const rides = period.rentalLogs.filter((ride) => !!ride.isPaid === isPaid);
        return {
          name: '額外騎乘費用',
          id: `${userContract.id}_${period.idx}_${isPaid}`,
          isPaid,
          amount: rides.reduce((sum, { billObject }) => sum + (billObject?.rentalCost ?? 0), 0),
          lastFour: rides.map(({ id }) => userContract.getPaidRentalLogCardLastFour(id)).at(-1) ?? '',
          ridePlanId: period.ridePlanId,
          ridePlanDuration: period.ridePlanDuration,
          date: period.ridePlanDuration?.[1],
          rentalLogCount: rides.length,
          isHourlyRidePlan: rides.some(({ billObject }) => new RidePlan(billObject?.ridePlan).isHourlyRidePlan),
        };
      };
      const paid = legacyTransactionGenerator(true);
      const unpaid = legacyTransactionGenerator(false);
      return [...(paid.amount > 0 ? [paid] : []), ...(unpaid.rentalLogCount > 0 ? [unpaid] : [])];
    }),
  );
}

export type OldPlanBills = {
  all: LegacyContractTransaction[];
  unpaidRidePlans: LegacyContractTransaction[];
  unpaidRentalLogs: LegacyContractTransaction[];
};

export function oldPlanBillsOf(userContracts: readonly UserContract[], rentalLogs: readonly RentalLog[]): OldPlanBills {
  const ridePlans = getLegacyContractsTransactions(userContracts);
  const extraRides = getLegacyContractsRentalTransactions(userContracts, rentalLogs);
  const isUnpaid = ({ isPaid }: LegacyContractTransaction) => isPaid === false;
  return {
    all: [...ridePlans, ...extraRides],
    unpaidRidePlans: ridePlans.filter(isUnpaid),
    unpaidRentalLogs: extraRides.filter(isUnpaid),
  };
}

/** What the list shows as open, be it of 0 dollars. */
export const hasUnpaid = ({ unpaidRidePlans, unpaidRentalLogs }: OldPlanBills) =>
  unpaidRidePlans.length + unpaidRentalLogs.length > 0;

/** Something is still to be charged. Bills of 0 dollars may stay unpaid for ever. */
export const isOwing = ({ unpaidRidePlans, unpaidRentalLogs }: OldPlanBills) =>
  [...unpaidRidePlans, ...unpaidRentalLogs].some(({ amount }) => amount > 0);
