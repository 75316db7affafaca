// The index that screens import the rider's writes from; rides and contracts are in `machineContractMutationHooks`.

export { useCreateZendeskTicket } from './helpDesk';
export { useTakeMissions } from './missions';
export { useReadAllPersonalPushNotifications, useReadPersonalPushNotification } from './notifications';
export { usePayUnpaidUserContract } from './oldPlanBills';
export { useDeleteUserCards, useSuspendedImposeFineCheckout } from './payments';
export {
  useChangeDeviceBind,
  useDeleteUser,
  useRecordUserLocation,
  useSendSelfEmail,
  useUpdateProfile,
  useUpdateProfileQuietly,
  useUpdateUserProfile,
} from './profile';
export { useRecordUserAction } from './recordUserAction';
export {
  useAcquireCouponByCode,
  useAwardRavoLifeAdvertisement,
  useClaimUserFlexibleMission,
  useUpdateMissionProgress,
} from './rewards';
export { useScoreRentalLog } from './ride';
export {
  useEmailLogin,
  useEmailRegister,
  useEmailUpdate,
  useMobileUpdate,
  useMobileUpdateVerify,
  useOAuthSignIn,
  usePhoneVerifiedCode,
  useVerifyPhoneNumber,
} from './signIn';
export {
  useApplyVehicleDrivingLicence,
  useCreateAccountApply,
  useUpdateAccountApply,
  useUploadApplyImages,
  useUploadApplyPassportImage,
  useUploadRentalImage,
  useUploadVerifiedPhoto,
} from './uploads';
export {
  useChangeUserCoreInfoMeta,
  useDeleteUserMetaByKey,
  useSaveUserNotificationInfo,
  useUpdateUserAutoReturnSetting,
  useUpdateUserPaymentMethod,
} from './userMeta';
