/*
 * Answers questions about one bought contract: what is paid, which period runs, what was billed
 * and whether it was ended. The details and the logs are kept as JSON text and parsed when a
 * getter asks, so after setDetails the getters follow the new text. Nearly everything about
 * periods goes through activateDatas, whose stored order counts: the next payment is the first
 * match, the latest activated period the last entry. The entries must therefore run from oldest to
 * newest.
 */
import { DateClass } from '@/utils/date';
import { Contract, type ContractBillType, contractBillTypes, giftLength } from './contract';
import { jsonField } from './jsonField';
import { instantOf, type Period, periodContains } from './period';
import type { ActivateData, ActivateLog, UserContractDetails, UserContractRecord } from './records/contract';
import type { RidePlanRecord } from './records/plan';
import type { RentalLog } from './rentalLog';
import { RidePlan } from './ridePlan';

export const activateLogTypes = {
  payForTopUp: 'payForTopUp',
  addRemainingMinutes: 'addRemainingMinutes',
  payForActivate: 'payForActivate',
  activateRecord: 'activateRecord',
  terminated: 'terminated',
} as const;

/**
 * Everything may be absent, and the contract may be plain data or a finished Contract.
 */
type UserContractInput = Partial<Pick<UserContractRecord, 'isActive' | 'details' | 'activateLogs'>> & {
  id?: number | null;
  createdAt?: string | Date;
  contract?: ConstructorParameters<typeof Contract>[0];
};
type Texts = { details?: string | null; activateLogs?: string | null };

/**
 * Both readers take the holder of the text along with the text, so the static methods below work
 * on plain records as well as on instances.
 */
const detailsOf = jsonField<UserContractDetails>({});
const activateLogsOf = jsonField<ActivateLog[]>([]);

const isGift = ({ isGift: gift }: ActivateData) => !!gift;

/** One contract that the rider bought. */
export class UserContract {
  readonly id: number | null;
  readonly activateLogs: string;
  readonly isActive: boolean;
  details: string;
  /** Invalid when the service gave none. */
  readonly createdAt: Date;
  readonly contract: Contract;
  /** Of the joined contract, not the record's own: without the catalogue there is none. */
  readonly contractId: number | null;

  constructor(record?: UserContractInput | null) {
    this.id = record?.id ?? null;
    // An empty text is replaced too, since it isn't valid JSON.
    this.activateLogs = record?.activateLogs || '[]';
    this.isActive = record?.isActive ?? false;
    this.details = record?.details || '{}';
    // A null passed straight to Date would give the start of 1970, which looks like a real date.
    this.createdAt = new Date(record?.createdAt ?? Number.NaN);
    // A finished Contract is kept as the same object. Without any data an empty one is built, so
    // the getters can read this.contract unchecked.
    this.contract = record?.contract instanceof Contract ? record.contract : new Contract(record?.contract);
    this.contractId = this.contract.id;
  }

  /** Instalments; gifts are none. */
  static getUserContractInstallment(userContract: Texts) {
    const { activateDatas = [] } = detailsOf(userContract, userContract.details);
    return activateDatas.filter((entry) => !isGift(entry)).length;
  }

  static isUserContractAutoRenewCanceledOrTerminated(userContract: Texts | null | undefined) {
    if (!userContract) return false;
    const isCanceled = !!detailsOf(userContract, userContract.details).autoRenewCanceled;
    // The key alone decides, wherever it stands in the log.
    return isCanceled || activateLogsOf(userContract, userContract.activateLogs).some((log) => 'terminated' in log);
  }

  get isAutoRenewCanceledOrTerminated() {
    return UserContract.isUserContractAutoRenewCanceledOrTerminated(this);
  }

  /**
   * The flag as stored: undefined when the details have none, and a log entry of termination
   * doesn't show here.
   */
  get isAutoRenewCanceled() {
    return this.detailsObject.autoRenewCanceled;
  }

  /**
   * Gifts never need a payment, and a contract without entries counts as paid up.
   */
  get isFinishPayContract() {
    return this.activateDatas.every((entry) => isGift(entry) || !!entry.isPaid);
  }

  get isByConvert() {
    return !!this.detailsObject.opts?.customStartTimeMillis;
  }

  get activateDatas() {
    return this.detailsObject.activateDatas ?? [];
  }

  /**
   * Keeps the stored order, on which activatedEntry relies.
   */
  get activatedActivateDatas() {
    return this.activateDatas.filter(({ isActivated }) => isActivated);
  }

  get detailsObject(): UserContractDetails {
    return detailsOf(this, this.details);
  }

  get startTime() {
    return this.detailsObject.startTime;
  }

  get endTime() {
    return this.detailsObject.endTime;
  }

  get contractInstallment() {
    return UserContract.getUserContractInstallment(this);
  }

  get isSingleInstallmentContract() {
    return this.contractInstallment === 1;
  }

  get parsedActivateLogs(): ActivateLog[] {
    return activateLogsOf(this, this.activateLogs);
  }

  /**
   * An entry is known by its first key alone, so a second key in the same entry isn't seen by
   * isActivateLogsExist.
   */
  get activateLogsTypes() {
    return this.parsedActivateLogs.map((log) => Object.keys(log)[0] as keyof ActivateLog);
  }

  get payUnpaidContractRentalBills() {
    return this.parsedActivateLogs.filter((log) => 'payUnpaidContractRentalBill' in log);
  }

  /** The instalments that count as billed: begun before now, or before the contract was terminated. */
  get validActivateDatas() {
    const terminated = this.parsedActivateLogs.find((log) => 'terminated' in log)?.terminated;
    const cutOff = terminated ? instantOf(terminated.date) : Date.now();
    // Strictly before: with a termination on 2024/02/01 the instalment of that day isn't billed,
    // while the one of 2024/01/01 is.
    return this.activatedActivateDatas.filter((entry) => !isGift(entry) && instantOf(entry.date) < cutOff);
  }

  get giftRidePlanChineseLength() {
    // A part that is zero is left out, so two months and one week give "2 個月1 週" and no gifts give
    // an empty text.
    const { months, weeks } = giftLength(this.contract.giftDetails);
    return (months ? `${months} 個月` : '') + (weeks ? `${weeks} 週` : '');
  }

  get monthlyRidePlanPayForTopUpLogs() {
    // Copies the entries, so that setting a field on a result leaves the parsed log alone.
    return this.parsedActivateLogs.flatMap(({ payForTopUp }) => (payForTopUp ? [{ ...payForTopUp }] : []));
  }

  isActivateLogsExist(type: keyof ActivateLog) {
    return this.activateLogsTypes.includes(type);
  }

  getContractBillTypeByRidePlan(ridePlan: RidePlanRecord): ContractBillType {
    const { isDeprecatedRidePlan, isHourlyRidePlan } = new RidePlan(ridePlan);
    // Tested first, so a deprecated plan that is also hourly is billed as deprecated.
    if (isDeprecatedRidePlan) return contractBillTypes.DEPRECATED;
    return isHourlyRidePlan ? contractBillTypes.IS_HOURLY : contractBillTypes.MONTHLY;
  }

  /** In place: the only change that a contract takes. */
  setDetails(details: string | UserContractDetails | null | undefined) {
    // A text is stored as it is. Null and undefined both become the text "null", because
    // JSON.stringify would answer undefined for undefined and details must stay a string.
    this.details = typeof details === 'string' ? details : JSON.stringify(details ?? null);
  }

  /** When the rider pays next, else when the running period ends, else nothing. */
  getNextPayDate() {
    const now = new Date();
    // An unpaid instalment that is already due is passed over. On 15 March an unpaid one of 1
    // February is ignored and one of 1 April is the answer.
    const nextDue = this.activateDatas.find(({ isPaid, date }) => !isPaid && instantOf(date) > now.getTime());
    if (nextDue) return new DateClass(nextDue.date).YMD;
    // With nothing left to pay, the period around now decides, and its second date is its end.
    const running = this.activateDatas.find(({ ridePlanDuration }) => periodContains(ridePlanDuration ?? [], now));
    return running?.ridePlanDuration ? new DateClass(running.ridePlanDuration[1]).YMD : '';
  }

  /** 0 is the latest activated period, -1 the one before. */
  getActivatedPeriod(offset = 0): Period {
    return this.activatedEntry(offset)?.ridePlanDuration ?? [null, null];
  }

  getActivatedUserRidePlanId(offset = 0) {
    return this.activatedEntry(offset)?.activatedUserRidePlanId ?? null;
  }

  private activatedEntry(offset: number): ActivateData | undefined {
    const activated = this.activatedActivateDatas;
    // With three activated entries offset 0 reads index 2 and -2 reads index 0. An offset of -3
    // reads index -1, which is undefined, and the callers turn that into nulls.
    return activated[activated.length - 1 + offset];
  }

  /** The periods that are over and had rides, each with its rides. */
  getRentalLogsInContractsActivatedDatas(rentalLogs: RentalLog[]) {
    // Taken once, so that all entries are judged at the same instant.
    const now = new Date();
    return this.activateDatas.flatMap((entry) => {
      const planId = entry.activatedUserRidePlanId;
      // An inactive contract has no running period: even the one around now is listed if it had
      // rides.
      const isRunning = this.isActive && periodContains(entry.ridePlanDuration ?? [], now);
      if (!planId || isRunning) return [];
      const ridden = rentalLogs.filter(({ billObject }) => billObject?.userRidePlanId === planId);
      // A copy carries the rides, so they don't end up in the parsed details.
      return ridden.length ? [{ ...entry, rentalLogs: ridden }] : [];
    });
  }

  checkIsActivated() {
    return this.activatedActivateDatas.length > 0;
  }

  getPaidRentalLogCardLastFour(rentalLogId: number) {
    // The first payment that lists the ride names the card; a ride in none of them gets an empty
    // text.
    const payment = this.payUnpaidContractRentalBills.find((log) =>
      log.payUnpaidContractRentalBill?.paidRentalLogs?.includes(rentalLogId),
    );
    return payment?.payUnpaidContractRentalBill?.lastFour ?? '';
  }
}

export const UserContractsFactory = {
  // A missing list gives an empty one.
  createUserContracts: (records: UserContractInput[] | null | undefined) =>
    (records ?? []).map((record) => new UserContract(record)),
};
