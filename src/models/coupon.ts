/*
 * Decides whether a coupon may be applied to a bill, and tells what kind of purchase it is for and
 * what its discount gave. The rules are kept as JSON text or as values, and getters read them
 * through jsonField when asked. A condition is named by its first key, which picks a function from
 * one table of tests. The kind comes from a second, ordered table, which looks at the names of
 * conditions and not at their values.
 */
import { jsonField } from './jsonField';
import type { CouponRecord } from './records/coupon';

/** What a coupon's conditions ask of the bill that it is to be applied to: of a ride, a plan's purchase or a top-up. */
export type CouponBill = {
  /**
   * The key alone marks the bill as a ride, even with 0 or null in it, as isPurchaseContract and
   * topUpMinutes mark the other kinds. A bill of another kind must leave the key out, not set it
   * to undefined.
   */
  rentalCost?: number | null;
  rentalDurationCeilMin?: number | null;
  initialStation?: { id?: number; stationNumber?: string | null } | null;
  returnStation?: { id?: number } | null;
  deviceType?: string | null;
  userContractId?: number | null;
  ridePlan?: { id?: number | null } | null;
  isPurchaseContract?: boolean;
  contract?: { id?: number | null } | null;
  topUpMinutes?: { minutes?: number; price?: number } | null;
};
/**
 * Here id is matched with the bill's userContractId, and contractId with the plan that a condition
 * names.
 */
type HeldContract = { id: number | null; contractId: number | null };

/**
 * Known to the compiler only. Values from JSON are compared as they come: a station id written as
 * '7' does not match 7.
 */
type ConditionValues = {
  contractIdToUse: number;
  contractIdToPurchase: number;
  ridePlanId: number;
  startStationId: number;
  startStationIds: number[];
  endStationIds: number[];
  areaCode: string;
  rentalDurationCeilMin: number;
  rentalCost: number;
  forScooterRental: boolean;
  forContractPurchase: boolean;
  forTopUp: boolean;
  topUpMinutes: number;
  topUpPrice: number;
  scooterModel: string;
};
export type UsableConditionType = keyof ConditionValues;
export type UsableCondition = Partial<ConditionValues>;
type Test<Value> = (value: Value, bill: CouponBill, userContracts: HeldContract[]) => boolean;

/**
 * The limit itself is enough: 30 minutes meet 30 but not 31. An amount of 0 is compared like any
 * other, while a missing one fails.
 */
const isAtLeast = (amount: number | null | undefined, limit: number) => amount != null && amount >= limit;
const includes = (ids: number[], id: number | undefined) => id !== undefined && ids.includes(id);

/**
 * The mapped type makes the compiler ask for a test for each condition. It does not do so for
 * CONDITIONS_OF_TYPE, whose lists are kept by hand.
 */
const TESTS: { [Type in UsableConditionType]: Test<ConditionValues[Type]> } = {
  // The bill names only a held contract, so its plan is looked up: userContractId 1 is held with
  // contractId 3, and a condition of 3 holds.
  contractIdToUse: (contractId, { userContractId }, userContracts) =>
    userContracts.some((held) => held.id === userContractId && held.contractId === contractId),
  contractIdToPurchase: (contractId, { contract }) => contract?.id === contractId,
  ridePlanId: (ridePlanId, { ridePlan }) => ridePlan?.id === ridePlanId,
  startStationId: (stationId, { initialStation }) => initialStation?.id === stationId,
  startStationIds: (stationIds, { initialStation }) => includes(stationIds, initialStation?.id),
  endStationIds: (stationIds, { returnStation }) => includes(stationIds, returnStation?.id),
  // HSC_001 gives HSC. A number without an underscore is compared whole, and a missing station
  // matches no area.
  areaCode: (areaCode, { initialStation }) => initialStation?.stationNumber?.split('_')[0] === areaCode,
  rentalDurationCeilMin: (minutes, bill) => isAtLeast(bill.rentalDurationCeilMin, minutes),
  rentalCost: (cost, bill) => isAtLeast(bill.rentalCost, cost),
  // These three ask only for the kind of bill, which its fields tell, whatever they hold.
  forScooterRental: (isAsked, bill) => isAsked === 'rentalCost' in bill,
  forContractPurchase: (isAsked, bill) => isAsked === 'isPurchaseContract' in bill,
  // The in is worked out before the comparison, so false asks for a bill without the field:
  // forTopUp false fits a ride and a purchase.
  forTopUp: (isAsked, bill) => isAsked === 'topUpMinutes' in bill,
  topUpMinutes: (minutes, { topUpMinutes }) => isAtLeast(topUpMinutes?.minutes, minutes),
  topUpPrice: (price, { topUpMinutes }) => isAtLeast(topUpMinutes?.price, price),
  scooterModel: (model, { deviceType }) => deviceType === model,
};

const conditionTypes = Object.fromEntries(Object.keys(TESTS).map((type) => [type, type])) as {
  [Type in UsableConditionType]: Type;
};

const usableTypes = { TOP_UP: 'topUp', RIDE: 'ride', CONTRACT: 'contract' } as const;
export type CouponUsableType = (typeof usableTypes)[keyof typeof usableTypes];

/** In this order: a coupon with conditions of several kinds is of the first one. */
const CONDITIONS_OF_TYPE: [CouponUsableType, UsableConditionType[]][] = [
  [usableTypes.TOP_UP, ['topUpMinutes', 'topUpPrice', 'forTopUp']],
  [
    usableTypes.RIDE,
    [
      'contractIdToUse',
      'ridePlanId',
      'startStationIds',
      'endStationIds',
      'areaCode',
      'rentalDurationCeilMin',
      'rentalCost',
      'forScooterRental',
      'scooterModel',
    ],
  ],
  [usableTypes.CONTRACT, ['contractIdToPurchase', 'forContractPurchase']],
];

const discountTypes = {
  ridePlanId: 'ridePlanId',
  ridePlanProps: 'ridePlanProps',
  totalPriceDiscount: 'totalPriceDiscount',
  reducedPrice: 'reducedPrice',
  reducedMinutes: 'reducedMinutes',
  contractFirstMonthDiscount: 'contractFirstMonthDiscount',
  contractFirstMonthReducedPrice: 'contractFirstMonthReducedPrice',
} as const;
export type DiscountType = keyof typeof discountTypes;

const discountCategories = { cost: 'cost', minutes: 'minutes' } as const;
export type DiscountInfo = { type: keyof typeof discountCategories; discount: number } | { type: null; discount: null };

type CouponDetails = { packageRestrictions?: { couponIds?: number[]; limit: number }[] };
type CouponInput = { [Field in keyof CouponRecord]?: CouponRecord[Field] | null };

const discountOf = jsonField<Record<string, unknown>>({});
const attributesOf = jsonField<{ information?: string }>({});
const detailsOf = jsonField<CouponDetails>({});
const conditionsOf = jsonField<UsableCondition[][]>([]);
/**
 * Only the first key counts; others in the same condition are ignored, and an empty condition has
 * no type. The cast is no check: the name may be one that TESTS lacks.
 */
const typeOf = (condition: UsableCondition) => Object.keys(condition)[0] as UsableConditionType | undefined;

/** A coupon of the catalogue: its discount, and which bills it may be applied to. It works out no price itself. */
export class Coupon {
  readonly id: number | null;
  readonly name: string;
  readonly discount: string | Record<string, unknown>;
  readonly description: string;
  readonly attributes: string | Record<string, unknown>;
  readonly details: string;
  readonly usableConditions: string | Record<string, unknown>[][];
  readonly code: string | null;
  readonly price: number | null;
  readonly availableStart: string | null;
  readonly availableEnd: string | null;
  readonly perUserAmountLimitation: number | null;

  constructor(record?: CouponInput | null) {
    // The || also turns 0 into the fallback, here and below, so a price of 0 is kept as null.
    this.id = record?.id || null;
    this.name = record?.name || '';
    this.discount = record?.discount || '{}';
    this.description = record?.description || '';
    this.attributes = record?.attributes || '{}';
    this.details = record?.details || '{}';
    this.usableConditions = record?.usableConditions || '[]';
    this.code = record?.code || null;
    this.price = record?.price || null;
    this.availableStart = record?.availableStart || null;
    this.availableEnd = record?.availableEnd || null;
    this.perUserAmountLimitation = record?.perUserAmountLimitation || null;
  }

  static getDiscountTypes = () => discountTypes;
  static getDiscountCategory = () => discountCategories;
  static getUsableTypes = () => usableTypes;

  get discountObject() {
    return discountOf(this, this.discount);
  }

  get attributesObject() {
    return attributesOf(this, this.attributes);
  }

  get detailsObject() {
    return detailsOf(this, this.details);
  }

  /** Groups of conditions: one group must hold whole. */
  get usableConditionsObject() {
    return conditionsOf(this, this.usableConditions as string | UsableCondition[][]);
  }

  get usableConditionTypes() {
    return conditionTypes;
  }

  /** Which kind of purchase it is for. */
  get usableType(): CouponUsableType | null {
    // Names are gathered from all groups, whatever their values: even forTopUp false makes it a
    // top-up coupon.
    const used = new Set(this.usableConditionsObject.flat().map(typeOf));
    // The table's order decides, not the coupon's: contractIdToPurchase followed by topUpPrice
    // gives topUp. Null means that no name is in the table.
    return CONDITIONS_OF_TYPE.find(([, types]) => types.some((type) => used.has(type)))?.[0] ?? null;
  }

  /** It changes the ride's rates, not its price. */
  get isDiscountTypeAboutRidePlan() {
    return this.discountType === 'ridePlanId' || this.discountType === 'ridePlanProps';
  }

  /**
   * The first key of the discount decides: with totalPriceDiscount before reducedMinutes it is
   * told as a cost.
   */
  private get discountType() {
    return Object.keys(this.discountObject)[0] as DiscountType | undefined;
  }

  checkIsUsableWhenCheckout(
    condition: UsableCondition,
    bill: CouponBill | null | undefined,
    userContracts: HeldContract[],
  ) {
    const type = typeOf(condition);
    // A missing bill or a condition without a test does not fit. Object.hasOwn keeps out inherited
    // names such as toString, which a plain lookup would find and call.
    if (!bill || !type || !Object.hasOwn(TESTS, type)) return false;
    return (TESTS[type] as Test<unknown>)(condition[type], bill, userContracts);
  }

  getIsUsableWhenCheckout(bill: CouponBill | null | undefined, userContracts: HeldContract[]) {
    // With no groups, some is false and no bill fits. In an empty group every is true, so it fits
    // any bill, even a missing one.
    return this.usableConditionsObject.some((group) =>
      group.every((condition) => this.checkIsUsableWhenCheckout(condition, bill, userContracts)),
    );
  }

  /** Both costs are the service's. */
  getDiscountInfoWhenCheckout(costBefore: number, costAfter: number): DiscountInfo {
    switch (this.discountType) {
      case 'totalPriceDiscount':
      case 'reducedPrice':
      case 'contractFirstMonthDiscount':
      case 'contractFirstMonthReducedPrice':
        return { type: discountCategories.cost, discount: costBefore - costAfter };
      case 'reducedMinutes':
        // The minutes come from the coupon itself; the two costs are not used.
        return { type: discountCategories.minutes, discount: this.discountObject.reducedMinutes as number };
      default:
        return { type: null, discount: null };
    }
  }
}

export const CouponsFactory = {
  createCoupons: (records?: CouponRecord[] | null) => (records ?? []).map((record) => new Coupon(record)),
};
