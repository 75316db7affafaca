// The index that screens import the writes of rides and contracts from.
export { useBookMachine, useCancelReservation } from './booking';
export {
  useCancelPausingUserContract,
  usePauseUserContract,
  useTakeStayCoupon,
  useUpgradeMonthlyContract,
} from './contractChanges';
export {
  useEstimatePurchaseContract,
  useEstimatePurchaseContractTopUpMinutes,
  usePurchaseContract,
  usePurchaseContractByLinePay,
  usePurchaseContractTopUpMinutes,
  usePurchaseContractTopUpMinutesByLinePay,
} from './contractPurchases';
export { useDoSelfContractTasks } from './contractTasks';
export {
  useCancelUserContractAutoRenew,
  useFinishRefund,
  useFollowEndings,
  useRefundUserContracts,
  useSubmitTerminationContractSurvey,
  useTerminationUserContract,
} from './leavingContracts';
export { useEndOldPlan, useFollowOldPlanEnd } from './replaceOldPlan';
export {
  useLocationMachine,
  useLockMachine,
  useRentMachine,
  useReturnMachine,
  useUnlockMachine,
} from './ride';
export { useCheckout, useCheckoutByLinePay } from './rideCheckout';
