// The index that screens import the writes of rides and contracts from.
export { useBookMachine, useCancelReservation } from './booking';
export {
  useCancelUserContractAutoRenew,
  useEndPauseAfterPurchase,
  usePauseUserContract,
  useTakeStayCoupon,
  useUpgradeDeprecatedContract,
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
export { useConvertContract } from './convertContract';
export {
  useRefundUserContracts,
  useSubmitTerminationContractSurvey,
  useTerminationUserContract,
} from './leavingContracts';
export {
  useLocationMachine,
  useLockMachine,
  useRentMachine,
  useReturnMachine,
  useUnlockMachine,
} from './ride';
export { useCheckout, useCheckoutByLinePay } from './rideCheckout';
