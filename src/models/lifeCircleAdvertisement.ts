/*
 * Wraps one offer record of a partner shop and answers whether a rider can use it now and where,
 * and holds the list of offers already used. Missing members get defaults in the constructor, so
 * the getters need no record afterwards. Dates, links, texts and coupon kind come out of the JSON
 * text in `attributes`, which passes through one shared reader that remembers its result per
 * instance.
 */
import { jsonField } from './jsonField';
import { periodContains } from './period';
import type { AwardedAdvertisementRecord, LifeCircleAdvertisementRecord } from './records/coupon';

const COUPON_TYPES = { DISPOSABLE: 'DISPOSABLE', REUSABLE: 'REUSABLE' } as const;

type Attributes = {
  type?: string;
  coverSrc?: string;
  startDate?: string;
  endDate?: string;
  ctaLink?: string;
  couponContent?: string;
  couponCode?: string;
};
/**
 * The `{}` fallback is one object shared by each offer without readable attributes, so changing it
 * would show up in all of them.
 */
const attributesOf = jsonField<Attributes>({});

/** An offer of a partner shop. */
export class RavoLifeCircleAdvertisement {
  readonly id: number | null;
  readonly subject: string;
  /** Markdown: how to use it. */
  readonly description: string;
  readonly attributes: string;
  readonly locations: string;
  readonly isDeleted: boolean;

  constructor(record?: Partial<LifeCircleAdvertisementRecord> | null) {
    this.id = record?.id ?? null;
    this.subject = record?.subject ?? '';
    this.description = record?.description ?? '';
    this.attributes = record?.attributes ?? '{}';
    this.locations = record?.locations ?? '';
    this.isDeleted = record?.isDeleted ?? false;
  }

  static getCouponTypes() {
    return COUPON_TYPES;
  }

  get name() {
    return this.subject;
  }

  /**
   * Parsed on first use and then remembered, as `attributes` is readonly and its text stays the
   * same.
   */
  get attributesObject() {
    return attributesOf(this, this.attributes);
  }

  get type() {
    return this.attributesObject.type ?? COUPON_TYPES.REUSABLE;
  }

  get coverSrc() {
    return this.attributesObject.coverSrc;
  }

  /** As the operator wrote it. */
  get endDate() {
    return this.attributesObject.endDate ?? '';
  }

  get ctaLink() {
    return this.attributesObject.ctaLink;
  }

  get couponContent() {
    return this.attributesObject.couponContent ?? '';
  }

  /**
   * Not the opposite of `isReusableCoupon`: a missing type counts as reusable, but a type outside
   * the two constants makes both false.
   */
  get isDisposableCoupon() {
    return this.type === COUPON_TYPES.DISPOSABLE;
  }

  get isReusableCoupon() {
    return this.type === COUPON_TYPES.REUSABLE;
  }

  /**
   * The clock is read at each access, so the answer can change during the life of one instance. A
   * missing or unreadable start or end compares as NaN and gives false: an offer needs both dates
   * to be available.
   */
  get isBetweenAvailableDate() {
    const { startDate = null, endDate = null } = this.attributesObject;
    return periodContains([startDate, endDate], new Date());
  }

  get isAvailable() {
    return this.isBetweenAvailableDate && !this.isDeleted;
  }

  /** No location at all stands for every one. */
  locationIncludes(key: string | null | undefined) {
    // Keys must match a whole entry, with no trimming: 'A1,B2' includes 'B2' but neither 'B' nor '
    // B2'.
    return this.locations === '' || this.locations.split(',').some((location) => location === key);
  }
}

/** Which one-time offers the rider has used. */
export class UserAwardRavoLifeCircleAdvertisementCouponLogs {
  readonly records: readonly AwardedAdvertisementRecord[];

  constructor(records?: readonly AwardedAdvertisementRecord[] | null) {
    this.records = records ?? [];
  }

  isAwardedAdvertisementCoupon(id: number | null) {
    return this.records.some(({ advertisementId }) => advertisementId === id);
  }
}
