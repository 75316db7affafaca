/*
 * Shows the charges of the rider's plans by month, with a picker for their kind. Contracts, rides
 * and the plan catalogue load separately; three helpers turn them into transactions,
 * `monthsOfTransactions` groups these for the chosen kind, and the months are handed to a list
 * that shows a few at a time. RecordPage gets the three sources together, so that it can tell what
 * is known and what to retry.
 */
import { useMemo, useState } from 'react';
import { LazyLoadingList } from '@/components/LazyLoadingList';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoData } from '@/components/NoData';
import { ScreenNames } from '@/constants/screenNames';
import { useRidePlansAndContracts } from '@/hooks/queries/plans';
import { type ContractBillType, typesNameMap } from '@/models/contract';
import type { NoParams } from '@/navigation/screenParams';
import { type AppNavigation, useAppNavigation } from '@/navigation/useAppNavigation';
import { isOnItsWay, Month, RecordPage } from '../records/RecordPage';
import { useOwnedContracts } from '../records/useOwnedContracts';
import { useRideHistory } from '../records/useRideHistory';
import {
  type ContractTransaction,
  getContractsRentalTransactions,
  getContractsTopUpTransactions,
  getContractsTransactions,
  monthsOfTransactions,
} from './contractTransactions';
import { TransactionListItem } from './TransactionListItem';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    CONTRACT_BILL_LIST_SCREEN: NoParams;
  }
}

/**
 * How many months, not transactions, the list adds at a time.
 */
const MONTHS_PER_STEP = 2;

type GroupProps = {
  recordCreatedAtYearMonth: string;
  transactionsOfMonth: readonly ContractTransaction[];
  navigation: Pick<AppNavigation, 'push'>;
};

const TransactionGroup = ({ recordCreatedAtYearMonth, transactionsOfMonth, navigation }: GroupProps) => (
  <Month
    month={recordCreatedAtYearMonth}
    entries={transactionsOfMonth}
    renderEntry={(transaction) => {
      const { key, userContractId, userRidePlanId } = transaction;
      // Both ids go along, taken from the transaction that was pressed.
      const openMinutes = () =>
        navigation.push(ScreenNames.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN, { userContractId, userRidePlanId });
      return <TransactionListItem key={key} transaction={transaction} onPress={openMinutes} />;
    }}
  />
);

/** Every charge of the rider's plans. */
export function ContractBillListScreen() {
  const [kind, setKind] = useState<ContractBillType>('ALL');
  const navigation = useAppNavigation();
  const contracts = useOwnedContracts();
  const rides = useRideHistory();
  const { data: catalogue, isError, refetch } = useRidePlansAndContracts();
  // Gives the catalogue the same shape as the other two sources. A retry is offered only when
  // there is no catalogue at all; if a refetch fails, the one already loaded stays in use.
  const names = {
    what: '方案名稱',
    isKnown: !!catalogue,
    onRetry: !catalogue && isError ? () => void refetch() : undefined,
  };
  // The loading layer waits for the contracts alone; rides and catalogue may still be on their way
  // when it goes.
  useLoadingWhile(isOnItsWay(contracts));

  const { userContracts } = contracts;
  const { rentalLogs } = rides;
  // Rents, top-ups and rides are put in one list before grouping. Missing rides count as none and
  // a missing catalogue is passed as undefined, so the list is built from what is there and again
  // when either arrives.
  const transactions = useMemo(
    () => [
      ...getContractsTransactions(userContracts, catalogue?.plans),
      ...getContractsTopUpTransactions(userContracts),
      ...getContractsRentalTransactions(userContracts, rentalLogs ?? [], catalogue?.plans),
    ],
    [userContracts, rentalLogs, catalogue],
  );
  // Pairs of a month and its transactions, already narrowed to the chosen kind; no pairs means the
  // empty page.
  const months = useMemo(() => monthsOfTransactions(transactions, kind), [transactions, kind]);
  // The old rents are offered to those alone who had one, and while the list shows it.
  const hasOldRent = months.some(([, ofMonth]) => ofMonth.some((one) => one.contractBillType === 'DEPRECATED'));
  // DEPRECATED is taken out merely so that `others` lacks it; the picker gets the full map only
  // when `hasOldRent` is true.
  const { DEPRECATED, ...others } = typesNameMap;

  return (
    <RecordPage
      title="紀錄類型"
      kind={kind}
      names={hasOldRent ? typesNameMap : others}
      onChangeKind={setKind}
      sources={[contracts, rides, names]}
      isEmpty={months.length === 0}
      empty={<NoData />}
    >
      <LazyLoadingList
        data={months}
        defaultShowItemCountPerTime={MONTHS_PER_STEP}
        itemRenderer={([month, ofMonth]) => (
          <TransactionGroup
            key={month}
            recordCreatedAtYearMonth={month}
            transactionsOfMonth={ofMonth}
            navigation={navigation}
          />
        )}
      />
    </RecordPage>
  );
}
