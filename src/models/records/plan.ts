export type RidePlanDetails = {
  /** An older monthly-rent plan. */
  deprecated?: boolean;
  /** An hourly pass. */
  isHourly?: boolean;
  /** Rate label in place of the app's own. */
  typeName?: string | null;
  isSpecificDiscountType?: boolean;
  /** Selected first in the catalogue. */
  isDefault?: boolean;
  cardBanner?: { title?: string };
};

export type RidePlanRecord = {
  id?: number | null;
  name?: string;
  /** JSON text of `RidePlanDetails`, or already read. */
  details?: string | RidePlanDetails | null;
  /** JSON text. */
  description?: string | Record<string, unknown> | null;
  planMinutes?: number | null;
  minMinute?: number | null;
  minPrice?: number | null;
  normalRate?: number | null;
  stopRate?: number | null;
  actualPayPrice?: number | null;
  isActive?: boolean;
  isVisible?: boolean;
};

/** The rider's allowance out of one plan period. */
export type UserRidePlanRecord = {
  id?: number | null;
  userContractId?: number | null;
  remainingMinutes?: number | null;
  discountPrice?: number | null;
  startDate?: string | null;
  endDate?: string | null;
  ridePlan?: RidePlanRecord | null;
};

/** Where a rate comes from. */
export type RidePlanStat = {
  isFromContract?: boolean;
  isFromPassport?: boolean;
  isFromDiscount?: boolean;
  isFromRentalStation?: boolean;
  isFromScooterModel?: boolean;
};

/** What a station's rates answer; `scooterModelRidePlan` leads from a model to a plan's id. */
export type StationRidePlanReply = {
  possibleRidePlan?: PossibleRidePlan | null;
  basicRidePlan?: RidePlanRecord | null;
  scooterModelRidePlan?: Record<string, number> | null;
};

/** A rate and where it comes from: of a station, a model or a ride's bill. */
export type PossibleRidePlan = {
  ridePlan?: RidePlanRecord | null;
  ridePlanStat?: RidePlanStat | null;
  isSpecialReturnWithoutAnyPayment?: boolean;
  userCoupon?: unknown;
};
