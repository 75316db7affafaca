/*
 * Wraps a contract record, which may be partial or absent, and answers questions about the details
 * stored in it. The getters go through detailsObject, so details may be JSON text or an object.
 * Two static methods join a contract with its ride plan: one works out when it ends, the other
 * what it is called. Checkout rows rely on both.
 */
import { DateClass, type DateInput } from '@/utils/date';
import { jsonField } from './jsonField';
import type { ContractDetails, ContractRecord, GiftRidePlan } from './records/contract';
import type { RidePlanRecord } from './records/plan';
import { RidePlan } from './ridePlan';

/** Kinds of the contract bill list. */
export const contractBillTypes = {
  ALL: 'ALL',
  DEPRECATED: 'DEPRECATED',
  MONTHLY: 'MONTHLY',
  IS_HOURLY: 'IS_HOURLY',
} as const;
export type ContractBillType = keyof typeof contractBillTypes;

export const typesNameMap: Record<ContractBillType, string> = {
  ALL: '所有紀錄',
  DEPRECATED: '月租方案',
  MONTHLY: '月用量與加值',
  IS_HOURLY: '悠遊券',
};

/** Terms of the old monthly rents, by number of instalments. */
const TERMS: Record<number, string> = {
  1: '月租',
  2: '二個月',
  3: '三個月',
  4: '四個月',
  5: '五個月',
  6: '半年',
  7: '七個月',
  8: '八個月',
  9: '九個月',
  10: '十個月',
  11: '十一個月',
  12: '一年',
};

/**
 * Months and weeks stay apart because a calendar month is no fixed number of weeks.
 */
const GIFT_LENGTHS: Record<GiftRidePlan['type'], { months: number; weeks: number }> = {
  Week: { months: 0, weeks: 1 },
  TwoWeeks: { months: 0, weeks: 2 },
  Month: { months: 1, weeks: 0 },
};

/**
 * One Month, one TwoWeeks and one Week add up to 1 month and 3 weeks; no gifts give 0 and 0.
 */
export function giftLength(gifts: GiftRidePlan[] | undefined) {
  return (gifts ?? []).reduce(
    (sum, { type }) => {
      // A type that the table lacks counts as no time instead of throwing.
      const { months = 0, weeks = 0 } = GIFT_LENGTHS[type] ?? {};
      return { months: sum.months + months, weeks: sum.weeks + weeks };
    },
    { months: 0, weeks: 0 },
  );
}

type ContractInput = { [Field in keyof ContractRecord]?: ContractRecord[Field] | null };

const detailsOf = jsonField<ContractDetails>({});

/** The purchasable form of a ride plan. */
export class Contract {
  readonly id: number | null;
  /** The id of the plan that it sells. */
  readonly itemId: number | null;
  readonly paymentType: string | null;
  readonly details: string | ContractDetails;

  constructor(record?: ContractInput | null) {
    // With || an id of 0 becomes null as well, not only a missing one.
    this.id = record?.id || null;
    this.itemId = record?.itemId || null;
    this.paymentType = record?.paymentType || null;
    this.details = record?.details || '{}';
  }

  get detailsObject(): ContractDetails {
    return detailsOf(this, this.details);
  }

  get installments() {
    return this.detailsObject.installments;
  }

  get convertContractId() {
    return this.detailsObject.convertContractId ?? null;
  }

  get topUp() {
    return this.detailsObject.topUp ?? [];
  }

  /**
   * Empty when there is none, which lets getShowName fall back to the plan's own name.
   */
  get nickname() {
    return this.detailsObject.descAttrs?.nickname ?? '';
  }

  get giftDetails() {
    return this.detailsObject.giftRidePlans;
  }

  get isMaxPurchaseOnce() {
    return this.detailsObject.maxPurchaseTimes === 1;
  }

  /** Only the old monthly rents run on after their first period: by their further instalments and their gifts. */
  static getEndDate(ridePlan: RidePlanRecord, contract: ContractInput, startDate: DateInput): Date {
    // Expects the end of the first period, not the day of purchase.
    const start = new DateClass(startDate);
    if (!new RidePlan(ridePlan).isDeprecatedRidePlan) return start.value;

    const { installments, giftDetails } = new Contract(contract);
    const gifts = giftLength(giftDetails);
    // The first instalment is already in the start, so 3 add 2 months; none or 0 counts as 1. From
    // 10 March, with a gift of a month and a week, the end moves to 10 May, 10 June and then 17
    // June.
    const afterInstallments = start.add('month', Math.max(0, (Number(installments) || 1) - 1));
    const afterGiftMonths = new DateClass(afterInstallments).add('month', gifts.months);
    return new DateClass(afterGiftMonths).add('week', gifts.weeks);
  }

  static getShowName(
    ridePlan: RidePlanRecord,
    installments: number | null | undefined,
    nickname?: string | null,
    { prefixText = '', suffixText = '' } = {},
  ) {
    const { isDeprecatedRidePlan, planMinutes, actualPayPrice } = new RidePlan(ridePlan);
    // No number means one instalment; beyond the table, 13 reads '13個月'.
    const term = TERMS[installments ?? 1] ?? `${installments}個月`;
    // An old rent of 299 with 6 instalments is called '299 半年'.
    const ownName = isDeprecatedRidePlan ? `${actualPayPrice} ${term}` : `${planMinutes} 分鐘月用量`;
    return prefixText + (nickname || ownName) + suffixText;
  }
}
