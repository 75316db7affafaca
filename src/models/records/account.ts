import type { CardRecord } from './payment';
import type { UserRidePlanRecord } from './plan';
import type { RentalLogRecord } from './rentalLog';

/** What the rider's account answers, and what a profile update may change. */
export type AccountRecord = {
  id: number;
  points: number;
  mobileNumber: string | null;
  mobileNumberVerified: boolean;
  emailVerified: boolean;
  email: string | null;
  firstName: string | null;
  lastName: string | null;
  username: string | null;
  sex: string | null;
  invitationCode: string | null;
  isIdCardVerified: boolean;
  isDrivingLicenceVerified: boolean;
  isStudentCardVerified: boolean;
  selectedCreditCardId: number | null;
  boundDeviceImei: string | null;
  boundDeviceName: string | null;
  remainingDeviceChangeCount: number;
  isDeviceChangedCountOverLimit: boolean;
  invoiceSetting: string | null;
  companyTitle: string | null;
  taxIdNumber: string | null;
  naturalPersonCertificationNumber: string | null;
  mobilePhoneCarrierBarcode: string | null;
  npoban: string | null;
  frontIdCardFileId: number | null;
  backIdCardFileId: number | null;
  frontDrivingLicenceFileId: number | null;
  frontStudentCardFileId: number | null;
  backStudentCardFileId: number | null;
  thirdPartySignInId?: string | null;
  /** What the running period allows. */
  userRidePlans?: UserRidePlanRecord[];
  createdAt: string;
};

/** Fields of a profile update: those of the account and a few that the service never sends back. */
export type ProfileUpdate = Partial<AccountRecord> & {
  /** ISO 8601. Spends one of the rider's device transfers. */
  requireChangeDeviceTime?: string;
};

export type ProfileUpdateReply = { success?: boolean; error?: string; accessToken?: AccessTokenRecord };

export type AccessTokenRecord = { id: string };

/** The auth check: whose token this is. */
export type AuthReply = { userId?: number; error?: string };

/** Keep-login and the sign-ins of other providers. */
export type TokenReply = { token?: AccessTokenRecord; error?: string };

export type OnceTimeTokenReply = { token: string };

/** The session pair that the app holds. */
export type AuthPair = { accountId: number | null; accessToken: string };

/** Result of a confirmed e-mail link, on the login socket and on request. */
export type LoginData = { accessToken: AccessTokenRecord; user: { userId: number } };
export type PublishedLoginReply = { publishedData?: LoginData };

/** Replies whose only content is a refusal. */
export type ErrorReply = { error?: string };
export type SuccessReply = { success?: boolean; error?: string };

/** An account that shares the rider's phone number, the rider's own included. */
export type AccountSummary = { id: number; email: string };

export type ScooterRideDebt = {
  account: AccountSummary;
  hasUnpaidScooterRide: boolean;
  earliestUnpaidRentalLog?: RentalLogRecord | null;
};
export type VehicleRideDebt = {
  account: AccountSummary;
  hasUnpaidVehicleRide: boolean;
  earliestUnpaidRentalLog?: RentalLogRecord | null;
};
export type ContractDebt = { account: AccountSummary; hasUnpaidUserContractActivate: boolean };

/** Debts over all accounts of the rider's phone number. */
export type AllAccountScooterRide = { datas: ScooterRideDebt[]; hasUnpaidScooterRide: boolean };
export type AllAccountVehicleRide = { datas: VehicleRideDebt[]; hasUnpaidVehicleRide: boolean };
export type AllAccountUserContract = { datas: ContractDebt[]; hasUnpaidUserContractActivate: boolean };

export type UnpaidBillsReply = {
  hasUnpaidScooterRideResult: AllAccountScooterRide;
  hasUnpaidVehicleRideResult: AllAccountVehicleRide;
  hasUnpaidUserContractActivateResult: AllAccountUserContract;
};

export type SuspensionRecord = {
  accountId: number;
  email: string;
  /** 0: paying does not lift it. */
  fine: number;
  endTime?: string | null;
};
export type AllAccountSuspendStatus = { suspended: SuspensionRecord[]; isSuspended: boolean };

export type PenaltyRecord = {
  id: number;
  /** "suspended" for an account suspension. */
  type: string;
  fine: number;
  description?: string;
  isRevoked: boolean;
  /** The fine is paid. */
  isSatisfied: boolean;
  startingTime: string;
  endTime: string;
  /** JSON text of `PenaltyRemark`. */
  remark?: string | null;
  createdAt?: string;
};
export type PenaltyRemark = { imposed?: CardRecord };

/** `ts` in milliseconds. Visitors send their device's id in place of a token. */
export type UserActionRecord = {
  type: string;
  /** JSON text of the action's event. */
  event?: string;
  payload?: Record<string, unknown>;
  ts: number;
  deviceImei?: string;
};

export type UserLocationRecord = { status: 'reserving' | 'renting' | 'idle'; latitude: number; longitude: number };

export type SelfEmailRequest = { template: string; subject: string; datas: { descTexts: string[] } };

/** One version of the terms or the privacy statement. */
export type LegalTextRecord = { createdAt: string; content: string };
