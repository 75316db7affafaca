/*
 * Turns one row of the notification list into an object with defaults for missing members, and
 * reads its date and its destination on demand. The constructor stores the raw values in the
 * capitalised fields; the lower-case getters are derived from them. The deep link stays JSON text
 * until a destination getter asks for it, and is then parsed once per instance for both getters.
 */
import { DateClass } from '@/utils/date';
import { jsonField } from './jsonField';
import { instantOf } from './period';
import type { NotificationDeepLink, NotificationRecord } from './records/notification';

const TAGS = {
  APPROVE_VEHICLE_DRIVING_LICENCE: 'approve_vehicle_driving_licence',
  REJECT_VEHICLE_DRIVING_LICENCE: 'reject_vehicle_driving_licence',
  VEHICLE_DRIVING_LICENCE: 'vehicle_driving_licence',
  E_FENCE_OUTSIDE: 'efence_outside',
  E_FENCE_RETURN: 'efence_return',
  E_FENCE_ALMOST: 'efence_almost',
  PASSPORT_MOST_EXPIRED: 'passport_most_expired',
  ADMISSION_PASSPORT_EXPIRED: 'admission_passport_expired',
  CARD_PASSPORT_EXPIRED: 'card_passport_expired',
  MONTHLY_CONTRACT_MOST_EXPIRED: 'monthly_contract_most_expired',
  HOURLY_CONTRACT_MOST_EXPIRED: 'hourly_contract_most_expired',
  MONTHLY_CONTRACT_EXPIRED: 'monthly_contract_expired',
  HOURLY_CONTRACT_EXPIRED: 'hourly_contract_expired',
} as const;

/**
 * Rows whose link can't be parsed share this `{}`, so it must not be changed.
 */
const deepLinkOf = jsonField<NotificationDeepLink>({});

/** One notification of the rider, made from a row of the service's list. */
export class PersonalPushNotification {
  readonly Id: number | null;
  readonly NotificationId: number | null;
  readonly Title: string;
  readonly Subtitle: string;
  readonly Date: string | null;
  readonly GoTo: string;
  readonly IsRead: boolean | number;
  readonly IsPushed: boolean | number;
  readonly Tag: string;

  /**
   * Uses `||`, not `??`: an id of 0 becomes null, and an empty text takes the default too, so an
   * empty `deepLink` becomes '{}'.
   */
  constructor(row?: Partial<NotificationRecord> | null) {
    this.Id = row?.id || null;
    this.NotificationId = row?.notificationId || null;
    this.Title = row?.subject || '';
    this.Subtitle = row?.subtitle || '';
    this.Date = row?.publishDate || null;
    this.GoTo = row?.deepLink || '{}';
    this.IsRead = row?.haveRead || false;
    this.IsPushed = row?.mobileNotified || false;
    this.Tag = row?.tag || '';
  }

  static getTags() {
    return TAGS;
  }

  get id() {
    return this.Id;
  }

  get notificationId() {
    return this.NotificationId;
  }

  get title() {
    return this.Title;
  }

  get subtitle() {
    return this.Subtitle;
  }

  get tag() {
    return this.Tag;
  }

  /** Empty when the row has no readable date. */
  get date() {
    // A missing or unreadable date comes back as NaN, and the check keeps it from being formatted.
    const at = instantOf(this.Date);
    return Number.isNaN(at) ? '' : new DateClass(at).YMDHm;
  }

  get destinationType() {
    // Undefined when the link names no type, so callers need a branch for a notification that
    // opens nothing.
    return deepLinkOf(this, this.GoTo).type;
  }

  get destination() {
    return deepLinkOf(this, this.GoTo).destination;
  }

  get destinationTypes() {
    return { screen: 'screen', link: 'link' } as const;
  }

  get isRead() {
    // The service may send 1 instead of true; the field keeps what came, and only the getter makes
    // it a boolean.
    return !!this.IsRead;
  }

  get isPushed() {
    return !!this.IsPushed;
  }
}
