/*
 * Defines the ride plans, with their rates and minutes, and the contracts through which riders buy
 * them. A contract points to its plan by `itemId`, and several contracts may share one plan, as
 * 103 and 113 do. Both kinds of record keep their extras as JSON text in `details`, filled in by
 * `plan` and `contract`. The lookups at the end lead from a contract's id to the contract, its
 * plan and its parsed details.
 */
import type { ContractDetails, ContractRecord, TopUpOption } from '@/models/records/contract';
import type { RidePlanDetails, RidePlanRecord } from '@/models/records/plan';

/**
 * Defaults come first so that the record can override them, and `details` comes last so that it is
 * always the text built here. A plan without minutes or a price of its own keeps null for both.
 */
const plan = (
  record: RidePlanRecord & { id: number },
  details: RidePlanDetails = {},
): RidePlanRecord & { id: number } => ({
  isActive: true,
  isVisible: true,
  planMinutes: null,
  actualPayPrice: null,
  description: '{}',
  ...record,
  details: JSON.stringify({ typeName: null, isSpecificDiscountType: false, isHourly: false, ...details }),
});

/** Riding without any plan. */
export const BASIC_PLAN = plan({ id: 1, name: '一般費率', minMinute: 6, minPrice: 15, normalRate: 2.5, stopRate: 0.5 });

/**
 * Reached through `planOfStation`: station 10 gets it, station 11 gets null.
 */
const STATION_PLAN = plan({ id: 2, name: '站點優惠', minMinute: 6, minPrice: 12, normalRate: 2, stopRate: 0.5 });
/**
 * `MODEL_PLANS` refers to this plan by its number, so a change of id must be made there too.
 */
const WIDE_SCOOTER_PLAN = plan({ id: 3, name: '車種優惠', minMinute: 6, minPrice: 18, normalRate: 3, stopRate: 0.5 });

/** Models with a rate of their own → its plan. */
export const MODEL_PLANS: Record<string, number> = { wgt: 3 };
/** Every fifth station has a rate of its own. */
export const planOfStation = (stationId: number) => (stationId % 5 === 0 ? STATION_PLAN : null);

/** Beyond the plan's minutes riders pay what the pages of both kinds of plan say. */
const BEYOND = { minMinute: 0, minPrice: 0, stopRate: 0.5 };

/**
 * The name is made from the minutes, so 300 gives '300 分鐘月用量'. `BEYOND` sets the minimum time and
 * price to 0, leaving 2.4 as the rate.
 */
const monthly = (id: number, planMinutes: number, actualPayPrice: number, details: RidePlanDetails = {}) =>
  plan(
    {
      id,
      name: `${planMinutes} 分鐘月用量`,
      planMinutes,
      actualPayPrice,
      ...BEYOND,
      normalRate: 2.4,
    },
    details,
  );
/**
 * Sold by the hour but stored in minutes: 3 hours become 180.
 */
const hourly = (id: number, hours: number, actualPayPrice: number) =>
  plan(
    {
      id,
      name: `${hours} 小時悠遊券`,
      planMinutes: hours * 60,
      actualPayPrice,
      ...BEYOND,
      normalRate: 1,
    },
    { isHourly: true },
  );

/** No longer sold, but some riders still have one. */
const oldRent = (id: number, name: string, planMinutes: number, actualPayPrice: number) =>
  plan(
    { id, name, planMinutes, actualPayPrice, minMinute: 30, minPrice: 0, normalRate: 1.5, stopRate: 0.5 },
    { deprecated: true },
  );

/**
 * Ids must be unique, as lookups stop at the first match. The old rents stay in the list because
 * contracts 131 and 132 still point to them.
 */
export const ridePlans = [
  BASIC_PLAN,
  STATION_PLAN,
  WIDE_SCOOTER_PLAN,
  monthly(11, 150, 199),
  monthly(12, 300, 349, { isDefault: true, cardBanner: { title: '最多人選' } }),
  monthly(13, 600, 599),
  monthly(14, 60, 49, { cardBanner: { title: '限購一次' } }),
  hourly(21, 3, 129),
  hourly(22, 6, 199),
  oldRent(31, '299 月租', 0, 299),
  oldRent(32, '499 月租', 200, 499),
];

/** At least 1.6 dollars a minute, as the plan pages say. */
const TOP_UP: TopUpOption[] = [
  { id: 1, minutes: 30, price: 54 },
  { id: 2, minutes: 60, price: 102, tag: '推薦' },
  { id: 3, minutes: 120, price: 192 },
];

/**
 * Merging is shallow: a `descAttrs` passed in replaces the empty one whole. `satisfies` checks the
 * shape before it disappears into text.
 */
const contract = (id: number, itemId: number, details: ContractDetails = {}): ContractRecord => ({
  id,
  itemId,
  paymentType: 'Monthly',
  series: null,
  details: JSON.stringify({ installments: 1, descAttrs: {}, ...details } satisfies ContractDetails),
});

/**
 * The two old rents are hidden and name 112 as the contract to convert to.
 */
export const contracts = [
  contract(111, 11, { topUp: TOP_UP }),
  contract(112, 12, { topUp: TOP_UP, descAttrs: { originalPrice: 399 } }),
  // The first contract of this plan is not on offer.
  contract(103, 13, { topUp: TOP_UP, descAttrs: { nickname: '內部專案', hidden: true } }),
  contract(113, 13, { topUp: TOP_UP }),
  contract(114, 14, { topUp: TOP_UP, maxPurchaseTimes: 1 }),
  contract(121, 21, { descAttrs: { nickname: '3 小時' } }),
  contract(122, 22, { descAttrs: { nickname: '6 小時' } }),
  contract(131, 31, { installments: 3, convertContractId: 112, descAttrs: { hidden: true } }),
  contract(132, 32, { installments: 1, convertContractId: 112, descAttrs: { hidden: true } }),
];
/**
 * These are ids of contracts, not of plans. Being listed is not the whole answer: 103 is here, yet
 * its details mark it as hidden.
 */
export const PLANS_ON_OFFER = [111, 112, 103, 113, 114, 121, 122];

export const contractById = (id: number) => contracts.find((candidate) => candidate.id === id);
/**
 * 132 leads to plan 32. For an unknown contract `itemId` is undefined, which equals no plan's id,
 * so the result is undefined as well.
 */
export const planOfContract = (id: number) => ridePlans.find((candidate) => candidate.id === contractById(id)?.itemId);
/**
 * Parses anew on each call, so changing the result leaves the record as it was.
 */
export const contractDetails = (record: ContractRecord): ContractDetails => JSON.parse(String(record.details));
