import type { FlexibleMissionRecord } from './mission';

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
  /** When both are there, it shows only between them. */
  startAt?: string | null;
  endAt?: string | null;
  /** Groups of which one must match whole; missing: everybody. */
  audiences?: Record<string, unknown>[][] | null;
  sortNumber?: number | string;
};

/** Contract ids by location key, and under `default`. */
export type AreaContractMapping = Record<string, number[]>;

/** What `value` holds, by the setting's name. */
export type OptionValues = {
  location_settings: LocationSettings;
  passport_schools: PassportSchools;
  apply_passport_hints: string[];
  termination_contract_survey: SurveyQuestion[];
  activity_ride_plan: Record<string, unknown>;
  new_student_or_staff_coupon_gift: CouponGift;
  new_tourist_coupon_gift: CouponGift;
  flexible_missions: FlexibleMissionRecord[];
  advertisements: AdvertisementRecord[];
  coupon_advertisements: AdvertisementRecord[];
  area_contract_mapping: AreaContractMapping;
  cancel_contract_auto_renew_config: CancelAutoRenewConfig;
  gift_coupons: Record<string, unknown>;
};

export type AppConfig = { forceUpdateCodePush?: unknown };
