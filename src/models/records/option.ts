/** A setting of the operator: `value` is JSON text. */
export type OptionRecord = { name: string; value: string };

/** Radii in kilometres. */
export type LocationSetting = {
  lat: number;
  lng: number;
  effectiveRadius: number;
  localRidePlanEffectiveRadius?: number;
  localSpecialOfferEffectiveRadius?: number;
};
/** By location key. */
export type LocationSettings = Record<string, LocationSetting>;

/** By area key. */
export type PassportSchools = Record<string, { name: string; shortName: string }>;

export type SurveyQuestion = { id: number; key: string; text: string };

export type CouponGift = { couponId?: number; couponCode?: string };
export type CancelAutoRenewConfig = { giftCouponId?: number; giftCouponCode?: string };

export type AdvertisementRecord = {
  name: string;
  imgSrc: string;
  target?: { type: 'link' | 'screen'; url?: string; screen?: string; params?: Record<string, unknown> };
  startAt: string;
  endAt: string;
  /** Groups of which one must match whole; missing: everybody. */
  audiences?: Record<string, unknown>[][] | null;
  sortNumber?: number;
};

/** Contract ids by location key, and under `default`. */
export type AreaContractMapping = Record<string, number[]>;

export type AppConfig = { forceUpdateCodePush?: unknown };
