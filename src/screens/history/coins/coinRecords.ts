/*
 * Turns the service's transaction records into display rows: wrap, drop those without points or
 * outside the filter, then join with the ride paid for.
 */
import { instantOf } from '@/models/period';
import type { TransactionLogRecord } from '@/models/records/payment';
import type { RentalLog } from '@/models/rentalLog';
import { DateClass } from '@/utils/date';
import { type CoinRecordFilter, TransactionLog } from './transactionLog';

/**
 * Typed by the filter, so a new kind won't compile without its test here.
 */
const PASSES: Record<CoinRecordFilter, (log: TransactionLog) => boolean> = {
  all: () => true,
  used: ({ isUsed }) => isUsed,
  got: ({ isGot }) => isGot,
};

/** The changes of the rider's coins, in the order given. Coins that paid for a ride bear its end. */
export function coinRecords(
  records: TransactionLogRecord[] | null | undefined,
  rentalLogs: RentalLog[],
  filter: CoinRecordFilter,
) {
  return (records ?? [])
    .map((record) => new TransactionLog(record))
    .filter((log) => log.hasPoint && PASSES[filter](log))
    .map((log) => {
      const ride = log.getCorrespondingRentalLog(rentalLogs);
      // A ride without an end falls back to the log's creation time; a time that can't be read
      // becomes an empty text.
      const time = ride?.lastRentalEndedAt || log.createdAt;
      return {
        id: log.id,
        description: log.description || (ride ? '騎乘折抵' : ''),
        time: Number.isNaN(instantOf(time)) ? '' : new DateClass(time).YMDHm,
        amount: log.showPointWithSymbol,
        isUsed: log.isUsed,
      };
    });
}
