/*
 * Wraps the records of a pricing package and of a rider's allowance from it, filling in defaults
 * so that readers meet no missing fields. The allowance holds its package and measures the minutes
 * left against the package's minutes. Contracts and rides are not stored but handed in, to tell
 * whether the current period is a gift and what the contract saved.
 */
import { jsonField } from './jsonField';
import { periodContains } from './period';
import type { RidePlanDetails, RidePlanRecord, UserRidePlanRecord } from './records/plan';
import type { RentalLog } from './rentalLog';
import type { UserContract } from './userContract';

const detailsOf = jsonField<RidePlanDetails>({});

/** A pricing package: plan minutes by the month, an hourly pass, or one of the old monthly rents. */
export class RidePlan {
  readonly id: number | null;
  readonly name: string;
  readonly details: string | RidePlanDetails;
  readonly planMinutes: number;
  readonly minPrice: number;
  /**
   * Null means that no rate is known, which differs from a rate of 0.
   */
  readonly normalRate: number | null;
  readonly actualPayPrice: number;

  constructor(record?: RidePlanRecord | null) {
    // `||` turns an id of 0 into null as well, while the amounts below use `??` and keep their 0.
    this.id = record?.id || null;
    this.name = record?.name ?? '';
    this.details = record?.details || '{}';
    this.planMinutes = record?.planMinutes ?? 0;
    this.minPrice = record?.minPrice ?? 0;
    this.normalRate = record?.normalRate ?? null;
    this.actualPayPrice = record?.actualPayPrice ?? 0;
  }

  get detailsObject(): RidePlanDetails {
    return detailsOf(this, this.details);
  }

  get isDeprecatedRidePlan() {
    return !!this.detailsObject.deprecated;
  }

  get isHourlyRidePlan() {
    return !!this.detailsObject.isHourly;
  }

  /** Old monthly rents count too. */
  get isMonthlyRidePlan() {
    return !this.isHourlyRidePlan;
  }

  get displayedDateFormat() {
    return this.isHourlyRidePlan ? 'YYYY/MM/DD HH:mm:ss' : 'YYYY/MM/DD';
  }

  get planHours() {
    // Not rounded: 180 minutes give 3, 90 give 1.5.
    return this.planMinutes / 60;
  }
}

/** The rider's allowance out of one plan period. */
export class UserRidePlan {
  readonly id: number | null;
  readonly userContractId: number | null;
  readonly remainingMinutes: number;
  readonly discountPrice: number;
  readonly startDate: string | null;
  readonly endDate: string | null;
  readonly ridePlan: RidePlan;

  constructor(record?: UserRidePlanRecord | null) {
    this.id = record?.id || null;
    this.userContractId = record?.userContractId || null;
    this.remainingMinutes = record?.remainingMinutes ?? 0;
    this.discountPrice = record?.discountPrice ?? 0;
    this.startDate = record?.startDate || null;
    this.endDate = record?.endDate || null;
    // A finished RidePlan is kept as the same object; a raw record or none at all is wrapped, so
    // ridePlan is never null.
    this.ridePlan = record?.ridePlan instanceof RidePlan ? record.ridePlan : new RidePlan(record?.ridePlan);
  }

  get isExistActivatedUserContract() {
    return !!this.userContractId;
  }

  get hasAlreadyUsedRidePlan() {
    // Any difference counts as use, also more minutes than the plan has.
    return this.remainingMinutes !== this.ridePlan.planMinutes;
  }

  get isAlreadyBelowStandard() {
    // Strictly less than a third: of 180 minutes, 59 left is below and 60 is not.
    return this.remainingMinutes < this.ridePlan.planMinutes / 3;
  }

  /** The period that runs now is a gift. */
  getIsGiftContract(userContract?: UserContract | null) {
    const now = new Date();
    // Searches by the present moment, so the answer can change between two reads when a period
    // ends.
    const running = userContract?.activateDatas.find(({ ridePlanDuration }) =>
      periodContains(ridePlanDuration ?? [], now),
    );
    return !!running?.isGift;
  }

  /** What the contract saved on the rides that used this allowance. A ride without both prices saved nothing. */
  getSavedCost(rentalLogs?: RentalLog[] | null) {
    return (rentalLogs ?? []).reduce((saved, { billObject: bill }) => {
      // Rides billed under another allowance, or not billed yet, leave the sum as it is.
      if (!bill || bill.userRidePlanId !== this.id) return saved;
      // The subtraction binds tighter than `||`: 120 without the contract and 80 with it add 40. A
      // missing price makes the difference NaN, which becomes 0 here; otherwise one such ride
      // would turn the whole sum into NaN.
      return saved + ((bill.rentalCostWithoutContract ?? Number.NaN) - (bill.rentalCost ?? Number.NaN) || 0);
    }, 0);
  }
}
