import type { RidePlanBillingInfo } from '@/models/ridePlanBilling';

const RIDE_PLAN_TYPES = {
  ORIGINAL: 'ORIGINAL',
  SPECIAL: 'SPECIAL',
  VEHICLE_MODEL: 'VEHICLE_MODEL',
  RENTAL_STATION: 'RENTAL_STATION',
} as const;
export type RidePlanType = keyof typeof RIDE_PLAN_TYPES;

/** Which rate a rider is told of when several apply: their own, then that of a model, then that of the station. */
export class RidePlanPriorityMeasurer {
  constructor(
    readonly ridePlan: Pick<RidePlanBillingInfo, 'ridePlanStat'>,
    readonly vehicleModelRidePlans: readonly unknown[],
  ) {}

  static getRidePlanTypes() {
    return RIDE_PLAN_TYPES;
  }

  get isSpecialRidePlan() {
    const { isFromContract, isFromPassport, isFromDiscount } = this.ridePlan.ridePlanStat;
    return isFromContract || isFromPassport || isFromDiscount;
  }

  get state(): RidePlanType {
    if (this.isSpecialRidePlan) return 'SPECIAL';
    if (this.vehicleModelRidePlans.length > 0) return 'VEHICLE_MODEL';
    return this.ridePlan.ridePlanStat.isFromRentalStation ? 'RENTAL_STATION' : 'ORIGINAL';
  }
}
