/*
 * Builds the list of options that the app reads, each a name with its value as JSON text.
 * Advertisements, coupon advertisements and missions contain picture addresses, so `optionsAt`
 * makes them anew for the address it is given. The remaining options do not depend on the address;
 * they are turned into text once at load and appended at the end. Plans, missions, coupons and
 * towns come from the neighbouring modules, so their ids stay in step with what is advertised.
 */
import type { AdvertisementRecord, OptionRecord, OptionValues } from '@/models/records/option';
import { HOME, NORTH_LAKE } from '../city/stations';
import { daysFromNow, STAY_COUPON } from './coupons';
import { missions } from './missions';
import { LOCATION_KEY, STUDENTS_ONLY_SCHOOL } from './places';
import { contractById, PLANS_ON_OFFER } from './plans';

/**
 * `Name` ties the value to the type listed for that option, so a wrong shape fails to compile. As
 * the value becomes text here, later changes to the object passed in do not reach the record, and
 * fields that are undefined vanish from it.
 */
const option = <Name extends keyof OptionValues>(name: Name, value: OptionValues[Name]): OptionRecord => ({
  name,
  value: JSON.stringify(value),
});

/**
 * Apart from `shows`, an entry's fields reach the record just as they are written, even the sort
 * number given as the text '2' or the dates 'soon' and 'later'. Do not tidy these values: they are
 * cases of their own.
 */
type Advertisement = Omit<AdvertisementRecord, 'imgSrc'> & {
  /** The part of the app's pictures beside the name, which is its text too. */
  shows: string;
};
/**
 * Takes the id of a contract, not of a plan, and looks the plan up: 112 gives `ridePlanId` 12, and
 * 121 gives 21. An unknown contract raises no error; `ridePlanId` is then undefined and drops out
 * of the JSON.
 */
const sells = (contractId: number): Advertisement['target'] => ({
  type: 'screen',
  screen: 'PURCHASE_RIDE_PLAN_SCREEN',
  params: { contractId, ridePlanId: contractById(contractId)?.itemId },
});
/**
 * One object serves several advertisements in both lists. That is harmless because it is only read
 * and then written out as text.
 */
const toMissions: Advertisement['target'] = { type: 'screen', screen: 'SCOOTER_RENTAL_COMBO_MISSION_SCREEN' };
/**
 * Used for the campus pass in both lists, there with different audiences.
 */
const toPassport: Advertisement['target'] = { type: 'screen', screen: 'APPLY_PASSPORT_SCREEN' };
/**
 * A link carries a `url` where a target of type 'screen' carries the screen's name.
 */
const toWeb: Advertisement['target'] = { type: 'link', url: 'https://example.com/' };

/** One for each rule by which the app chooses. */
const advertisements: Advertisement[] = [
  { name: '每月 300 分鐘，天天騎乘更輕鬆', shows: 'dino.rider', target: sells(112) },
  { name: '湖畔音樂節，騎車來聽歌', shows: 'dino.waving', target: toWeb, sortNumber: '2' },
  {
    name: '3 小時悠遊券，期間不限次數借還',
    shows: 'thing.coupon',
    target: sells(121),
    startAt: daysFromNow(-1),
    endAt: daysFromNow(30),
    sortNumber: 1,
  },
  {
    name: '迎新週，首騎八折',
    shows: 'thing.coupon',
    target: toMissions,
    startAt: daysFromNow(-9),
    endAt: daysFromNow(-1),
  },
  {
    name: '校慶週，全站八折',
    shows: 'thing.coupon',
    target: toMissions,
    startAt: daysFromNow(1),
    endAt: daysFromNow(9),
  },
  // Without an end its beginning counts for nothing.
  {
    name: '五日連擊，完成就送 8 折券',
    shows: 'thing.coin',
    target: toMissions,
    startAt: daysFromNow(1),
    sortNumber: 3,
  },
  { name: '夏夜騎乘，晚風相伴', shows: 'dino', target: toMissions, startAt: 'soon', endAt: 'later' },
  {
    name: '湖畔大學校園證，師生專屬優惠',
    shows: 'thing.photo',
    target: toPassport,
    audiences: [[{ location: HOME.key }]],
    sortNumber: 4,
  },
  {
    name: '北湖開站，歡迎試騎',
    shows: 'scooter.c5',
    target: sells(121),
    audiences: [[{ location: NORTH_LAKE.key }]],
    sortNumber: 4,
  },
  {
    name: '每月 600 分鐘，通勤族首選',
    shows: 'thing.calendar',
    target: sells(113),
    audiences: [[{ location: NORTH_LAKE.key }], [{ location: HOME.key }, { appliedPassport: true }]],
    sortNumber: 5,
  },
  { name: '員工試騎，內部活動', shows: 'scooter.wgt', target: toMissions, audiences: [] },
  // For a later version of the app: this one stays on the map.
  {
    name: '新款電動機車，敬請期待',
    shows: 'motorbike.EM100',
    target: { type: 'screen', screen: 'NO_SUCH_SCREEN' },
    sortNumber: 6,
  },
];

/** In place of an empty list of coupons. */
const couponAdvertisements: Advertisement[] = [
  { name: '騎乘任務，完成就送優惠券', shows: 'thing.coupon', target: toMissions, sortNumber: 1 },
  {
    name: '湖畔音樂節，現場領優惠券',
    shows: 'dino.waving',
    target: toWeb,
    audiences: [[{ location: HOME.key }]],
    sortNumber: 2,
  },
  {
    name: '申請校園證，師生專屬優惠',
    shows: 'thing.photo',
    target: toPassport,
    audiences: [[{ appliedPassport: false }]],
    sortNumber: 3,
  },
];

/**
 * Takes `shows` out of the record and makes it the last part of the picture's address. The name
 * has to be encoded because it is a single path segment holding Chinese text and a full-width
 * comma, at which the drawing later splits it into two lines. `address` must end with a slash,
 * since 'pictures/' is joined on directly.
 */
const withPictures = (address: string, ones: Advertisement[]): AdvertisementRecord[] =>
  ones.map(({ shows, ...one }) => ({
    ...one,
    imgSrc: `${address}pictures/banner/${encodeURIComponent(one.name)}/${shows}`,
  }));

/** `address` is that of the world, which serves the pictures too. */
export const optionsAt = (address: string): OptionRecord[] => [
  option('advertisements', withPictures(address, advertisements)),
  option('coupon_advertisements', withPictures(address, couponAdvertisements)),
  option(
    'flexible_missions',
    missions.map(({ badge = 'footprint', ...mission }) => ({
      ...mission,
      descAttrs: { ...mission.descAttrs, iconUrl: `${address}pictures/badge/${mission.id}/${badge}` },
    })),
  ),
  ...options,
];

/**
 * `optionsAt` above refers to this constant before its declaration. That works because the
 * function body runs only when called; a call while this module is still loading would throw. Both
 * towns get the same radius of 10, and the settings are keyed by the town's key.
 */
const options: OptionRecord[] = [
  option(
    'location_settings',
    Object.fromEntries(
      [HOME, NORTH_LAKE].map(({ key, centre }) => [
        key,
        {
          lat: centre.latitude,
          lng: centre.longitude,
          effectiveRadius: 10,
          localRidePlanEffectiveRadius: 10,
          localSpecialOfferEffectiveRadius: 10,
        },
      ]),
    ),
  ),
  option('passport_schools', {
    [LOCATION_KEY]: { name: '湖畔大學', shortName: '湖大' },
    [STUDENTS_ONLY_SCHOOL]: { name: '北湖科技大學', shortName: '北科' },
  }),
  option('apply_passport_hints', ['證件請清楚完整', '審核約需 1 至 2 個工作天']),
  option('termination_contract_survey', [
    { id: 1, key: 'wantToPause', text: '最近用不到，想先暫停' },
    { id: 2, key: 'insufficientQuantityOfScootersOrStations', text: '車輛或站點不夠多' },
    { id: 3, key: 'thereHaveOtherAlternatives', text: '有其他交通方式' },
    { id: 4, key: 'thereIsAProblemWithRiding', text: '騎乘時遇到問題' },
    { id: 5, key: 'ridePlanMinutesIsNotSuitableForMe', text: '方案時數不適合我' },
  ]),
  option('new_student_or_staff_coupon_gift', { couponId: 5, couponCode: 'CAMPUS' }),
  option('new_tourist_coupon_gift', { couponId: 4, couponCode: 'WELCOME' }),
  option('area_contract_mapping', {
    default: PLANS_ON_OFFER,
    [LOCATION_KEY]: PLANS_ON_OFFER,
  }),
  option('cancel_contract_auto_renew_config', { giftCouponId: STAY_COUPON.id, giftCouponCode: STAY_COUPON.code }),
];
