/*
 * Builds the titled rows of a ride's checkout, with one model for each way a ride can be charged,
 * and the formatters and checks that the plan checkouts share. A model throws in its constructor
 * when data is missing; its value getter then joins groups for discount, time and cost, plus the
 * pass where one was used. Rows for coupons, coins and arrears come ready from the caller, and
 * conditions here decide which of them appear. Amounts are shown as given, without adding up.
 */
import { DateClass } from '@/utils/date';
import { Contract } from '../contract';
import type { DiscountInfo } from '../coupon';
import type { RideBill } from '../records/rideBill';
import { RidePlan } from '../ridePlan';
import type { User } from '../user';
import type { UserContract } from '../userContract';
import type { CheckoutFieldGroup, CheckoutFieldRow } from './fieldGroup';

/** Rendered all the same: it keeps its place. */
export const EMPTY_ROW: CheckoutFieldRow = { title: '', info: '' };

/**
 * Puts the number in as it comes, without rounding or separators: 1500 reads '$ 1500'.
 */
export const dollars = (amount: number | null | undefined) => `$ ${amount}`;
export const minutes = (count: number | null | undefined) => `${count} 分`;
export const hours = (count: number) => `${count} 小時`;

/** In this order. A model is built only once all that it needs is there. */
export function assertGiven(model: string, options: Record<string, unknown>) {
  for (const [name, value] of Object.entries(options)) {
    // The loose comparison catches null and undefined but lets 0, '' and false pass as given. The
    // first gap throws, so the order in which a caller lists its options decides which name is
    // reported.
    if (value == null) throw new Error(`${model}: Did not provide exist ${name}!`);
  }
}

/** Whole minutes of the ride; 0 for a bill without its costs. */
export const computeRentalDurationMinutes = (bill: RideBill | null | undefined) => ({
  totalCeilMinutes: (bill?.costPerMinDurationsAndCosts && bill.rentalDurationCeilMin) || 0,
});

/** Under a plan: what the plan's minutes have covered, or the whole ride where that was not enough. */
export const getRentalTimeWhenExistRidePlan = (bill: RideBill | null | undefined) =>
  bill?.rentalCost === 0 ? bill.remainingMinutesToBeAppliedToTotalTime : bill?.rentalDurationCeilMin;

type BaseOptions = {
  user?: Pick<User, 'points'> | null;
  bill?: RideBill | null;
  couponDiscount?: DiscountInfo | null;
  /** Coins used. */
  usedRavoCost?: number;
  /** What is to pay. */
  billCost?: number;
  ridePlanInfoField?: CheckoutFieldRow;
  couponCheckoutField?: CheckoutFieldRow;
  couponDiscountField?: CheckoutFieldRow;
  ravoCoinsCheckoutField?: CheckoutFieldRow;
};

type PlanOptions = BaseOptions & { userContract?: UserContract | null };

/**
 * A false condition gives no row at all; a true one without its row gives the empty row. Spreading
 * the result keeps the lists below free of gaps.
 */
const rowIf = (condition: unknown, row: CheckoutFieldRow = EMPTY_ROW) => (condition ? [row] : []);

/**
 * Shown without a coupon too, then with one empty row.
 */
export const discountGroup = (row: CheckoutFieldRow = EMPTY_ROW): CheckoutFieldGroup => ({
  title: '優惠折抵',
  children: [row],
});

/**
 * A coupon of minutes is listed here and one of cost in costGroup, so a coupon appears in at most
 * one of the two.
 */
export function timeGroup(
  time: number | undefined,
  { couponDiscount, couponDiscountField }: BaseOptions,
  last: CheckoutFieldRow[] = [],
): CheckoutFieldGroup {
  return {
    title: '租用時間',
    children: [
      { title: '租用時數', info: minutes(time) },
      ...rowIf(couponDiscount?.type === 'minutes', couponDiscountField),
      ...last,
    ],
  };
}

/**
 * The rows go from the ride's own cost through what lowers it to what is still owed, then the
 * total. That total is billCost as given: a rentalCost of 100 with a coupon of 20 and 30 coins
 * reads '$ 50' only if the caller passes 50.
 */
export function costGroup(
  rideCostTitle: string,
  {
    bill,
    ridePlanInfoField = EMPTY_ROW,
    couponDiscount,
    couponDiscountField,
    usedRavoCost = 0,
    ravoCoinsCheckoutField,
    billCost = 0,
  }: BaseOptions,
  arrears: CheckoutFieldRow[] = [],
): CheckoutFieldGroup {
  return {
    title: '費用',
    children: [
      ridePlanInfoField,
      { title: rideCostTitle, info: dollars(bill?.rentalCost) },
      ...rowIf(couponDiscount?.type === 'cost', couponDiscountField),
      ...rowIf(usedRavoCost > 0, ravoCoinsCheckoutField),
      ...arrears,
      { title: '總價', info: dollars(billCost), isTotal: true },
    ],
  };
}

type RideOptions = BaseOptions & { inArrearsRavoCoinsField?: CheckoutFieldRow };

/**
 * For a ride charged by its minutes, without a plan.
 */
export class RideCheckoutFields {
  constructor(private readonly options: RideOptions) {
    const { user, bill } = options;
    assertGiven('ScooterRideCheckoutFields', { user, bill });
  }

  get value(): CheckoutFieldGroup[] {
    const { user, bill, couponCheckoutField, inArrearsRavoCoinsField } = this.options;
    // Points below 0 are a debt, so -30 brings in the arrears row, while 0 or more leaves it out.
    return [
      discountGroup(couponCheckoutField),
      timeGroup(computeRentalDurationMinutes(bill).totalCeilMinutes, this.options),
      costGroup('騎乘費用', this.options, rowIf((user?.points ?? 0) < 0, inArrearsRavoCoinsField)),
    ];
  }
}

/** Returned within a minute: free, whatever the bill says. */
export class SpecialScooterRideCheckoutFields {
  constructor(private readonly options: Pick<BaseOptions, 'bill' | 'ridePlanInfoField'>) {
    assertGiven('SpecialScooterRideCheckoutFields', { bill: options.bill });
  }

  get value(): CheckoutFieldGroup[] {
    const { bill, ridePlanInfoField } = this.options;
    // Only the duration is taken from the real bill. A bill with rentalCost 0 replaces it for the
    // costs, and billCost falls back to 0, so both amounts read '$ 0'.
    return [
      timeGroup(computeRentalDurationMinutes(bill).totalCeilMinutes, {}),
      costGroup('騎乘費用', { bill: { rentalCost: 0 }, ridePlanInfoField }),
    ];
  }
}

/**
 * Adds a group about the pass itself between the time and the cost of the ride.
 */
export class ScooterHourlyContractRideCheckoutFields {
  constructor(private readonly options: PlanOptions) {
    const { user, bill, userContract } = options;
    assertGiven('ScooterRidePlanRideCheckoutFields', { user, bill, userContract });
  }

  get value(): CheckoutFieldGroup[] {
    const { bill, couponCheckoutField } = this.options;
    return [
      discountGroup(couponCheckoutField),
      timeGroup(computeRentalDurationMinutes(bill).totalCeilMinutes, this.options),
      this.contractGroup,
      costGroup('騎乘費用', this.options),
    ];
  }

  private get contractGroup(): CheckoutFieldGroup {
    const { bill, userContract } = this.options;
    // The plan is read from the bill, so the price and hours are those by which this ride was
    // charged; the name and the dates come from the user's contract.
    const ridePlan = new RidePlan(bill?.ridePlan);
    const { installments, nickname } = userContract?.contract ?? {};
    // A pass that runs by the hour needs the time of day as well; for other plans the date is
    // enough.
    const dateOf = (date: string | undefined) => {
      const { YMD, YMDHms } = new DateClass(date);
      return ridePlan.isHourlyRidePlan ? YMDHms : YMD;
    };
    return {
      title: '悠遊券內容',
      children: [
        {
          title: Contract.getShowName(ridePlan, installments, nickname, { suffixText: '方案' }),
          info: dollars(ridePlan.actualPayPrice),
        },
        { title: '有效期間', info: hours(ridePlan.planHours) },
        { title: '開始時間', info: dateOf(userContract?.detailsObject.startTime) },
        { title: '結束時間', info: dateOf(userContract?.endTime) },
      ],
    };
  }
}

/**
 * The contract is left out because this model does without it; the subclass for old rents asks for
 * it again.
 */
type MonthlyOptions = Omit<PlanOptions, 'userContract'> & { ridePlanRemainingMinutesField?: CheckoutFieldRow };

export class ScooterMonthlyContractRideCheckoutFields {
  /**
   * Static, so that the check in the constructor can read the name that a subclass puts in its
   * place.
   */
  protected static readonly modelName: string = 'ScooterMonthlyContractRideCheckoutFields';

  constructor(protected readonly options: MonthlyOptions) {
    const { user, bill } = options;
    // During super() this.constructor is already the subclass, so the error carries the name of
    // the model that was really asked for.
    assertGiven((this.constructor as typeof ScooterMonthlyContractRideCheckoutFields).modelName, { user, bill });
  }

  get value(): CheckoutFieldGroup[] {
    // The time row shows the covered minutes when rentalCost is 0 and the whole ride otherwise;
    // the cost group then holds only what the plan did not cover.
    const { bill, couponCheckoutField, ridePlanRemainingMinutesField = EMPTY_ROW } = this.options;
    return [
      discountGroup(couponCheckoutField),
      timeGroup(getRentalTimeWhenExistRidePlan(bill), this.options, [ridePlanRemainingMinutesField]),
      costGroup('額外騎乘費用', this.options),
    ];
  }
}

/** Shows nothing of the contract, but isn't built without it. */
export class ScooterDeprecatedContractRideCheckoutFields extends ScooterMonthlyContractRideCheckoutFields {
  protected static override readonly modelName = 'ScooterDeprecatedContractRideCheckoutFields';

  constructor(options: MonthlyOptions & Pick<PlanOptions, 'userContract'>) {
    // Must come first, as in any subclass, so a missing user or bill is reported before a missing
    // contract.
    super(options);
    assertGiven(ScooterDeprecatedContractRideCheckoutFields.modelName, { userContract: options.userContract });
  }
}
