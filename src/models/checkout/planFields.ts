/*
 * Builds the titled rows that a checkout shows when a plan or pass is bought, topped up, reserved
 * or renewed. Each model refuses missing data in its constructor, so its value getter can rely on
 * what was checked there. The getter makes the groups afresh at each read, and the purchases then
 * take their dates from the clock. Prices after a coupon and the coupon's own rows come ready from
 * the caller; only dates and names are worked out here, with help from Contract and RidePlan.
 */
import { DateClass, type DateInput } from '@/utils/date';
import { Contract } from '../contract';
import type { DiscountInfo } from '../coupon';
import type { ContractRecord, TopUpOption } from '../records/contract';
import type { RidePlanRecord } from '../records/plan';
import { RidePlan, type UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';
import type { CheckoutFieldGroup, CheckoutFieldRow } from './fieldGroup';
import { assertGiven, discountGroup, dollars, EMPTY_ROW, hours, minutes } from './rideFields';

type ContractInput = Omit<Partial<ContractRecord>, 'details'> & { details?: unknown };

/** When the first period of a plan ends that is bought at the given time. */
export function getFirstPeriodEndDate(ridePlan: RidePlan, start: DateInput): Date | string {
  const from = new DateClass(start);
  // An hourly pass lasts its own minutes from the moment given. Other current plans get 30 days
  // whatever the month: from 5 March to 4 April.
  if (ridePlan.isHourlyRidePlan) return from.add('minute', ridePlan.planMinutes);
  if (!ridePlan.isDeprecatedRidePlan) return from.add('day', 30);
  // Some months have no such day: the old rents then run to the first of the month after.
  if (Number(from.D) < 29) return from.add('month', 1);
  // Reached only from the 29th on. The month counts from 0 and the Date constructor carries any
  // overflow, so 31 January gives 1 March and 30 December gives month 13, which is 1 February two
  // calendar months on. The hour and minute are kept, the seconds dropped.
  const { value } = from;
  const end = new Date(value.getFullYear(), value.getMonth() + 2, 1, value.getHours(), value.getMinutes());
  // The pattern asks for a space after the 01, so only the day loses its zero, not a month that is
  // followed by a slash. This is the one branch that returns text; Contract.getEndDate turns it
  // into a date again.
  return new DateClass(end).YMDHm.replace(/\/01 /, '/1 ');
}

/**
 * The discount only decides whether a row appears; the row itself is made by the caller. Both null
 * and a discount whose type is null mean no coupon.
 */
type Coupons = {
  couponDiscount?: DiscountInfo | { type: null; discount: null } | null;
  couponCheckoutField?: CheckoutFieldRow;
  couponDiscountField?: CheckoutFieldRow;
  /** What is to pay. */
  billCost?: number;
};

/**
 * Only a discount on the cost adds a row. One of minutes adds nothing, while a cost discount that
 * comes without its row still adds an empty one.
 */
const couponRow = ({ couponDiscount, couponDiscountField = EMPTY_ROW }: Coupons) =>
  couponDiscount?.type === 'cost' ? [couponDiscountField] : [];

/**
 * Takes a raw record, a ready Contract or nothing. Without a contract there is no nickname and a
 * single instalment is assumed, so the name comes from the plan: 300 planMinutes give '300
 * 分鐘月用量方案'.
 */
function showName(ridePlan: RidePlanRecord, contract: ContractInput | Contract | null | undefined) {
  const { installments, nickname } = contract instanceof Contract ? contract : new Contract(contract as ContractRecord);
  return Contract.getShowName(ridePlan, installments, nickname, { suffixText: '方案' });
}

/**
 * The first row holds the price before the coupon. The total is not summed from the rows but is
 * billCost as the caller worked it out, so the two must be kept in step there.
 */
const costGroup = (title: string, price: number | undefined, options: Coupons): CheckoutFieldGroup => ({
  title: '費用',
  children: [
    { title, info: dollars(price) },
    ...couponRow(options),
    { title: '總價', info: dollars(options.billCost ?? 0), isTotal: true },
  ],
});

/** What `contractPaymentInfoFactory` makes. */
type PurchaseBill = { contract: ContractInput; ridePlan: RidePlanRecord; amount: number };
type PurchaseOptions = Coupons & { bill?: PurchaseBill | null };

/**
 * Shared by the monthly and the hourly purchase, so the error gives the same model name for both.
 */
const assertBill = ({ bill }: PurchaseOptions) => assertGiven('PurchaseContractCheckoutFields', { bill });

export class PurchaseMonthlyContractCheckoutFields {
  constructor(private readonly options: PurchaseOptions) {
    assertBill(options);
  }

  get value(): CheckoutFieldGroup[] {
    // The cast holds because the constructor has already thrown for a missing bill.
    const { contract, ridePlan, amount } = this.options.bill as PurchaseBill;
    const plan = new RidePlan(ridePlan);
    // Text without a time of day: the plan counts from the date, not from the minute of purchase.
    const today = new DateClass().YMD;
    // The end of the first period goes in as the start. For an old rent, further instalments and
    // gifts are added to it; for the other plans it comes back unchanged.
    const end = Contract.getEndDate(ridePlan, contract as ContractRecord, getFirstPeriodEndDate(plan, today));
    return [
      discountGroup(this.options.couponCheckoutField),
      {
        title: '方案內容',
        children: [
          { title: showName(ridePlan, contract), info: dollars(amount) },
          { title: '方案時數', info: minutes(plan.planMinutes) },
          { title: '開始時間', info: today },
          { title: '結束時間', info: new DateClass(end).YMDHms },
        ],
      },
      costGroup('方案費用', amount, this.options),
    ];
  }
}

/**
 * Differs from the monthly purchase in counting from the exact moment and in showing the plan's
 * hours instead of its minutes.
 */
export class PurchaseHourlyContractCheckoutFields {
  constructor(private readonly options: PurchaseOptions) {
    assertBill(options);
  }

  get value(): CheckoutFieldGroup[] {
    const { contract, ridePlan, amount } = this.options.bill as PurchaseBill;
    const plan = new RidePlan(ridePlan);
    // Taken once, so that the start and end rows are exactly one pass apart: 1440 minutes bought
    // at 14:05 end at 14:05 the next day.
    const now = new Date();
    const end = Contract.getEndDate(ridePlan, contract as ContractRecord, getFirstPeriodEndDate(plan, now));
    // The time of day matters only for a pass that runs by the minute; other plans show the bare
    // date.
    const dateOf = (date: Date) => new DateClass(date)[plan.isHourlyRidePlan ? 'YMDHms' : 'YMD'];
    return [
      discountGroup(this.options.couponCheckoutField),
      {
        title: '悠遊券內容',
        children: [
          { title: showName(ridePlan, contract), info: dollars(amount) },
          { title: '有效期間', info: hours(plan.planHours) },
          { title: '開始時間', info: dateOf(now) },
          { title: '結束時間', info: dateOf(end) },
        ],
      },
      costGroup('悠遊券費用', amount, this.options),
    ];
  }
}

/**
 * Either may be null. The top-up and reserve models refuse that, while the renewal model leaves
 * out the group of the current plan.
 */
type Running = { currentUserContract?: UserContract | null; currentUserRidePlan?: UserRidePlan | null };

type TopUpOptions = Coupons & Running & { bill?: { topUpMinutes?: Partial<TopUpOption> } | null };

/**
 * Added minutes have no term of their own: they end with the running ride plan, whose endDate
 * fills the last row.
 */
export class PurchaseContractTopUpMinutesCheckoutFields {
  constructor(private readonly options: TopUpOptions) {
    const { bill, currentUserContract, currentUserRidePlan } = options;
    // The contract is required although no row shows it.
    assertGiven('PurchaseContractTopUpMinutesCheckoutFields', { bill, currentUserContract, currentUserRidePlan });
  }

  get value(): CheckoutFieldGroup[] {
    const { bill, currentUserRidePlan } = this.options;
    const topUp = bill?.topUpMinutes;
    return [
      discountGroup(this.options.couponCheckoutField),
      {
        title: '加值時數',
        children: [
          { title: '時數費用', info: dollars(topUp?.price) },
          { title: '時數加值', info: minutes(topUp?.minutes) },
          { title: '開始時間', info: new DateClass().YMD },
          { title: '結束時間', info: new DateClass(currentUserRidePlan?.endDate).YMDHms },
        ],
      },
      costGroup('加值費用', topUp?.price, this.options),
    ];
  }
}

type Reserved = { reserveContract?: ContractInput | null; reserveRidePlan?: RidePlanRecord | null };
type ReserveOptions = Coupons & Running & Reserved;

/**
 * Three models report missing data under this one name, so an error with it may also come from the
 * old rents or from a renewal.
 */
const RESERVE = 'ReserveNextMonthlyContractCheckoutFields';

/**
 * Picks out these four because the rest of the options, such as coupons, may well be absent.
 */
function assertReserve({ currentUserContract, currentUserRidePlan, reserveContract, reserveRidePlan }: ReserveOptions) {
  assertGiven(RESERVE, { currentUserContract, currentUserRidePlan, reserveContract, reserveRidePlan });
}

/**
 * The caller supplies the closing rows: one end time for a current plan, the contract's start and
 * end for an old rent.
 */
const current = ({ currentUserContract, currentUserRidePlan }: Running, ends: CheckoutFieldRow[]) => ({
  title: '目前方案',
  children: [
    {
      title: showName(currentUserRidePlan?.ridePlan ?? {}, currentUserContract?.contract),
      info: dollars(currentUserRidePlan?.ridePlan.actualPayPrice),
    },
    { title: '方案時數', info: minutes(currentUserRidePlan?.ridePlan.planMinutes) },
    ...ends,
  ],
});

/** Charged the day before the running period ends. Without one there is no such day. */
function next(
  title: string,
  { reserveContract, reserveRidePlan, ...options }: ReserveOptions,
  price: number | undefined,
  end: DateInput,
): CheckoutFieldGroup {
  // An end of 10 May 08:00 gives a charge on 9 May and a start on 10 May 08:00. The test comes
  // first because DateClass without a date stands for now, which would show a false day; the empty
  // texts keep both rows in place.
  const [chargedOn, startsAt] = end
    ? [new DateClass(new DateClass(end).subtract('day', 1)).YMD, new DateClass(end).YMDHms]
    : ['', ''];
  // There is no total row here. The price beside the plan's name is what will be charged, with a
  // cost coupon already taken off by the caller.
  return {
    title,
    children: [
      { title: showName(reserveRidePlan ?? {}, reserveContract), info: dollars(price) },
      ...couponRow(options),
      { title: '方案時數', info: minutes(reserveRidePlan?.planMinutes) },
      { title: '預計扣款時間', info: chargedOn },
      { title: '啟用時間', info: startsAt },
    ],
  };
}

/**
 * Reads the same contract endTime from which the reserved plan is dated, so one plan is seen to
 * start just when the other stops.
 */
const currentUntilEnd = (options: Running) =>
  current(options, [{ title: '結束時間', info: new DateClass(options.currentUserContract?.endTime).YMDHms }]);

export class ReserveNextMonthlyContractCheckoutFields {
  constructor(private readonly options: ReserveOptions) {
    assertReserve(options);
  }

  get value(): CheckoutFieldGroup[] {
    const { couponCheckoutField, billCost, currentUserContract } = this.options;
    return [
      discountGroup(couponCheckoutField),
      currentUntilEnd(this.options),
      next('欲變更方案', this.options, billCost, currentUserContract?.endTime),
    ];
  }
}

/** From one of the old monthly rents: bought at once at its full price, so coupons play no part. */
export class ReserveNextMonthlyContractFromDeprecatedContractCheckoutFields {
  constructor(private readonly options: Running & Reserved) {
    assertReserve(options);
  }

  get value(): CheckoutFieldGroup[] {
    // Only the contract and plan are handed on to next, so no coupon row can appear. The new plan
    // is dated from the ride plan's endDate, not from the contract's endTime shown above it.
    const { currentUserContract, currentUserRidePlan, reserveContract, reserveRidePlan } = this.options;
    return [
      current(this.options, [
        { title: '合約開始時間', info: new DateClass(currentUserContract?.startTime).YMD },
        { title: '合約結束時間', info: new DateClass(currentUserContract?.endTime).YMD },
      ]),
      next(
        '欲變更方案',
        { reserveContract, reserveRidePlan },
        reserveRidePlan?.actualPayPrice ?? 0,
        currentUserRidePlan?.endDate,
      ),
    ];
  }
}

type RenewalOptions = ReserveOptions & { /** After a pause: when the plan goes on. */ resumesAt?: DateInput };

/**
 * Unlike the reserve models, this one can be built while no plan is running.
 */
export class ApplyCouponToNextAutoRenewContractCheckoutFields {
  constructor(private readonly options: RenewalOptions) {
    const { reserveContract, reserveRidePlan } = options;
    assertGiven(RESERVE, { reserveContract, reserveRidePlan });
  }

  get value(): CheckoutFieldGroup[] {
    // A given resumesAt wins over the end of the running contract. With neither, the charge and
    // start rows stay empty.
    const { couponCheckoutField, billCost, currentUserContract, currentUserRidePlan, resumesAt } = this.options;
    return [
      discountGroup(couponCheckoutField),
      ...(currentUserContract && currentUserRidePlan ? [currentUntilEnd(this.options)] : []),
      next('續約方案', this.options, billCost, resumesAt ?? currentUserContract?.endTime),
    ];
  }
}
