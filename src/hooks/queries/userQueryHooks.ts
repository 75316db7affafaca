export {
  useAccountTransactionLogs,
  useEmailVerifyMessage,
  useOnceTimeToken,
  useSameMobileAccountsInfo,
  useUserCreditCard,
  useUserIsSuspended,
  useUserProfile,
  useUserUnpaidBill,
} from './account';
export { usePassports, useSelfPassportApply, useSelfRentQualificationApply } from './applications';
export { useUserBookingMachine } from './booking';
export { useEffectContract } from './effectContract';
export { useGeoLocation, useKnownPosition, useMapRegions } from './locations';
export {
  useAnnouncements,
  usePersonalPushNotifications,
  usePrivacyPolicy,
  useSelfSuspendPenalties,
  useZendeskFAQByLabel,
} from './notices';
export { useSelfPaymentRecord } from './payments';
export { useUserContracts } from './plans';
export { useIsUserFirstTimeRiding, useLastRentalLog, useLastScooterRentalLog, useRentalLogs } from './rentalLogs';
export { useAnHourReservations, useReservationOverallCurrent } from './reservations';
export {
  useCoupons,
  useRavoLifeCircleAdvertisements,
  useScooterRentalComboStatus,
  useScooterRentalComboStatusWithHPLogs,
  useUserAwardRavoLifeCircleAdvertisementCouponLogs,
  useUserCoupons,
  useUserCouponsOrNull,
  useUserFlexibleMissions,
} from './rewards';
export { useCheckAuth, useLogout } from './session';
export {
  useOriginUserPaymentMethod,
  useUserCoreInfoMeta,
  useUserEnabledAutoReturn,
  useUserMetas,
  useUserMissionsMeta,
  useUserMissionsMetaCreatedAt,
  useUserPaymentMeta,
  useUserPaymentMethod,
  useUserRentingMachineMeta,
} from './userMeta';
export {
  useAppConfig,
  useBundleVersion,
  useCheckAppVersion,
  useCheckBundleVersion,
  useCurrentAppVersion,
} from './versions';
