/*
 * Turns the pricing of a ride into a label, short price texts and colours. The constructor brings
 * partial pricing into one shape, with null for a missing price and false for a missing flag, and
 * the getters rely on that shape. The factory picks a class by machine type or model: scooters
 * show the pricing passed in, two models bring fixed prices, and one words its text differently.
 */
import { MachineConstants } from '@/constants/machines';
import { Colors } from '@/styles/colors';
import { readJson } from './jsonField';
import type { PossibleRidePlan, RidePlanDetails } from './records/plan';
import { RidePlan } from './ridePlan';

export const RIDE_PLAN_TYPE = { NO_RIDE_PLAN: 'NO_RIDE_PLAN', MONTHLY: 'MONTHLY', HOURLY: 'HOURLY' } as const;
export const RIDE_PLAN_TYPE_MAP: Record<keyof typeof RIDE_PLAN_TYPE, string> = {
  NO_RIDE_PLAN: '散租',
  MONTHLY: '月用量',
  HOURLY: '悠遊券',
};

const defaultDetails: RidePlanDetails = { typeName: null, isSpecificDiscountType: false, isHourly: false };

/** The pricing that applies to a ride, as short texts: a station's rate, a model's, or that of a bill. */
export class RidePlanBillingInfo {
  readonly isSpecialReturnWithoutAnyPayment: boolean;
  readonly ridePlan;
  readonly ridePlanStat;
  protected readonly plan: RidePlan;

  constructor(
    readonly vehicleType?: string,
    pricing: PossibleRidePlan | null = {},
  ) {
    // The parameter's default covers undefined but not null, hence the second fallback.
    const { ridePlan, ridePlanStat } = pricing ?? {};
    this.isSpecialReturnWithoutAnyPayment = pricing?.isSpecialReturnWithoutAnyPayment ?? false;
    // `??` keeps a price of 0 and turns a missing one into null, the one value that
    // isBillingIntroValid takes for absent.
    this.ridePlan = {
      id: ridePlan?.id || null,
      minMinute: ridePlan?.minMinute ?? null,
      minPrice: ridePlan?.minPrice ?? null,
      normalRate: ridePlan?.normalRate ?? null,
      stopRate: ridePlan?.stopRate ?? null,
      planMinutes: ridePlan?.planMinutes ?? null,
      details: readJson<RidePlanDetails>(ridePlan?.details, defaultDetails),
    };
    this.ridePlanStat = {
      isFromContract: ridePlanStat?.isFromContract ?? false,
      isFromPassport: ridePlanStat?.isFromPassport ?? false,
      isFromDiscount: ridePlanStat?.isFromDiscount ?? false,
      isFromRentalStation: ridePlanStat?.isFromRentalStation ?? false,
      isFromScooterModel: ridePlanStat?.isFromScooterModel ?? false,
    };
    // Built from the normalised copy, so its questions about hourly or deprecated plans are
    // answered from the same details as the label. Missing plan minutes, null above, count as 0 in
    // it.
    this.plan = new RidePlan(this.ridePlan);
  }

  get id() {
    return this.ridePlan.id;
  }

  get isBillingIntroValid() {
    const { minMinute, minPrice, normalRate } = this.ridePlan;
    // The stop rate is not asked for: without it the price texts can still be written, and
    // turnOffIntro checks it by itself.
    return minMinute !== null && minPrice !== null && normalRate !== null;
  }

  get billingIntro() {
    // Both wordings are put together before the prices are checked. With a missing price they
    // would contain the word null, but introOf then returns an empty text instead.
    const { minMinute, minPrice, normalRate } = this.ridePlan;
    return this.introOf({
      hourly: `${this.plan.planHours} 小時內自由借還，之後每分鐘 ${normalRate} 元`,
      plain: `${minMinute} 分鐘內 ${minPrice} 元，之後每分鐘 ${normalRate} 元`,
    });
  }

  get shortBillingIntro() {
    const { minMinute, minPrice, normalRate } = this.ridePlan;
    return this.introOf({
      hourly: `${this.plan.planHours} 小時內自由借還，後續 ${normalRate} 元`,
      plain: `前 ${minMinute} 分鐘 ${minPrice} 元，後續 ${normalRate} 元`,
    });
  }

  /**
   * The order matters. Missing prices end it first, even for a free return; the free return then
   * outranks any contract. Without a contract the plain wording applies. Under one, an hourly pass
   * names its hours, an old rent keeps the plain wording, and what is left is a monthly plan
   * without a starting price.
   */
  private introOf({ hourly, plain }: { hourly: string; plain: string }) {
    if (!this.isBillingIntroValid) return '';
    if (this.isSpecialReturnWithoutAnyPayment) return '一分鐘內歸還免付費';
    if (!this.ridePlanStat.isFromContract) return plain;
    if (this.plan.isHourlyRidePlan) return hourly;
    return this.plan.isDeprecatedRidePlan ? plain : `免起步價，每分鐘 ${this.ridePlan.normalRate} 元`;
  }

  get turnOffIntro() {
    // Asked before any price, unlike in introOf, so a free return without prices still gets this
    // text.
    if (this.isSpecialReturnWithoutAnyPayment) return '一分鐘內歸還免付費';
    const { stopRate } = this.ridePlan;
    // A stop rate of 0 is still written out; null gives an empty text.
    return stopRate === null ? '' : `臨停以每分鐘 ${stopRate} 元計費`;
  }

  /** The rate's label. */
  get type() {
    const { isFromDiscount, isFromContract, isFromPassport, isFromScooterModel, isFromRentalStation } =
      this.ridePlanStat;
    // The first match wins, and several flags may be set at once. A free return and a coupon
    // outrank the plan's own typeName, which in turn outranks the general labels for contract,
    // campus pass, model and station.
    if (this.isSpecialReturnWithoutAnyPayment) return '一分鐘歸還';
    if (isFromDiscount) return '優惠券費率';
    if (this.ridePlan.details.typeName) return this.ridePlan.details.typeName;
    if (isFromContract) {
      if (this.plan.isHourlyRidePlan) return RIDE_PLAN_TYPE_MAP.HOURLY;
      return this.plan.isDeprecatedRidePlan ? '方案費率' : '散儲費率';
    }
    if (isFromPassport) return '校園優惠';
    if (isFromScooterModel) return '車種優惠';
    if (isFromRentalStation) return '站點優惠';
    return '一般費率';
  }

  /**
   * Highlights a rate that comes from somewhere special; the general rate stays grey.
   */
  get typeColorStyle() {
    return this.isFromSpecificBilling
      ? { background: Colors.PRIMARY_1_OPACITY20, text: Colors.PRIMARY_2 }
      : { background: Colors.LIGHT_GRAY, text: Colors.TEXT_GRAY };
  }

  get infoTextColorStyle() {
    const { isFromDiscount, isFromContract } = this.ridePlanStat;
    const isHourlyContract = isFromContract && this.plan.isHourlyRidePlan;
    // Narrower than isFromSpecificBilling: a monthly contract, a campus pass, a model or a station
    // rate keeps the black text.
    const isSpecial = this.isSpecialReturnWithoutAnyPayment || isFromDiscount || isHourlyContract;
    return isSpecial ? Colors.PRIMARY_2 : Colors.TEXT_BLACK;
  }

  get isFromSpecificBilling() {
    // Looks at the values of ridePlanStat, so a flag added to that object in the constructor
    // counts here without further change.
    const isFromSomewhere = Object.values(this.ridePlanStat).some(Boolean);
    return isFromSomewhere || !!this.ridePlan.details.isSpecificDiscountType || this.isSpecialReturnWithoutAnyPayment;
  }
}

export class ScooterRidePlanBillingIntro extends RidePlanBillingInfo {}

/**
 * Takes no arguments, so the type and pricing that the factory passes are ignored. With no flags
 * and no typeName the label is the general one: the first 6 minutes cost 12, each later one 2.
 */
export class VehicleEM100RidePlanBillingIntro extends RidePlanBillingInfo {
  constructor() {
    super(undefined, { ridePlan: { minMinute: 6, minPrice: 12, normalRate: 2, stopRate: 0.6 } });
  }
}

/**
 * Fixed in the same way, with 9 for the first 6 minutes and 1.5 for each later one.
 */
export class VehicleEM25RidePlanBillingIntro extends RidePlanBillingInfo {
  constructor() {
    super(undefined, { ridePlan: { minMinute: 6, minPrice: 9, normalRate: 1.5, stopRate: 0.5 } });
  }
}

/**
 * Replaces the price texts and so bypasses introOf: contract and free return do not change the
 * wording here. The label, the parking text and the colours still come from the base class.
 */
export class VehicleIE125RidePlanBillingIntro extends RidePlanBillingInfo {
  override get billingIntro() {
    if (!this.isBillingIntroValid) return '';
    const { minMinute, minPrice, normalRate, stopRate } = this.ridePlan;
    // Without a stop rate the parking part is left out and the riding rate ends the line.
    const parking = stopRate === null ? '' : `、臨停 ${stopRate} 元`;
    return `${minMinute} 分鐘內 ${minPrice} 元\n之後每分鐘騎乘 ${normalRate} 元${parking}`;
  }

  override get shortBillingIntro() {
    // Reads the getter above, so the two texts cannot drift apart.
    return this.billingIntro;
  }
}

/**
 * Constructors without parameters fit this type too, which lets the models with fixed prices stand
 * beside those that take a pricing.
 */
const INTROS: Record<string, new (type?: string, pricing?: PossibleRidePlan | null) => RidePlanBillingInfo> = {
  [MachineConstants.SCOOTER]: ScooterRidePlanBillingIntro,
  [MachineConstants.SCOOTER_VEHICLE_MODEL]: ScooterRidePlanBillingIntro,
  [MachineConstants.SCOOTER_WGT]: ScooterRidePlanBillingIntro,
  [MachineConstants.SCOOTER_C5]: ScooterRidePlanBillingIntro,
  [MachineConstants.SCOOTER_103PG]: ScooterRidePlanBillingIntro,
  [MachineConstants.EM100]: VehicleEM100RidePlanBillingIntro,
  [MachineConstants.EM25]: VehicleEM25RidePlanBillingIntro,
  [MachineConstants.IE125]: VehicleIE125RidePlanBillingIntro,
};

/** By machine type or model. Any other gives an intro whose price texts are empty. */
export function ridePlanBillingIntroFactory(typeOrModel?: string | null, pricing?: PossibleRidePlan | null) {
  // A missing type is looked up as an empty key. When no class is found, the base class is made
  // without the pricing, so a rate passed along with an unlisted type is not shown.
  const Intro = INTROS[typeOrModel ?? ''];
  return Intro ? new Intro(typeOrModel ?? undefined, pricing) : new RidePlanBillingInfo();
}
