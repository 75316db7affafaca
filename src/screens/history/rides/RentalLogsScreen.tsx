/*
 * Joins the rider's rides and fines into one list by month that grows on demand. Rides, fines, the
 * running scooter ride and the pay status are read separately; historyEntries filters and sorts
 * them, and only the part to be shown is grouped. Rides and fines can fail independently, so each
 * hands RecordPage a retry of its own.
 */
import { useEffect, useMemo, useState } from 'react';
import { useListGrowth } from '@/components/listGrowth';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useSelfSuspendPenalties } from '@/hooks/queries/userQueryHooks';
import { GrowingMonths, Month, RecordPage } from '../records/RecordPage';
import { useRideHistory } from '../records/useRideHistory';
import { SuspendedLog } from '../SuspendedLog';
import {
  type HistoryEntry,
  historyEntries,
  isOpenFine,
  isRide,
  monthsOf,
  RIDE_FILTERS,
  type RideFilterKey,
} from './historyEntries';
import { NoRentalLog } from './NoRentalLog';
import { RentalLogItem } from './RentalLogItem';
import { useRentalPayStatus } from './useRentalPayStatus';

const GROWTH = { step: 10, isEndForRider: true };

/**
 * The key holds the type too, as a scooter ride and a vehicle ride may have the same number.
 */
const entryRow = (entry: HistoryEntry) =>
  isRide(entry) ? (
    <RentalLogItem key={`${entry.originRentalLog.machineType} ${entry.originRentalLog.id}`} rentalLog={entry} />
  ) : (
    <SuspendedLog key={entry.id} suspendedLog={entry} />
  );

const NAMES = Object.fromEntries(Object.entries(RIDE_FILTERS).map(([key, { name }]) => [key, name]));

/** The rider's rides, and the fines that run now. */
export function RentalLogsScreen() {
  const [filter, setFilter] = useState<RideFilterKey>('ALL');
  const rides = useRideHistory();
  const { rentalLogs, refetch } = rides;
  // useRideHistory loads by itself only when the cache has no rides. Without this, a later visit
  // would still show a ride as unpaid that was paid elsewhere meanwhile.
  useEffect(() => {
    void refetch();
  }, [refetch]);

  const penalties = useSelfSuspendPenalties();
  const { data: fines, isKnown } = penalties;
  const reloadFines = () => void penalties.refetch();
  const finesRead = { what: '停權罰金', isKnown, onRetry: !isKnown && penalties.isError ? reloadFines : undefined };
  const { getRentalLogPayStatus } = useRentalPayStatus();
  const { data: machine } = useRentingMachine();
  // Null equals no ride's number, so without a running scooter ride nothing is left out of the
  // list.
  const runningScooterRideId = machine && 'scooterRentalLogId' in machine ? machine.scooterRentalLogId : null;

  const entries = useMemo(
    () =>
      historyEntries({
        rentalLogs: rentalLogs ?? [],
        fines,
        filter,
        runningScooterRideId,
        isPaid: (ride) => getRentalLogPayStatus(ride).isPaid,
      }),
    [rentalLogs, fines, filter, runningScooterRideId, getRentalLogPayStatus],
  );
  const { count, isWhole, showMore } = useListGrowth(entries.length, GROWTH, filter);

  // Open fines are taken from all fines, whatever the filter and however far the list has grown.
  // monthsOf drops them from the months, so none stands there twice.
  return (
    <RecordPage
      title="騎乘類型"
      kind={filter}
      names={NAMES}
      onChangeKind={setFilter}
      sources={[rides, finesRead]}
      isEmpty={entries.length === 0}
      empty={<NoRentalLog isFilterRidePlanRentalLog={filter === 'RIDE_PLAN'} />}
    >
      <GrowingMonths isWhole={isWhole} onShowMore={showMore}>
        {fines.filter(isOpenFine).map(entryRow)}
        {monthsOf(entries.slice(0, count)).map(([month, ofMonth]) => (
          <Month key={month} month={month} entries={ofMonth} renderEntry={entryRow} />
        ))}
      </GrowingMonths>
    </RecordPage>
  );
}
