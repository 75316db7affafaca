/** A coupon of the catalogue. */
export type CouponRecord = {
  id: number;
  name: string;
  /** JSON text: one member, the kind of discount, with its amount. */
  discount: string | Record<string, unknown>;
  description?: string | null;
  /** JSON text; `information` is the markdown of the details sheet. */
  attributes?: string | Record<string, unknown> | null;
  /** JSON text with `packageRestrictions`. */
  details?: string | null;
  /** JSON text: groups of conditions, of which one must hold whole. */
  usableConditions?: string | Record<string, unknown>[][] | null;
  code?: string | null;
  price?: number | null;
  availableStart?: string | null;
  availableEnd?: string | null;
  perUserAmountLimitation?: number | null;
};

/** A coupon that the rider holds. The catalogue's coupon is joined by the app. */
export type UserCouponRecord = {
  id: number;
  couponId: number;
  isApplied?: boolean;
  usableStart?: string | null;
  usableEnd?: string | null;
  createdAt?: string;
  transactionLogId?: number | null;
  appliedCategory?: string | null;
  appliedType?: string | null;
  coupon?: CouponRecord;
};

export type CouponCodeTypeReply = { isUserCoupon?: boolean };

/** An offer of a shop near the stations. */
export type LifeCircleAdvertisementRecord = {
  id: number;
  subject?: string;
  description?: string;
  /** JSON text with the offer's kind, pictures, dates and content. */
  attributes?: string;
  /** Location keys with commas between; empty: everywhere. */
  locations?: string | null;
  isDeleted?: boolean;
};
export type AwardedAdvertisementRecord = { id?: number; advertisementId: number; createdAt?: string };
