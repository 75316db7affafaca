import type { UserCouponRecord } from './coupon';
import type { RidePlanRecord, RidePlanStat } from './plan';
import type { StationRecord } from './station';

/** Milliseconds. `oriDuration` counts when it is set and not 0. */
export type RideDuration = { duration?: number; oriDuration?: number };

export type RideCosts = {
  normalMinutes?: RideDuration;
  discountNormalMinutes?: RideDuration;
  stopMinutes?: RideDuration;
  discountStopMinutes?: RideDuration;
};

/** The ride's figures before the coupon that the bill already carries. */
export type BillBeforeCoupon = {
  rentalCost?: number;
  onCost?: number;
  offCost?: number;
  rentalDurationCeilMin?: number;
};

/**
 * What one ride costs: the reply of the bill requests and, as JSON text, the `bill` of a rental log.
 * Whole New Taiwan dollars and minutes. A missing number is absent, not 0.
 */
export type RideBill = {
  scooterRentalLogId?: number;
  /** The rental log of an e-motorbike ride. */
  rentalLogId?: number;
  imei?: string;
  ModemID?: string;
  /** Model code; `deviceTypeMap` turns it into a machine type. */
  deviceType?: string;
  rentalEndedAt?: string;
  rentalDurationCeilMin?: number;
  costPerMinDurationsAndCosts?: RideCosts;
  /** After the coupon, when the bill carries one. */
  rentalCost?: number;
  rentalCostWithoutContract?: number;
  onCost?: number;
  offCost?: number;
  ridePlan?: RidePlanRecord;
  ridePlanStat?: RidePlanStat;
  /** Returned within a minute: nothing to pay. */
  isSpecialReturnWithoutAnyPayment?: boolean;
  /** Ended by customer service. */
  isAdminReturn?: boolean;
  userContractId?: number | null;
  userRidePlanId?: number | null;
  remainingMinutesBeforeApplied?: number;
  remainingMinutesToBeAppliedToTotalTime?: number;
  remainingMinutesToBeAppliedToTotalTimeCeilMin?: number;
  userCoupon?: (UserCouponRecord & { propsToDetectUsable?: BillBeforeCoupon }) | null;
  /** The rider's coins; below 0 they are owed. */
  points?: number;
  initialStation?: Partial<StationRecord>;
  returnStation?: Partial<StationRecord>;
  /** Present once the ride has been checked out. */
  checkoutParams?: Record<string, unknown> | null;
  /** "linePay" when paid that way. */
  payType?: string;
  /** The card that paid. */
  cardType?: number;
  lastFour?: string;
};

export type EstimatedBillReply = RideBill & { error?: string };

export type BillQuery = {
  location?: { latitude: number; longitude: number };
  rentalEndedAt?: string | number | Date;
  userCouponId?: number | null;
};
