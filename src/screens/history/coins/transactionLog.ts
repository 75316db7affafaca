/*
 * Wraps a coin transaction from the service and answers what the list asks of it: used or earned,
 * how many points with which sign, and which ride it paid for. The two type lists decide the kind,
 * and the filter names offered to the rider live beside them.
 */
import { MachineConstants } from '@/constants/machines';
import type { TransactionLogRecord } from '@/models/records/payment';
import type { RentalLog } from '@/models/rentalLog';

const USED_TYPES: readonly string[] = [
  MachineConstants.TRANSANCTION_LOG_TYPE_DEDUCT,
  MachineConstants.TRANSANCTION_LOG_TYPE_RIDE_PLAN_DISCOUNT,
];
/**
 * A type in neither list gets a plus sign, but passes no filter except "all".
 */
const GOT_TYPES: readonly string[] = [
  MachineConstants.TRANSANCTION_LOG_TYPE_MISSION,
  MachineConstants.TRANSANCTION_LOG_TYPE_DEPOSIT,
  MachineConstants.TRANSANCTION_LOG_TYPE_INVITE,
  MachineConstants.TRANSANCTION_LOG_TYPE_BE_INVITED,
  MachineConstants.TRANSANCTION_LOG_TYPE_RIDE_PLAN,
];

export const COIN_RECORD_FILTER_TYPE = { ALL: 'all', USED: 'used', GOT: 'got' } as const;
export type CoinRecordFilter = (typeof COIN_RECORD_FILTER_TYPE)[keyof typeof COIN_RECORD_FILTER_TYPE];

export const filterTypeNameMap: Record<CoinRecordFilter, string> = {
  all: '所有紀錄',
  used: '使用紀錄',
  got: '獲得紀錄',
};

/**
 * Makes every key required and nullable, so that EMPTY can't leave one out.
 */
type Fields = { [Field in keyof TransactionLogRecord]-?: TransactionLogRecord[Field] | null };

/**
 * Its keys also steer the constructor's copying: a field not named here would not reach the
 * instance.
 */
const EMPTY = {
  id: null,
  EngineLicenseNumber: null,
  ModemId: null,
  accountId: null,
  amount: 0,
  cash: 0,
  description: null,
  deviceType: null,
  iccid: null,
  imei: null,
  invitationCode: null,
  payType: null,
  points: 0,
  recTradeId: null,
  type: null,
  createdAt: null,
  updatedAt: null,
} satisfies Fields;

export interface TransactionLog extends Omit<Fields, 'points'> {}

/** One change of the rider's coins. Its fields bear the service's names. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class TransactionLog {
  readonly points: number;

  constructor(record: Partial<Fields> = EMPTY) {
    // Fields that a partial record lacks become undefined; EMPTY's values count only when no
    // record is given.
    for (const field of Object.keys(EMPTY) as (keyof Fields)[]) Object.assign(this, { [field]: record[field] });
    // Must follow the loop, which copies `points` as it came, null included.
    this.points = record.points ?? 0;
  }

  get isUsed() {
    return USED_TYPES.includes(this.type ?? '');
  }

  get isGot() {
    return GOT_TYPES.includes(this.type ?? '');
  }

  get showPointWithSymbol() {
    // 15 points of a used type give "-15", 10 of another "+10".
    return `${this.isUsed ? '-' : '+'}${this.points}`;
  }

  get hasPoint() {
    return this.points > 0;
  }

  /** The ride that these coins paid for. */
  getCorrespondingRentalLog(rentalLogs: RentalLog[] = []) {
    // The link is kept on the ride's side. The first match is taken, and undefined means that no
    // given ride bears this id.
    return rentalLogs.find(({ transactionLogId }) => transactionLogId === this.id);
  }
}
