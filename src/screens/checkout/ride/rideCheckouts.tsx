/*
 * Describes the ride checkout pages in one table keyed by screen name: each row holds a page's
 * title and flags, and functions that turn the facts of a ride into a checkout kind, an event
 * payload and the route to open after success or refusal. The facts come in complete from the
 * caller, so nothing here loads or keeps state. `rideCheckoutOf` picks the row, and `rideFieldsOf`
 * asks that row for its kind and lets the matching view model build the rows of the page. Rides
 * under a plan share one row, whose kind depends on the plan and on whether a contract was found.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { CheckoutFieldGroup, CheckoutFieldRow } from '@/models/checkout/fieldGroup';
import { planOfRide, type RideToPay } from '@/models/checkout/rideToPay';
import type { DiscountInfo } from '@/models/coupon';
import type { MachineType } from '@/models/records/machine';
import type { CheckoutReply } from '@/models/records/payment';
import type { RideBill } from '@/models/records/rideBill';
import { RidePlan } from '@/models/ridePlan';
import type { User } from '@/models/user';
import type { UserContract } from '@/models/userContract';
import type { UserCoupon } from '@/models/userCoupon';
import { routeTo, type ScreenRoute } from '@/navigation/screenParams';
import { type CheckoutKind, CheckoutViewModel } from '../kinds/CheckoutViewModel';

/** All that is known of a ride that is about to be paid. */
export type RideFacts = {
  ride: RideToPay;
  user: User;
  /** As it was before its coupon. */
  originalBill: RideBill;
  /** As the rows show it. */
  bill: RideBill;
  /**
   * Reported as `cost` by the normal and the unpaid page. The free page reports 0 instead, and the
   * plan page reports no cost.
   */
  billCost: number;
  couponDiscount: DiscountInfo | null;
  usedRavoCost: number;
  userCoupon: UserCoupon | null;
  /** That the ride ran under. */
  userContract: UserContract | null;
  ridePlanInfoField: CheckoutFieldRow;
  couponCheckoutField: CheckoutFieldRow | undefined;
  couponDiscountField: CheckoutFieldRow;
  ravoCoinsCheckoutField: CheckoutFieldRow;
  inArrearsRavoCoinsField: CheckoutFieldRow;
  ridePlanRemainingMinutesField: CheckoutFieldRow;
};

/**
 * Narrows the kinds to those whose name ends in `RIDE_CHECKOUT`, so a row that returns the kind of
 * another checkout doesn't compile.
 */
type RideCheckoutKind = Extract<CheckoutKind, `${string}RIDE_CHECKOUT`>;

/** What one ride checkout has of its own. */
type RideCheckoutRow = {
  title: string;
  /** Nothing is charged, no coupon counts. */
  isFree?: true;
  /** Where the rider comes from the history, no photo is asked for; `never` also where they don't. */
  photoCard: 'always' | 'unlessHidden' | 'never';
  hasAlwaysWayBack?: true;
  kind: (facts: RideFacts) => RideCheckoutKind;
  /** Events are made of it. */
  payload: (facts: RideFacts) => object;
  paid: (facts: RideFacts, receipt: CheckoutReply) => ScreenRoute;
  refused: (facts: RideFacts, failedReason: unknown) => ScreenRoute;
};

/**
 * Asks for nothing but `ride`, so it can be called before the other facts are known.
 */
export const isOldPlan = ({ ride }: Pick<RideFacts, 'ride'>) => new RidePlan(planOfRide(ride)).isDeprecatedRidePlan;

/** A contract that can't be found keeps nobody from paying: what only it could tell is left out. */
function kindOfPlanRide(facts: RideFacts) {
  const { userContract } = facts;
  // Old plans are settled first, so the hourly check below never decides about one. Without a
  // contract an old plan is shown as a monthly one, which keeps the page payable.
  if (isOldPlan(facts)) {
    return userContract ? 'SCOOTER_DEPRECATED_CONTRACT_RIDE_CHECKOUT' : 'SCOOTER_MONTHLY_CONTRACT_RIDE_CHECKOUT';
  }
  // A plan that is neither old nor hourly gets the monthly kind, with or without a contract.
  if (!new RidePlan(planOfRide(facts.ride)).isHourlyRidePlan) return 'SCOOTER_MONTHLY_CONTRACT_RIDE_CHECKOUT';
  // An hourly ride whose contract is missing falls back to the kind of the plain checkout.
  return userContract ? 'SCOOTER_HOURLY_CONTRACT_RIDE_CHECKOUT' : 'RIDE_CHECKOUT';
}

const typeOf = ({ ride }: RideFacts) => (ride.isUnpaidBill ? 'unpaid' : 'normal');
/**
 * Null without a contract, whereas the coupon id below is undefined without a coupon.
 */
const contractIdOf = ({ userContract }: RideFacts) => userContract?.contractId ?? null;
const couponIdOf = ({ userCoupon }: RideFacts) => userCoupon?.coupon.id;

/** For problem reports, which name the ride of the page that they were opened from. */
export type PageOfRide = { rentalLogId?: number; machineType?: MachineType };
const rideOf = ({ ride }: RideFacts): PageOfRide => ({ rentalLogId: ride.id, machineType: ride.type });

/**
 * `satisfies` checks each row without widening the type of the table; `keyof typeof` below needs
 * that to yield the screen names instead of any string.
 */
const RIDE_CHECKOUTS = {
  [S.RAVO_CHECKOUT_SCREEN]: {
    title: '結帳',
    photoCard: 'always',
    kind: () => 'RIDE_CHECKOUT',
    payload: (facts) => ({ type: 'normal', couponId: couponIdOf(facts), cost: facts.billCost }),
    // Passes on the bill from before the coupon, next to the result of the payment. A reply
    // without a result becomes an empty object, so the next page needs no null check.
    paid: (facts, { result }) =>
      routeTo(S.SUCCESSFUL_CHECKOUT_SCREEN, { ...rideOf(facts), bill: facts.originalBill, checkoutBill: result ?? {} }),
    // Of the four refusals this one alone sends `rentalCheckout`.
    refused: (facts, failedReason) =>
      routeTo(S.FAIL_CHECKOUT_SCREEN, { ...rideOf(facts), failedReason, rentalCheckout: true }),
  },
  [S.RAVO_CHECKOUT_UNPAID_SCREEN]: {
    title: '未完成結帳',
    photoCard: 'never',
    hasAlwaysWayBack: true,
    kind: () => 'UNPAID_RIDE_CHECKOUT',
    payload: (facts) => ({ type: 'unpaid', couponId: couponIdOf(facts), cost: facts.billCost }),
    // Here the bill goes on as the rows showed it, not as it was before its coupon.
    paid: (facts, { result }) =>
      routeTo(S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN, { ...rideOf(facts), bill: facts.bill, checkoutBill: result ?? {} }),
    refused: (facts, failedReason) => routeTo(S.FAIL_UNPAID_CHECKOUT_SCREEN, { ...rideOf(facts), failedReason }),
  },
  [S.SPECIAL_CHECKOUT_SCREEN]: {
    title: '結帳',
    isFree: true,
    photoCard: 'unlessHidden',
    kind: () => 'SPECIAL_SCOOTER_RIDE_CHECKOUT',
    // The cost is a fixed 0 and `billCost` isn't read, in keeping with `isFree`.
    payload: (facts) => ({ type: '1 minutes', contractId: contractIdOf(facts), cost: 0 }),
    paid: (facts) => routeTo(S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN, { ...rideOf(facts), bill: facts.ride.bill }),
    refused: (facts, failedReason) => routeTo(S.FAIL_SPECIAL_CHECKOUT_SCREEN, { ...rideOf(facts), failedReason }),
  },
  [S.RIDE_PLAN_CHECKOUT_SCREEN]: {
    title: '結帳',
    photoCard: 'unlessHidden',
    kind: kindOfPlanRide,
    payload: (facts) => ({ type: typeOf(facts), contractId: contractIdOf(facts), couponId: couponIdOf(facts) }),
    paid: (facts) =>
      routeTo(S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN, {
        ...rideOf(facts),
        checkoutBill: facts.bill,
        isUnpaidBill: facts.ride.isUnpaidBill,
      }),
    refused: (facts, failedReason) => routeTo(S.FAILED_RIDE_PLAN_CHECKOUT_SCREEN, { ...rideOf(facts), failedReason }),
  },
} satisfies Record<string, RideCheckoutRow>;

export type RideCheckoutName = keyof typeof RIDE_CHECKOUTS;
/**
 * Returns the row under its general type, so that callers can read flags such as `isFree` on a row
 * that doesn't set them.
 */
export const rideCheckoutOf = (name: RideCheckoutName): RideCheckoutRow => RIDE_CHECKOUTS[name];

export function rideFieldsOf(name: RideCheckoutName, facts: RideFacts): CheckoutFieldGroup[] {
  // The view model supplies a `Fields` class for the kind; it is built from the same facts, and
  // its `value` is the finished list of groups.
  const { Fields } = CheckoutViewModel.create(rideCheckoutOf(name).kind(facts));
  return new Fields(facts).value;
}
