/*
 * Builds the titled groups of rows for three payments around old monthly rents: settling open
 * bills, ending a contract early, and converting it into a new plan. getCheckoutFields picks the
 * model by its type and hands it the options; the constructor refuses missing records where the
 * model needs them, and the value getter then formats the rows anew at each read. Settling and
 * converting share UnpaidBills, which lists, counts and adds up the open bills. The cost after a
 * coupon comes in as billCost and is not worked out here.
 */
import { DateClass } from '@/utils/date';
import { Contract } from '../contract';
import type { DiscountInfo } from '../coupon';
import type { LegacyContractTransaction } from '../plan/oldPlanBills';
import type { ContractRecord } from '../records/contract';
import type { RidePlanRecord } from '../records/plan';
import { RidePlan, type UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';
import type { CheckoutFieldGroup, CheckoutFieldRow } from './fieldGroup';
import { assertGiven, discountGroup, dollars, EMPTY_ROW, minutes } from './rideFields';

export const CONTRACT_CHECKOUT_TYPE = {
  CONVERT_CONTRACT_CHECKOUT: 'CONVERT_CONTRACT_CHECKOUT',
  UNPAID_CONTRACT_CHECKOUT: 'UNPAID_CONTRACT_CHECKOUT',
  CONTRACT_LIQUIDATED_DAMAGES_CHECKOUT: 'CONTRACT_LIQUIDATED_DAMAGES_CHECKOUT',
} as const;

type BillRow = Pick<LegacyContractTransaction, 'name' | 'amount' | 'ridePlanDuration'>;

/**
 * The sum starts at 0, so an empty list costs 0 instead of throwing.
 */
export const computeTotalAmount = (rows: readonly Pick<BillRow, 'amount'>[]) =>
  rows.reduce((sum, { amount }) => sum + amount, 0);

/**
 * The start of the period decides the month: a date shown as 2024/02/03 is cut to its first 7
 * characters, "2024/02", and a space parts it from the name. A bill without a period gets no
 * prefix.
 */
const monthOf = ({ ridePlanDuration }: BillRow) =>
  ridePlanDuration ? `${new DateClass(ridePlanDuration[0]).YMD.slice(0, 'YYYY/MM'.length)} ` : '';

/** One line for each bill, its amount as a bare number. */
export const getContractBillCheckoutFields = (
  info: CheckoutFieldGroup['info'],
  rows: readonly BillRow[],
): [Omit<CheckoutFieldGroup, 'children'> & { children: { title: string; info: number }[] }] => [
  {
    title: '繳費明細',
    info,
    children: rows.map((row) => ({ title: `${monthOf(row)}${row.name}`, info: row.amount })),
  },
];

type UnpaidOptions = { unpaidRentalLogs?: readonly BillRow[] | null; unpaidRidePlans?: readonly BillRow[] | null };

/**
 * Keeps the two kinds apart because each is counted in a row of its own, while the list and the
 * sum join them, plan bills first. Null and undefined both mean no bills.
 */
class UnpaidBills {
  readonly ridePlans: readonly BillRow[];
  readonly rentalLogs: readonly BillRow[];

  constructor({ unpaidRentalLogs, unpaidRidePlans }: UnpaidOptions) {
    this.ridePlans = unpaidRidePlans ?? [];
    this.rentalLogs = unpaidRentalLogs ?? [];
  }

  get amount() {
    return computeTotalAmount([...this.ridePlans, ...this.rentalLogs]);
  }

  get listGroup(): CheckoutFieldGroup {
    // The helper returns a tuple of one group with bare numbers; they become dollar texts here,
    // after which they can no longer be added up.
    const [group] = getContractBillCheckoutFields(undefined, [...this.ridePlans, ...this.rentalLogs]);
    return { title: group.title, children: group.children.map((row) => ({ ...row, info: dollars(row.info) })) };
  }

  get countRows(): CheckoutFieldRow[] {
    // A kind without bills gets no row, but a bill of 0 still counts as a period. Two bills of 299
    // give one row for 2 periods and $ 598.
    const rowOf = (rows: readonly BillRow[], name: string) =>
      rows.length > 0 ? [{ title: `共 ${rows.length} 期${name}`, info: dollars(computeTotalAmount(rows)) }] : [];
    return [...rowOf(this.ridePlans, '訂閱費用'), ...rowOf(this.rentalLogs, '額外騎乘費用')];
  }
}

/** All open bills of old monthly rents, paid at once. */
export class UnpaidContractCheckoutFields {
  private readonly bills: UnpaidBills;

  constructor(options: UnpaidOptions = {}) {
    this.bills = new UnpaidBills(options);
  }

  get amount() {
    return this.bills.amount;
  }

  get value(): CheckoutFieldGroup[] {
    return [
      this.bills.listGroup,
      {
        title: '費用',
        children: [...this.bills.countRows, { title: '總價', info: dollars(this.amount), isTotal: true }],
      },
    ];
  }
}

/**
 * Takes just the two fields it reads, so the contract of a UserContract and one freshly built from
 * a record both fit.
 */
const nameOf = (ridePlan: RidePlanRecord, { installments, nickname }: Pick<Contract, 'installments' | 'nickname'>) =>
  Contract.getShowName(ridePlan, installments, nickname, { suffixText: '方案' });

type DamagesOptions = {
  userContract?: UserContract | null;
  userRidePlan?: UserRidePlan | null;
  billCost?: number | null;
};

/** What ending an old monthly rent early costs. */
export class ContractLiquidatedDamagesCheckoutFields {
  /**
   * The options may be null in their type, so the check has to run here: the casts in value rely
   * on it.
   */
  constructor(private readonly options: DamagesOptions) {
    const { userContract, userRidePlan } = options;
    assertGiven('ContractLiquidatedDamagesCheckoutFields', { userContract, userRidePlan });
  }

  get value(): CheckoutFieldGroup[] {
    const { ridePlan, startDate, endDate } = this.options.userRidePlan as UserRidePlan;
    const { contract } = this.options.userContract as UserContract;
    // An hourly plan can start and end on the same day, so its dates are shown with the time.
    const dateOf = (date: string | null) => new DateClass(date)[ridePlan.isHourlyRidePlan ? 'YMDHms' : 'YMD'];
    // The damages are the whole payment, so the same text serves as their row and as the total;
    // without billCost both show 0.
    const cost = dollars(this.options.billCost ?? 0);
    return [
      {
        title: '目前方案',
        children: [
          { title: nameOf(ridePlan, contract), info: dollars(ridePlan.actualPayPrice) },
          { title: '方案時數', info: ridePlan.planMinutes },
          { title: '合約開始時間', info: dateOf(startDate) },
          { title: '合約結束時間', info: dateOf(endDate) },
        ],
      },
      {
        title: '費用',
        children: [
          { title: '提前終止違約金', info: cost },
          { title: '總價', info: cost, isTotal: true },
        ],
      },
    ];
  }
}

/**
 * Counted from the end of the old period, not from today: a period that ends on 2024-01-31 gives
 * 2024-03-01, across the 29 days of that February.
 */
const CONVERTED_DAYS = 30;

/** When a plan ends that an old one is converted into: the old period is paid for. */
export const convertedPlanEnd = (periodEnd: string | null) =>
  new DateClass(new DateClass(periodEnd).add('day', CONVERTED_DAYS));

type ConvertOptions = UnpaidOptions & {
  bill?: { ridePlan: RidePlanRecord; contract: object; amount: number } | null;
  /** The allowance of the old plan. */
  userRidePlan?: Pick<UserRidePlan, 'endDate'> | null;
  /** What the new plan comes to with the coupon. */
  billCost?: number | null;
  /**
   * Only its type is read here, to choose whether the discount row appears. The amount is already
   * taken off in billCost.
   */
  couponDiscount?: DiscountInfo | null;
  couponCheckoutField?: CheckoutFieldRow;
  couponDiscountField?: CheckoutFieldRow;
};

/** An old monthly rent becomes one of today's plans, and its open bills are paid. */
export class ConvertContractCheckoutFields {
  private readonly bills: UnpaidBills;

  constructor(private readonly options: ConvertOptions) {
    const { bill, userRidePlan } = options;
    assertGiven('ConvertContractCheckoutFields', { bill, userRidePlan });
    this.bills = new UnpaidBills(options);
  }

  /**
   * The open bills alone, without the new plan. The total row adds billCost to it, as in 598 + 279
   * = 877.
   */
  get amount() {
    return this.bills.amount;
  }

  get value(): CheckoutFieldGroup[] {
    // The default keeps a row in place when a money coupon comes without one of its own.
    const { couponCheckoutField, couponDiscount, couponDiscountField = EMPTY_ROW, billCost } = this.options;
    const { ridePlan, contract, amount } = this.options.bill as NonNullable<ConvertOptions['bill']>;
    const { endDate } = this.options.userRidePlan as UserRidePlan;
    const { listGroup, countRows } = this.bills;
    return [
      discountGroup(couponCheckoutField),
      {
        title: '方案內容',
        children: [
          { title: nameOf(ridePlan, new Contract(contract as ContractRecord)), info: dollars(amount) },
          { title: '方案時數', info: minutes(new RidePlan(ridePlan).planMinutes) },
          { title: '開始時間', info: new DateClass().YMD },
          { title: '結束時間', info: `${convertedPlanEnd(endDate).YMD} 00:00:00` },
        ],
      },
      ...(listGroup.children.length > 0 ? [listGroup] : []),
      {
        title: '費用',
        children: [
          ...countRows,
          { title: '方案費用', info: dollars(amount) },
          ...(couponDiscount?.type === 'cost' ? [couponDiscountField] : []),
          { title: '總價', info: dollars(this.amount + (billCost ?? 0)), isTotal: true },
        ],
      },
    ];
  }
}

/**
 * The keys have to match the values of CONTRACT_CHECKOUT_TYPE, since callers pass those as the
 * type.
 */
const FIELDS = {
  CONVERT_CONTRACT_CHECKOUT: ConvertContractCheckoutFields,
  UNPAID_CONTRACT_CHECKOUT: UnpaidContractCheckoutFields,
  CONTRACT_LIQUIDATED_DAMAGES_CHECKOUT: ContractLiquidatedDamagesCheckoutFields,
};
type Kind = keyof typeof FIELDS;

/** The fields of a payment for a contract that `CheckoutViewModel` has no kind for. */
export function getCheckoutFields<Type extends Kind>(
  type: Type,
  params: ConstructorParameters<(typeof FIELDS)[Type]>[0],
): InstanceType<(typeof FIELDS)[Type]> {
  // Looks at own keys, so an inherited name such as "toString" is refused like any unknown type.
  if (!Object.hasOwn(FIELDS, type)) throw new Error(`have no type ${type}`);
  // TypeScript cannot tie the looked-up class to Type by itself, hence the cast. The constructor
  // can still throw when a record is missing.
  return new (FIELDS[type] as new (options: typeof params) => InstanceType<(typeof FIELDS)[Type]>)(params);
}
