export { useBill, useEstimateBill } from './bills';
export {
  useIsUserToBeDeterminedArea,
  useLocationMetaByNameAndMetaKey,
  useLocationSpecificEFences,
  useScooterMeta,
  useWarningSection,
} from './locations';
export { useInitialMachines, useRentingMachine } from './machines';
export {
  useActivityRidePlan,
  useAdvertisements,
  useApplyPassportHints,
  useAreaContractMapping,
  useContractAutoRenewCancelConfig,
  useCouponAdvertisements,
  useFlexibleMissions,
  useGiftCoupons,
  useLocationSettings,
  useNewStudentOrStaffCouponGift,
  useNewTouristCouponGift,
  usePassportSchools,
  useRavoOptions,
  useTerminationContractSurvey,
} from './options';
export {
  useCanPurchaseContract,
  useContractLiquidatedDamages,
  usePlanContracts,
  useStationRidePlan,
} from './plans';
export { useRentalPhoto } from './rentalLogs';
export { useInitialStations, useSelectedStation } from './stations';
