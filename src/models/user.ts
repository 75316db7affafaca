/*
 * Holds all that the app knows of an account and answers questions about it. The constructor takes
 * a record, a part of one or another `User`, fills gaps where a fallback exists and turns the
 * entries of the lists into models. The getters derive everything else on demand: those about the
 * running ride go through `latestRentalLog`, and so through the sorted list, while those about
 * cards go by ids. Nothing derived is stored except the sorted rides.
 */
import { AppConstants } from '@/constants/app';
import { DateClass } from '@/utils/date';
import { GeoLocationErrorCodes, hasLocationPermission } from '@/utils/location';
import { CreditCard } from './creditCard';
import { instantOf, newestFirst } from './period';
import type {
  AccountRecord,
  AllAccountScooterRide,
  AllAccountSuspendStatus,
  AllAccountUserContract,
  AllAccountVehicleRide,
  AuthPair,
} from './records/account';
import type { CardRecord } from './records/payment';
import type { UserRidePlanRecord } from './records/plan';
import type { RentalLogFields } from './records/rentalLog';
import type { CurrentReservation } from './records/reservation';
import { RentalLog } from './rentalLog';
import { UserRidePlan } from './ridePlan';

const EXPERIENCED_DAYS_MS = 14 * 86_400_000;

/** The last position fix, or what its failure said. */
export type UserLocation = {
  canGetLocation?: boolean;
  code?: number;
  coords?: { latitude: number; longitude: number; accuracy?: number | null };
  timestamp?: number;
};

/**
 * A visitor has no id, so null is allowed here, while the email is always a text.
 */
type AccountFields = Omit<AccountRecord, 'id' | 'email' | 'sex'> & { id: number | null; email: string };

export type UserFields = AccountFields & {
  userRidePlans: UserRidePlan[];
  rentalLogs: RentalLog[];
  reservation: CurrentReservation;
  auth: AuthPair;
  userCards: CreditCard[];
  location: UserLocation | undefined;
  allAccountScooterRide: AllAccountScooterRide;
  allAccountVehicleRide: AllAccountVehicleRide;
  allAccountUserContract: AllAccountUserContract;
  allAccountSuspendStatus: AllAccountSuspendStatus;
};

type Lists = {
  userRidePlans: UserRidePlanRecord[];
  rentalLogs: RentalLogFields[];
  userCards: CardRecord[];
};
/** An account's record, parts of one, or a copy of a `User`. Lists may hold records or models. */
export type UserInput = {
  /**
   * The lists may even mix records and models, as happens when a patch adds a fresh record to the
   * old models. Any field may also be null.
   */
  [Field in keyof UserFields]?: Field extends keyof Lists
    ? readonly (Lists[Field][number] | UserFields[Field][number])[] | null
    : UserFields[Field] | null;
};

/**
 * Used only when there is no record at all. These values are not merged into a partial record:
 * `new User({})` has `points` undefined, not 0. The lists, `auth` and `email` are absent because
 * the constructor has its own fallbacks for them.
 */
const userDefaults: UserInput = {
  id: null,
  points: 0,
  mobileNumber: '',
  mobileNumberVerified: false,
  emailVerified: false,
  firstName: '',
  lastName: '',
  invitationCode: '',
  isIdCardVerified: false,
  isDrivingLicenceVerified: false,
  isStudentCardVerified: false,
  invoiceSetting: '',
  username: '',
  selectedCreditCardId: null,
  location: {},
  boundDeviceImei: null,
  boundDeviceName: '',
  remainingDeviceChangeCount: 0,
  isDeviceChangedCountOverLimit: false,
  companyTitle: '',
  taxIdNumber: '',
  naturalPersonCertificationNumber: '',
  mobilePhoneCarrierBarcode: '',
  npoban: '',
  frontIdCardFileId: null,
  backIdCardFileId: null,
  frontDrivingLicenceFileId: null,
  frontStudentCardFileId: null,
  backStudentCardFileId: null,
};

/** Models of all records. A list that holds nothing but models stays the same list: most patches leave it alone. */
function modelsOf<Model, Input>(
  Type: new (record: Input) => Model,
  records: readonly (Input | Model)[] | null | undefined,
): Model[] {
  if (!records) return [];
  // An empty list passes this test too. Returning the same array means that an old `User` and its
  // patched copy share it.
  if (records.every((record) => record instanceof Type)) return records as Model[];
  // Models that are already there are kept as the same objects, so only new records are wrapped.
  return records.map((record) => (record instanceof Type ? record : new Type(record as Input)));
}

/**
 * Gives the class its fields without declaring them again. The compiler doesn't check that such
 * fields are set, so a field added to `UserFields` needs its line in the constructor as well, or
 * each patch would drop it.
 */
export interface User extends UserFields {}

/**
 * The signed-in account: the service's record and what other reads add to it. Never edited: a patch is a new `User`
 * built from a copy of the old one, so each field bears the name of the record's.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class User {
  /**
   * A spread copy carries this field along, but the constructor doesn't read it, so each new
   * `User` starts with null and sorts for itself.
   */
  private sorted: RentalLog[] | null = null;

  /**
   * The default covers undefined, the line below covers null.
   */
  constructor(record: UserInput | null = userDefaults) {
    // Fields without a fallback stay missing when the record lacks them.
    const fields = (record ?? userDefaults) as UserFields;
    this.id = fields.id ?? null;
    this.points = fields.points;
    this.mobileNumber = fields.mobileNumber;
    this.mobileNumberVerified = fields.mobileNumberVerified;
    this.emailVerified = fields.emailVerified;
    this.email = fields.email || '';
    this.firstName = fields.firstName;
    this.lastName = fields.lastName;
    this.invitationCode = fields.invitationCode;
    this.isIdCardVerified = fields.isIdCardVerified;
    this.isDrivingLicenceVerified = fields.isDrivingLicenceVerified;
    this.isStudentCardVerified = fields.isStudentCardVerified;
    this.invoiceSetting = fields.invoiceSetting;
    this.username = fields.username;
    this.userRidePlans = modelsOf(UserRidePlan, fields.userRidePlans);
    this.rentalLogs = modelsOf(RentalLog, fields.rentalLogs);
    this.reservation = fields.reservation || {};
    // Built anew with both parts present, so `isLogin` can read `auth` without a check for
    // visitors.
    this.auth = { accountId: fields.auth?.accountId ?? null, accessToken: fields.auth?.accessToken ?? '' };
    this.userCards = modelsOf(CreditCard, fields.userCards);
    this.selectedCreditCardId = fields.selectedCreditCardId;
    // A missing location stays undefined, which `canGetLocation` tells apart from an empty object.
    this.location = fields.location;
    this.boundDeviceImei = fields.boundDeviceImei;
    this.boundDeviceName = fields.boundDeviceName;
    this.remainingDeviceChangeCount = fields.remainingDeviceChangeCount;
    this.isDeviceChangedCountOverLimit = fields.isDeviceChangedCountOverLimit;
    this.companyTitle = fields.companyTitle;
    this.taxIdNumber = fields.taxIdNumber;
    this.naturalPersonCertificationNumber = fields.naturalPersonCertificationNumber;
    this.mobilePhoneCarrierBarcode = fields.mobilePhoneCarrierBarcode;
    this.npoban = fields.npoban;
    this.frontIdCardFileId = fields.frontIdCardFileId;
    this.backIdCardFileId = fields.backIdCardFileId;
    this.frontDrivingLicenceFileId = fields.frontDrivingLicenceFileId;
    this.frontStudentCardFileId = fields.frontStudentCardFileId;
    this.backStudentCardFileId = fields.backStudentCardFileId;
    // Until the data of all accounts has been added, nothing counts as unpaid or suspended.
    this.allAccountScooterRide = fields.allAccountScooterRide ?? { datas: [], hasUnpaidScooterRide: false };
    this.allAccountVehicleRide = fields.allAccountVehicleRide ?? { datas: [], hasUnpaidVehicleRide: false };
    this.allAccountUserContract = fields.allAccountUserContract ?? { datas: [], hasUnpaidUserContractActivate: false };
    this.allAccountSuspendStatus = fields.allAccountSuspendStatus ?? { suspended: [], isSuspended: false };
    this.thirdPartySignInId = fields.thirdPartySignInId;
    this.createdAt = fields.createdAt || '';
  }

  checkHasLocationPermission({ ignorePermissionAlertWhenBlocked = false } = {}) {
    return hasLocationPermission({ ignorePermissionAlertWhenBlocked });
  }

  get alreadyPaidAllScooterRideInAllAccount() {
    return !this.allAccountScooterRide.hasUnpaidScooterRide;
  }

  get alreadyPaidAllVehicleRideInAllAccount() {
    return !this.allAccountVehicleRide.hasUnpaidVehicleRide;
  }

  get alreadyPaidAllUserContractInAllAccount() {
    return !this.allAccountUserContract.hasUnpaidUserContractActivate;
  }

  get isSuspendedInAllAccount() {
    return this.allAccountSuspendStatus.isSuspended;
  }

  get isLogin() {
    // The first test is needed because a visitor has null both as id and as `accountId`, and the
    // two would be equal.
    return !!this.id && this.id === this.auth.accountId;
  }

  get isMobileVerified() {
    return !!this.mobileNumber && !!this.mobileNumberVerified;
  }

  get isEmailVerified() {
    return !!this.email && !!this.emailVerified;
  }

  get isVerifiedCard() {
    // Asks whether the selected id is among the cards; the card's `isValid` plays no part.
    return this.existBindingCreditCard;
  }

  get canGetLocation() {
    if (!this.location) return false;
    // Only a denied permission rules a location out. Another failure, or an empty object before
    // the first fix, still gives true.
    return this.location.canGetLocation === true || this.location.code !== GeoLocationErrorCodes.PERMISSION_DENIED;
  }

  get unCheckoutRidePlanRentalLog() {
    const latest = this.latestRentalLog;
    // Looks at the newest ride alone: when that one is paid or under no contract, the result is
    // null whatever the older ones are.
    return latest?.isBetweenContract && latest.isUnCheckout ? latest : null;
  }

  get latestRentalLog(): RentalLog | undefined {
    return this.sortedRentalLogs[0];
  }

  /** Newest first. Sorts the logs in place, once. */
  get sortedRentalLogs() {
    // On the first call `sorted` is null, so even an empty list gets past this check and is
    // stored.
    if (this.sorted?.length !== this.rentalLogs.length) {
      // This reorders `rentalLogs` itself, and with it the list of every `User` that shares the
      // array. Nobody may rely on the order in which the rides came.
      this.sorted = this.rentalLogs.sort((a, b) => Number(b.lastRentalStartedAt) - Number(a.lastRentalStartedAt));
    }
    return this.sorted;
  }

  get isLatestRentalRenting() {
    return this.latestRentalLog?.isRunning ?? false;
  }

  get latestRentalLogOnOffRecord() {
    return this.latestRentalLog?.onOffActions ?? [];
  }

  get isCurrentRentalLogJustStart() {
    // Counts the actions without looking at their types. From the third action on, both this and
    // the getter below are false.
    return this.latestRentalLogOnOffRecord.length === 1;
  }

  get isCurrentRentalLogJustStartOnce() {
    return this.latestRentalLogOnOffRecord.length === 2;
  }

  get isLockMachine() {
    // Goes by the last entry as recorded, not by its time. Without a ride or an action it is
    // false.
    return this.latestRentalLogOnOffRecord.at(-1)?.type === 'off';
  }

  get machineLastPowerOffAt() {
    const powerOffs = this.latestRentalLogOnOffRecord.filter(({ type }) => type === 'off');
    // After "on, off, on" this is still the time of that "off", although the machine runs again.
    // Without any "off" it is the moment of the call, so two calls may differ.
    return newestFirst(powerOffs)[0]?.createdAt ?? new Date().toISOString();
  }

  get alreadyChangeDeviceTimesDurationPeriod() {
    // What is allowed less what is left: with 3 allowed and 1 left, 2 are used. A missing count is
    // taken as 0 left, so all of them count as used.
    return AppConstants.CHANGE_DEVICE_TIMES_DURING_PERIOD - (this.remainingDeviceChangeCount ?? 0);
  }

  get isFirstChangeDeviceDurationPeriod() {
    // A missing count is not taken as first, because it never equals the constant.
    return this.remainingDeviceChangeCount === AppConstants.CHANGE_DEVICE_TIMES_DURING_PERIOD;
  }

  get selectedCreditCard() {
    // Undefined when nothing is selected or the selected card is no longer in the list.
    return this.userCards.find(({ id }) => id === this.selectedCreditCardId);
  }

  /** Only the card bound last counts: when it is refused, an older one doesn't take its place. */
  get latestValidCreditCard() {
    const [first, ...others] = this.userCards;
    // A higher id means a card bound later. Without cards `first` is undefined and `others` is
    // empty, so the result below is null.
    const latest = others.reduce((newest, card) => (Number(card.id) > Number(newest?.id) ? card : newest), first);
    return latest?.isValid ? latest : null;
  }

  get existBindingCreditCard() {
    return !!this.selectedCreditCard;
  }

  get showName() {
    return this.username || 'ravo 騎士';
  }

  get isExperiencedRider() {
    const since = Date.now() - EXPERIENCED_DAYS_MS;
    // Rides without a `scootersInfoId` don't count, nor does one that began exactly 14 days ago.
    // The third ride that passes makes the rider experienced, and the answer can turn false again
    // as time goes by.
    const recent = this.rentalLogs.filter((log) => log.scootersInfoId && Number(log.lastRentalStartedAt) > since);
    return recent.length > 2;
  }

  get registrationDate() {
    const at = instantOf(this.createdAt);
    // A missing `createdAt` was stored as an empty text, which gives no instant and so null
    // instead of a date.
    return Number.isNaN(at) ? null : new DateClass(at).YMDHyphen;
  }

  get thirdPartySignType() {
    // The way of signing in is told by how the id begins. A missing id or another beginning gives
    // an empty text.
    const id = String(this.thirdPartySignInId ?? '');
    if (id.startsWith('google-email')) return 'google';
    return id.startsWith('apple-user') ? 'apple' : '';
  }

  /** Has not finished the registration. */
  get isNewUser() {
    return !this.mobileNumber;
  }
}
