/*
 * Maps the names of the checkout screens to functions that import a screen's module when called
 * and resolve to its component. Names that share a function share a component, so the route is
 * what tells such pages apart. A screen that is added to a ride checkout's routes needs an entry
 * here as well.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** One component: what differs stands in a table. */
const rideCheckout = () => import('./ride/RideCheckoutScreen').then((module) => module.RideCheckoutScreen);

/**
 * Shared by the four pages that a refused ride payment leads to.
 */
const failedCheckout = () => import('./ride/FailCheckoutScreen').then((module) => module.FailCheckoutScreen);

/**
 * Binding a card and editing one open the same component.
 */
const cardBinding = () => import('./cards/RavoCardBindingScreen').then((module) => module.RavoCardBindingScreen);

/** Ways to pay, and paying for rides and fines. */
export const checkoutScreens = {
  [S.RAVO_CHECKOUT_SCREEN]: rideCheckout,
  [S.RAVO_CHECKOUT_UNPAID_SCREEN]: rideCheckout,
  [S.SPECIAL_CHECKOUT_SCREEN]: rideCheckout,
  [S.RIDE_PLAN_CHECKOUT_SCREEN]: rideCheckout,
  [S.SUCCESSFUL_CHECKOUT_SCREEN]: () =>
    import('./ride/SuccessfulCheckoutScreen').then((module) => module.SuccessfulCheckoutScreen),
  // Takes another export from the module of the entry above; a module that is already loaded isn't
  // evaluated again.
  [S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN]: () =>
    import('./ride/SuccessfulCheckoutScreen').then((module) => module.SuccessfulUnpaidCheckoutScreen),
  [S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN]: () =>
    import('./ride/SpecialCheckoutSuccessScreen').then((module) => module.SpecialCheckoutSuccessScreen),
  [S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN]: () =>
    import('./ride/SuccessfulCheckoutRidePlanScreen').then((module) => module.SuccessfulCheckoutRidePlanScreen),
  [S.FAIL_CHECKOUT_SCREEN]: failedCheckout,
  [S.FAIL_UNPAID_CHECKOUT_SCREEN]: failedCheckout,
  [S.FAIL_SPECIAL_CHECKOUT_SCREEN]: failedCheckout,
  [S.FAILED_RIDE_PLAN_CHECKOUT_SCREEN]: failedCheckout,
  // A fine has its own pair of pages, one to pay it and one for success, and shares none with the
  // rides.
  [S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN]: () =>
    import('./fine/SuspendedImposeFineCheckoutScreen').then((module) => module.SuspendedImposeFineCheckoutScreen),
  [S.SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN]: () =>
    import('./fine/SuccessfulSuspendedImposeFineCheckoutScreen').then(
      (module) => module.SuccessfulSuspendedImposeFineCheckoutScreen,
    ),
  [S.RAVO_CARD_BINDING_SCREEN]: cardBinding,
  [S.RAVO_CARD_EDITING_SCREEN]: cardBinding,
  [S.PAY_SETTING_SCREEN]: () => import('./payment/PaySettingScreen').then((module) => module.PaySettingScreen),
  [S.PAYMENT_METHOD_SETTING_SCREEN]: () =>
    import('./PaymentMethodSettingScreen').then((module) => module.PaymentMethodSettingScreen),
} satisfies ScreenLoaders;
