/*
 * Ties each kind of checkout to the parts it is made of: the fields to show, the estimate of the
 * bill and the hook that carries it out. KINDS is the one table behind this; the type of the
 * names, the map of names and the lookup all derive from it, so a new kind starts as an entry
 * there. The literal name passed to create decides which parts TypeScript lets the caller use.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import {
  PurchaseContractCheckoutEstimateBill,
  PurchaseContractTopUpMinutesCheckoutEstimateBill,
  RideCheckoutEstimateBill,
} from '@/models/checkout/estimateBill';
import { SuspendedImposeCheckoutFields } from '@/models/checkout/fineFields';
import * as Plan from '@/models/checkout/planFields';
import * as Ride from '@/models/checkout/rideFields';
import {
  useApplyCouponToNextAutoRenewContractAction,
  usePurchaseContractCheckoutAction,
  usePurchaseContractTopUpMinutesCheckoutAction,
  useUpgradeContractAction,
} from './planActions';
import { useRideCheckoutAction } from './useRideCheckoutAction';

/**
 * Spread into the ride kinds, which differ in their Fields alone; RIDE_CHECKOUT and
 * UNPAID_RIDE_CHECKOUT share even those.
 */
const ride = { EstimateBill: RideCheckoutEstimateBill, useCheckoutAction: useRideCheckoutAction };
const purchase = {
  EstimateBill: PurchaseContractCheckoutEstimateBill,
  useCheckoutAction: usePurchaseContractCheckoutAction,
};

/**
 * The bill is that of a purchase, but the action is its own: depending on the plan that is
 * running, it notes the next contract or buys at once.
 */
const nextPeriod = { EstimateBill: PurchaseContractCheckoutEstimateBill, useCheckoutAction: useUpgradeContractAction };

/** The parts of each kind of checkout, by its name. */
const KINDS = {
  RIDE_CHECKOUT: { Fields: Ride.RideCheckoutFields, ...ride },
  UNPAID_RIDE_CHECKOUT: { Fields: Ride.RideCheckoutFields, ...ride },
  SPECIAL_SCOOTER_RIDE_CHECKOUT: { Fields: Ride.SpecialScooterRideCheckoutFields, ...ride },
  SCOOTER_HOURLY_CONTRACT_RIDE_CHECKOUT: { Fields: Ride.ScooterHourlyContractRideCheckoutFields, ...ride },
  SCOOTER_MONTHLY_CONTRACT_RIDE_CHECKOUT: { Fields: Ride.ScooterMonthlyContractRideCheckoutFields, ...ride },
  SCOOTER_DEPRECATED_CONTRACT_RIDE_CHECKOUT: { Fields: Ride.ScooterDeprecatedContractRideCheckoutFields, ...ride },
  PURCHASE_HOURLY_CONTRACT_CHECKOUT: { Fields: Plan.PurchaseHourlyContractCheckoutFields, ...purchase },
  PURCHASE_MONTHLY_CONTRACT_CHECKOUT: { Fields: Plan.PurchaseMonthlyContractCheckoutFields, ...purchase },
  RESERVE_NEXT_MONTHLY_CONTRACT_CHECKOUT: { Fields: Plan.ReserveNextMonthlyContractCheckoutFields, ...nextPeriod },
  RESERVE_NEXT_MONTHLY_CONTRACT_FROM_DEPRECATED_CONTRACT_CHECKOUT: {
    Fields: Plan.ReserveNextMonthlyContractFromDeprecatedContractCheckoutFields,
    ...nextPeriod,
  },
  PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT: {
    Fields: Plan.PurchaseContractTopUpMinutesCheckoutFields,
    EstimateBill: PurchaseContractTopUpMinutesCheckoutEstimateBill,
    useCheckoutAction: usePurchaseContractTopUpMinutesCheckoutAction,
  },
  APPLY_COUPON_TO_NEXT_AUTO_RENEW_CONTRACT_CHECKOUT: {
    Fields: Plan.ApplyCouponToNextAutoRenewContractCheckoutFields,
    EstimateBill: PurchaseContractCheckoutEstimateBill,
    useCheckoutAction: useApplyCouponToNextAutoRenewContractAction,
  },
  SUSPENDED_IMPOSE_CHECKOUT: { Fields: SuspendedImposeCheckoutFields },
} as const;

export type CheckoutKind = keyof typeof KINDS;

/**
 * Maps each name to itself, as in RIDE_CHECKOUT: 'RIDE_CHECKOUT'. Object.fromEntries loses the
 * literal types; the cast puts them back, and holds because the entries come from the keys of
 * KINDS.
 */
const TYPES = Object.fromEntries(Object.keys(KINDS).map((kind) => [kind, kind])) as { [Kind in CheckoutKind]: Kind };

export const CheckoutViewModel = {
  getTypes: () => TYPES,

  /** There only a card is charged, or nothing at all. */
  getDisabledLinePayCheckoutScreens: (): string[] => [
    S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN,
    S.UPGRADE_PURCHASE_CONTRACT_SCREEN,
    S.CONTRACT_BILL_CHECKOUT_SCREEN,
    S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN,
    S.CONVERT_CONTRACT_CHECKOUT_SCREEN,
  ],

  // Gives just the parts the entry has: SUSPENDED_IMPOSE_CHECKOUT brings Fields alone, without
  // EstimateBill or useCheckoutAction.
  create<Kind extends CheckoutKind>(kind: Kind): (typeof KINDS)[Kind] {
    // The type binds only callers that are checked by the compiler; a plain string at run time
    // could be anything. Object.hasOwn also turns down inherited names such as toString, which
    // KINDS[kind] would find.
    if (!Object.hasOwn(KINDS, kind)) throw new Error(`have no checkout model type ${kind}`);
    // A shallow copy: replacing a part in it leaves the table as it is, while the classes and
    // hooks themselves are shared.
    return { ...KINDS[kind] };
  },
};
