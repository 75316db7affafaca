/*
 * Maps each screen name of the plans area to a function that loads its component on demand.
 * Nothing is imported until a loader is called; the loader then resolves to the component itself,
 * and a failed import rejects to the caller. The folders follow the rider's way through a plan:
 * choosing, purchasing, changing the next period, leaving, and the old plans.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Ride plans and contracts. */
export const plansScreens = {
  // The modules export their component by name, so each loader picks it from the module. A renamed
  // export has to be changed here as well.
  [S.PLAN_LIST_SCREEN]: () => import('./choice/RidePlanListScreen').then((module) => module.RidePlanListScreen),
  [S.PLAN_SCREEN]: () => import('./choice/RidePlanScreen').then((module) => module.RidePlanScreen),
  // The path stays a literal in each loader, because the bundler has to find the module when it
  // builds; a path put together at run time could not be resolved.
  [S.INTRO_HOURLY_RIDE_PLAN_SCREEN]: () =>
    import('./choice/HourlyRidePlanScreen').then((module) => module.HourlyRidePlanScreen),
  [S.PURCHASE_CONTRACT_SCREEN]: () =>
    import('./purchase/PurchaseContractScreen').then((module) => module.PurchaseContractScreen),
  // The outcome of a purchase has screens of its own, each loaded apart from the checkout, so
  // opening the checkout doesn't evaluate them through this map.
  [S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN]: () =>
    import('./purchase/SuccessfulPurchaseContractScreen').then((module) => module.SuccessfulPurchaseContractScreen),
  [S.FAIL_PURCHASE_CONTRACT_SCREEN]: () =>
    import('./purchase/FailPurchaseContractScreen').then((module) => module.FailPurchaseContractScreen),
  // Not the same as the failed purchase above: this name has its own module and component.
  [S.FAILED_CHECKOUT_SCREEN]: () =>
    import('./purchase/FailedCheckoutScreen').then((module) => module.FailedCheckoutScreen),
  [S.UPGRADE_PURCHASE_CONTRACT_SCREEN]: () =>
    import('./purchase/UpgradePurchaseContractScreen').then((module) => module.UpgradePurchaseContractScreen),
  [S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN]: () =>
    import('./purchase/SuccessfulUpgradePurchaseContractScreen').then(
      (module) => module.SuccessfulUpgradePurchaseContractScreen,
    ),
  [S.TOP_UP_MINUTES_SCREEN]: () => import('./purchase/TopUpMinutesScreen').then((module) => module.TopUpMinutesScreen),
  [S.PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN]: () =>
    import('./purchase/PurchaseContractTopUpMinutesCheckoutScreen').then(
      (module) => module.PurchaseContractTopUpMinutesCheckoutScreen,
    ),
  // The key says CHECKOUT but the module and the component don't, so a search for one name won't
  // find the other.
  [S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN]: () =>
    import('./purchase/SuccessfulPurchaseContractTopUpMinutesScreen').then(
      (module) => module.SuccessfulPurchaseContractTopUpMinutesScreen,
    ),
  // A coupon for a renewal lives with the purchases, not with the next-period screens below.
  [S.APPLY_COUPON_TO_AUTO_RENEW_CONTRACT_SCREEN]: () =>
    import('./purchase/ApplyCouponToAutoRenewContractScreen').then(
      (module) => module.ApplyCouponToAutoRenewContractScreen,
    ),
  [S.ALTER_NEXT_RIDE_PLAN_SCREEN]: () =>
    import('./next/AlterNextRidePlanScreen').then((module) => module.AlterNextRidePlanScreen),
  [S.PAUSE_CONTRACT_SCREEN]: () => import('./next/PauseContractScreen').then((module) => module.PauseContractScreen),
  // The key speaks of a list, while the component is ChangeRidePlanScreen. Navigation uses the
  // key, so the component can be renamed without touching the callers.
  [S.CHANGE_PLAN_LIST_SCREEN]: () =>
    import('./next/ChangeRidePlanScreen').then((module) => module.ChangeRidePlanScreen),
  [S.SAVED_COMMUTING_TIME_SCREEN]: () =>
    import('./next/SavedCommutingTimeScreen').then((module) => module.SavedCommutingTimeScreen),
  [S.ACQUIRE_STOP_CANCEL_AUTO_RENEW_CONTRACT_COUPON_SCREEN]: () =>
    import('./next/AcquireStopCancelAutoRenewContractCouponScreen').then(
      (module) => module.AcquireStopCancelAutoRenewContractCouponScreen,
    ),
  [S.TERMINATION_CONTRACT_SURVEY_SCREEN]: () =>
    import('./leaving/TerminationContractSurveyScreen').then((module) => module.TerminationContractSurveyScreen),
  // Check and checkout are two steps with nearly the same name: this one loads the check, the next
  // one the checkout.
  [S.LIQUIDATED_DAMAGES_CHECK_SCREEN]: () =>
    import('./leaving/LiquidatedDamagesCheckScreen').then((module) => module.LiquidatedDamagesCheckScreen),
  [S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN]: () =>
    import('./leaving/LiquidatedDamagesCheckoutScreen').then((module) => module.LiquidatedDamagesCheckoutScreen),
  [S.TERMINATION_CONTRACT_SCREEN]: () =>
    import('./leaving/TerminationContractScreen').then((module) => module.TerminationContractScreen),
  [S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN]: () =>
    import('./leaving/SuccessfulHandledContractScreen').then((module) => module.SuccessfulHandledContractScreen),
  [S.APPLY_CONTRACT_REFUND_SCREEN]: () =>
    import('./leaving/ApplyContractRefundScreen').then((module) => module.ApplyContractRefundScreen),
  // Only the key carries the word DEPRECATED; the component is plain ContractBillScreen.
  [S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN]: () =>
    import('./oldPlan/ContractBillScreen').then((module) => module.ContractBillScreen),
  [S.CONTRACT_BILL_CHECKOUT_SCREEN]: () =>
    import('./oldPlan/ContractBillCheckoutScreen').then((module) => module.ContractBillCheckoutScreen),
  [S.SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN]: () =>
    import('./oldPlan/SuccessfulContractBillCheckoutScreen').then(
      (module) => module.SuccessfulContractBillCheckoutScreen,
    ),
  [S.MANAGE_PLAN_QUALIFICATION_SCREEN]: () =>
    import('./oldPlan/ManagePlanQualificationScreen').then((module) => module.ManagePlanQualificationScreen),
  [S.MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN]: () =>
    import('./oldPlan/MonthlySubscriptionInstructionScreen').then(
      (module) => module.MonthlySubscriptionInstructionScreen,
    ),
  [S.SWITCH_PLAN_NOTICE_SCREEN]: () =>
    import('./oldPlan/SwitchPlanNoticeScreen').then((module) => module.SwitchPlanNoticeScreen),
  // The conversion of a contract has its checkout here among the old plans, not in the purchase
  // folder.
  [S.CONVERT_CONTRACT_CHECKOUT_SCREEN]: () =>
    import('./oldPlan/ConvertContractCheckoutScreen').then((module) => module.ConvertContractCheckoutScreen),
  [S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN]: () =>
    import('./oldPlan/SuccessfulConvertContractCheckoutScreen').then(
      (module) => module.SuccessfulConvertContractCheckoutScreen,
    ),
} satisfies ScreenLoaders;
