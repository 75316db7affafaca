import type { AccountRecord, PenaltyRecord } from '@/models/records/account';
import type { AccountApplyRecord } from '@/models/records/application';
import type { AwardedAdvertisementRecord, UserCouponRecord } from '@/models/records/coupon';
import type { UserMetaRecord } from '@/models/records/meta';
import type { UserFlexibleMissionRecord } from '@/models/records/mission';
import type { NotificationRecord } from '@/models/records/notification';
import type { CardRecord, TransactionLogRecord } from '@/models/records/payment';
import type { UserRidePlanRecord } from '@/models/records/plan';
import { newId } from '../ids';
import type { World } from '../world';
import type { OwnedContract } from './contracts';
import type { Charge, Trade } from './payments';
import type { Ride } from './rides';

/** Everything that the service knows of one account. */
export type Rider = {
  /** Opens the app as this rider: `as/<name>`. */
  name: string;
  about: string;
  /** Heading on the start page; none: an account that only others refer to, or one made in this world. */
  group?: string;
  account: AccountRecord;
  meta: Map<string, UserMetaRecord>;
  cards: CardRecord[];
  rides: Ride[];
  /** When the rider booked a machine. */
  bookedAt: { id: number; at: number }[];
  contracts: OwnedContract[];
  /** The allowance of the period that runs now. */
  plan: UserRidePlanRecord | null;
  /** The allowance that was ended last, for a plan that takes over its minutes. */
  lastPlan: UserRidePlanRecord | null;
  coupons: UserCouponRecord[];
  notifications: NotificationRecord[];
  transactions: TransactionLogRecord[];
  trades: Trade[];
  /** All money taken in this world, oldest first. */
  charges: Charge[];
  penalties: PenaltyRecord[];
  missions: UserFlexibleMissionRecord[];
  applications: AccountApplyRecord[];
  usedAdvertisements: AwardedAdvertisementRecord[];
};

const newAccount = (id: number): AccountRecord => ({
  id,
  points: 0,
  mobileNumber: null,
  mobileNumberVerified: false,
  emailVerified: false,
  email: null,
  firstName: null,
  lastName: null,
  username: null,
  sex: null,
  invitationCode: `R${id}`,
  isIdCardVerified: false,
  isDrivingLicenceVerified: false,
  isStudentCardVerified: false,
  selectedCreditCardId: null,
  boundDeviceImei: null,
  boundDeviceName: null,
  remainingDeviceChangeCount: 2,
  isDeviceChangedCountOverLimit: false,
  invoiceSetting: null,
  companyTitle: null,
  taxIdNumber: null,
  naturalPersonCertificationNumber: null,
  mobilePhoneCarrierBarcode: null,
  npoban: null,
  frontIdCardFileId: null,
  backIdCardFileId: null,
  frontDrivingLicenceFileId: null,
  frontStudentCardFileId: null,
  backStudentCardFileId: null,
  createdAt: new Date().toISOString(),
});

export function createRider(
  world: World,
  account: Partial<AccountRecord>,
  { name, about = 'signed up in this world' }: { name?: string; about?: string } = {},
): Rider {
  const id = newId(world);
  const rider: Rider = {
    name: name ?? `rider-${id}`,
    about,
    account: { ...newAccount(id), ...account },
    meta: new Map(),
    cards: [],
    rides: [],
    bookedAt: [],
    contracts: [],
    plan: null,
    lastPlan: null,
    coupons: [],
    notifications: [],
    transactions: [],
    trades: [],
    charges: [],
    penalties: [],
    missions: [],
    applications: [],
    usedAdvertisements: [],
  };
  world.riders.push(rider);
  return rider;
}

export const findRiderByEmail = (world: World, email: string) =>
  world.riders.find(({ account }) => account.email?.toLowerCase() === email.toLowerCase());

/** The rider's accounts: those with the same verified phone number, the own one first. */
export function accountsOf(world: World, rider: Rider): Rider[] {
  const { mobileNumber } = rider.account;
  const others = world.riders.filter((other) => other !== rider && other.account.mobileNumber === mobileNumber);
  return mobileNumber ? [rider, ...others] : [rider];
}

/** Values of most rows are JSON text. */
export function setMeta(rider: Rider, metaKey: string, value: unknown) {
  const metaValue = typeof value === 'string' || value === null ? value : JSON.stringify(value);
  const createdAt = rider.meta.get(metaKey)?.createdAt ?? new Date().toISOString();
  rider.meta.set(metaKey, { metaKey, metaValue, createdAt });
}
