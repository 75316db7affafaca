import axios from 'axios';
import { EnvConfig } from '@/constants/environment';
import type {
  AccountRecord,
  AllAccountSuspendStatus,
  AuthReply,
  ErrorReply,
  LegalTextRecord,
  OnceTimeTokenReply,
  PenaltyRecord,
  ProfileUpdate,
  ProfileUpdateReply,
  PublishedLoginReply,
  SelfEmailRequest,
  SuccessReply,
  TokenReply,
  UnpaidBillsReply,
  UserActionRecord,
  UserLocationRecord,
} from '@/models/records/account';
import type {
  AccountApplyRecord,
  AccountApplyReply,
  DrivingLicenceRequest,
  PassportRecord,
  UploadApplyImageReply,
} from '@/models/records/application';
import type { EffectContractReply, PayUnpaidContractReply, UserContractRecord } from '@/models/records/contract';
import type {
  AwardedAdvertisementRecord,
  CouponCodeTypeReply,
  CouponRecord,
  LifeCircleAdvertisementRecord,
  UserCouponRecord,
} from '@/models/records/coupon';
import type { ArticlesReply, AttachmentReply, TicketRequest } from '@/models/records/helpDesk';
import type { SaveUserMetaRequest, UserMetaRecord } from '@/models/records/meta';
import type { ComboStatusReply, SameMobileAccountsReply, UserFlexibleMissionRecord } from '@/models/records/mission';
import type { NotificationRecord } from '@/models/records/notification';
import type { OptionRecord } from '@/models/records/option';
import type { CardRecord, PaymentRecordRecord } from '@/models/records/payment';
import type {
  CurrentReservation,
  OverallReservationRecord,
  ReservationRecord,
  ReservationRequest,
} from '@/models/records/reservation';
import type { MapRegionRecord } from '@/models/records/station';
import { resolveHost } from '@/platform/hosts';
import { apiInstances, helpDeskCredentials, zendeskInstance } from './clients';
import { asGiven, at, del, get, noCache, patch, post } from './endpoint';
import { uploadPatiently } from './patientUpload';

/** The help desk takes a file as raw bytes. */
async function uploadAttachmentToZendesk({ filename, file }: { filename: string; file: ArrayBuffer | Blob }) {
  const { data } = await uploadPatiently((watched) =>
    axios.post<AttachmentReply>(
      `${resolveHost(EnvConfig.ZENDESK_API_HOST ?? '')}${at`/uploads.json?filename=${filename}`}`,
      file,
      {
        headers: { 'content-type': 'image/jpg', authorization: helpDeskCredentials() },
        // A refused upload is told in the body, like a taken one.
        validateStatus: () => true,
        ...watched,
      },
    ),
  );
  return data;
}

type DateRange = { startDate: string; endDate: string };
type Rating = { rentalLogId: number; rate: number };

/** What the service does for an account. A refusal may come inside a successful reply, as `error`. */
export const accountApi = {
  // Sign-in and session
  signInWithApple: post<TokenReply, [payload: unknown]>('/accounts/sign-in-with-apple', asGiven),
  signInWithGoogle: post<TokenReply, [payload: unknown]>('/accounts/sign-in-with-google', asGiven),
  logout: post('/accounts/logout'),
  getAuthData: get<AuthReply | null, [token: string]>((token) => at`/accounts/auth/${token}`),
  refreshTokenKeepLogin: post<TokenReply | null>('accounts/keep-login'),
  getOnceTimeToken: get<OnceTimeTokenReply>('accounts/get-one-time-token'),

  // E-mail link and phone number
  requireEmailForLogin: post<ErrorReply, [{ email: string }]>('accounts/require-email-verification-for-login', asGiven),
  requireEmailForRegister: post<ErrorReply, [{ email: string }]>(
    'accounts/require-email-verification-for-create-account',
    asGiven,
  ),
  requireEmailForUpdate: post<ErrorReply, [{ email: string }]>(
    'accounts/require-email-verification-for-update-email',
    asGiven,
  ),
  getEmailVerifyMessage: get<PublishedLoginReply | null, [email: string]>(
    (email) => at`/accounts/republish-login-data/${email}`,
  ),
  requireMobileVerificationCode: post<ErrorReply, [{ mobileNumber: string }]>(
    '/accounts/require-mobile-verification-code-for-update',
    asGiven,
  ),
  verifyMobileAndUpdate: post<ErrorReply, [{ mobileNumber: string; verificationCode: string }]>(
    '/accounts/verify-mobile-number-and-update',
    asGiven,
  ),
  getVerificationCode: get<SuccessReply, [number: string, fromThirdPartySignIn: boolean]>(
    (number, fromThirdPartySignIn) =>
      at`/accounts/get-mobile-verification-code?number=${number}&fromThirdPartySignIn=${fromThirdPartySignIn}`,
  ),
  verifyPhoneNumber: post<
    { token?: string; error?: string },
    [{ accountMobileNumber: string; verificationCode: string }]
  >('/accounts/verify-mobile-verification-code', asGiven),

  // Profile and state of the account
  getUserProfile: get<AccountRecord>('/accounts/get-user-profile'),
  updateUserProfile: post<ProfileUpdateReply, [profile: ProfileUpdate]>('/accounts/update-user-profile', asGiven),
  uploadImage: post<unknown, [form: FormData, pictureType: string]>(
    (_, pictureType) => at`/accounts/${pictureType}/photos`,
    {
      client: apiInstances.nestFormInstance,
      isPatient: true,
      body: (form) => form,
    },
  ),
  deleteUser: post<ErrorReply>('accounts/soft-delete-self-account'),
  getSameMobileAccountsInfo: get<SameMobileAccountsReply>('/accounts/same-mobile-accounts-info'),
  getIsSuspended: get<AllAccountSuspendStatus>('accounts/is-suspended'),
  getHasUnpaidBill: get<UnpaidBillsReply>('accounts/has-unpaid-bills'),
  getSelfPenalties: get<PenaltyRecord[]>('account-penalty/self'),
  suspendedImposeFineCheckout: post<SuccessReply, [id: number]>((id) => at`account-penalty/impose-fine/${id}`),

  // Cards and the rider's metadata
  getUserCards: get<CardRecord[]>('/transaction-logs/get-card'),
  deleteUserCards: post<ErrorReply, [cardId: number]>('/accounts/delete-card', { body: (cardId) => ({ cardId }) }),
  getUserMeta: get<UserMetaRecord[]>('user-meta/get-self', noCache),
  saveUserMeta: post<ErrorReply, [SaveUserMetaRequest]>('user-meta/save-self', asGiven),
  deleteUserMetaByKey: del<ErrorReply, [metaKey: string]>('user-meta/delete-self-by-key', {
    body: (metaKey) => ({ metaKey }),
  }),

  // Records, texts and the app's configuration
  recordUserActionWithAuth: post<unknown, [UserActionRecord]>('user-action/record-user-action-with-auth', asGiven),
  recordUserAction: post<unknown, [UserActionRecord]>('user-action/record-guest-action', asGiven),
  recordUserLocation: post<unknown, [UserLocationRecord]>('/user-status-log/self/location', asGiven),
  sendSelfEmail: post<unknown, [SelfEmailRequest]>('commons/self-send-email-with-template-and-data', asGiven),
  getPrivacies: get<LegalTextRecord[]>('/privacies'),
  getTerms: get<LegalTextRecord[]>('/terms'),
  getAppConfig: get<OptionRecord[]>('/ravo-options/app-config'),
  getAppLatestVersionFromAppStore: async (bundleId: string): Promise<unknown> =>
    (await axios.get('https://itunes.apple.com/tw/lookup', { params: { bundleId } })).data,

  // Reservations, ratings and payment records
  reservationScootersInfo: post<ReservationRecord, [ReservationRequest]>('/reservation/scooters-info', asGiven),
  reservationVehiclesInfo: post<ReservationRecord, [ReservationRequest]>('/reservation/vehicles-info', asGiven),
  reservationCancel: post<ErrorReply, [{ reservationId: number }]>('/reservation/cancel', asGiven),
  reservationCurrent: get<CurrentReservation | null>('/reservation/current', noCache),
  reservationOverallCurrent: get<OverallReservationRecord[] | null>('/reservation/overall-current'),
  getAnHourReservations: get<ReservationRecord[]>('/reservation/self-anhour'),
  scoreScooterRentalLog: patch<unknown, [Rating]>(
    ({ rentalLogId, rate }) => at`scooter-rental-log/satisfaction/${rentalLogId}/${rate}`,
  ),
  scoreVehicleRentalLog: patch<unknown, [Rating]>(
    ({ rentalLogId, rate }) => at`rental-logs/satisfaction/${rentalLogId}/${rate}`,
  ),
  getSelfPaymentRecord: get<PaymentRecordRecord | null, [id: string]>((id) => at`/payment-records/self/${id}`),

  // Contracts
  getUserEffectContract: get<EffectContractReply>('user-contracts/take-self-effect'),
  getUserContracts: get<UserContractRecord[]>('user-contracts/self'),
  payUnpaidUserContractByUserId: post<PayUnpaidContractReply, [userId: number]>(
    'user-contracts/pay-unpaid-bill-by-user',
    { body: (userId) => ({ user: { userId } }) },
  ),
  sendRefoundApplyNotify: post<unknown, [{ id: number; contractTitle: string }]>(
    '/user-contracts/notify-refund',
    asGiven,
  ),

  // Coupons
  getCoupons: get<CouponRecord[]>('coupons'),
  getUserCoupons: get<UserCouponRecord[]>('user-coupons/self'),
  getCouponCodeType: get<CouponCodeTypeReply, [code: string]>((code) => at`coupons/detect-code-type/${code}`),
  acquireCouponByCode: post<ErrorReply, [code: string]>((code) => at`coupons/acquire-by-code/${code}`),
  acquireUserCouponByUserCouponCode: post<ErrorReply, [code: string]>(
    (code) => at`user-coupons/acquire-by-code/${code}`,
  ),

  // Missions and advertisements
  getUserFlexibleMission: get<UserFlexibleMissionRecord[]>('/user-flexible-mission/get-self'),
  getScooterRentalComboStatus: get<ComboStatusReply, [DateRange]>(
    ({ startDate, endDate }) => at`/user-flexible-mission/get-combo-status-for-scooter-rental/${startDate}/${endDate}`,
  ),
  getScooterRentalComboStatusWithHPLogs: get<ComboStatusReply, [DateRange]>(
    ({ startDate, endDate }) =>
      at`/user-flexible-mission/get-combo-status-for-scooter-rental-with-hp-logs/${startDate}/${endDate}`,
  ),
  syncUserMetaMissions: post('user-flexible-mission/sync-user-meta-missions'),
  updateMissionProgress: post('user-flexible-mission/update-mission-progress'),
  claimedUserFlexibleMission: post<ErrorReply, [id: number]>((id) => at`/user-flexible-mission/claim-rewards/${id}`),
  getRavoLifeCircleAdvertisements: get<LifeCircleAdvertisementRecord[] | null>('/advertisements'),
  getUserAwardRavoLifeCircleAdvertisementCouponLogs: get<AwardedAdvertisementRecord[]>(
    '/account-advertisement-records/get-self',
  ),
  awardRavoLifeCircleAdvertisement: post<ErrorReply, [id: number]>((id) => at`/advertisements/action/use/${id}`),

  // Passport and licence applications
  getSelfApply: get<AccountApplyRecord | null>('account-apply/self-apply'),
  getPassports: get<PassportRecord[]>('passport'),
  createAccountApply: post<AccountApplyReply, [application: unknown]>('account-apply', asGiven),
  updateAccountApply: patch<unknown, [id: number, payload: unknown]>((id) => at`account-apply/self/${id}`, {
    body: (_, payload) => payload,
  }),
  uploadApplyImage: post<UploadApplyImageReply, [form: FormData]>('/account-apply/upload-attachment', {
    client: apiInstances.nestFormInstance,
    isPatient: true,
    ...asGiven,
  }),
  applyVehicleDrivingLicence: post<unknown, [DrivingLicenceRequest]>('/account-apply/vehicle-driving-licence', {
    isPatient: true,
    ...asGiven,
  }),

  // Notifications and map
  getSelfPersonalPushNotifications: get<NotificationRecord[] | null, [query?: string]>(
    (query) => `/notifications/self-notification-list${query ? `?${query}` : ''}`,
  ),
  readPersonalPushNotifications: patch<unknown, [notificationIds: number[]]>('/account-notifications/read', {
    body: (notificationIds) => ({ notificationIds }),
  }),
  getEFenceDisplayRanges: get<MapRegionRecord[]>('/location-meta/cache/efence-display-ranges'),

  // Help desk
  createTicketToZendesk: post<unknown, [TicketRequest]>('/tickets.json', {
    client: zendeskInstance,
    ...asGiven,
  }),
  uploadAttachmentToZendesk,
  getZendeskArticlesByLabel: get<ArticlesReply, [label: string]>(
    (label) => at`/help_center/articles/search.json?label_names=${label}`,
    { client: zendeskInstance },
  ),
  questionReportInReturn: post<unknown, [report: unknown]>('/question-reports/in-return', asGiven),
};
