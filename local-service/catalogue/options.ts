import type { AdvertisementRecord, OptionRecord, OptionValues } from '@/models/records/option';
import { HOME, NORTH_LAKE } from '../city/stations';
import { daysFromNow, STAY_COUPON } from './coupons';
import { missions } from './missions';
import { LOCATION_KEY, STUDENTS_ONLY_SCHOOL } from './places';
import { PLANS_ON_OFFER } from './plans';

const option = <Name extends keyof OptionValues>(name: Name, value: OptionValues[Name]): OptionRecord => ({
  name,
  value: JSON.stringify(value),
});

type Advertisement = Omit<AdvertisementRecord, 'imgSrc'>;
const toPlans: Advertisement['target'] = { type: 'screen', screen: 'PURCHASE_RIDE_PLAN_SCREEN' };

/** One for each rule: the name says who sees it. */
const advertisements: Advertisement[] = [
  { name: '大家都看得到', target: toPlans },
  { name: '連到網頁', target: { type: 'link', url: 'https://example.com/' }, sortNumber: '2' },
  { name: '檔期內', target: toPlans, startAt: daysFromNow(-1), endAt: daysFromNow(30), sortNumber: 1 },
  { name: '檔期已過', target: toPlans, startAt: daysFromNow(-9), endAt: daysFromNow(-1) },
  { name: '檔期未到', target: toPlans, startAt: daysFromNow(1), endAt: daysFromNow(9) },
  { name: '只有開始日', target: toPlans, startAt: daysFromNow(1), sortNumber: 3 },
  { name: '日期無法讀取', target: toPlans, startAt: 'soon', endAt: 'later' },
  { name: '只在本地', target: toPlans, audiences: [[{ location: HOME.key }]], sortNumber: 4 },
  { name: '只在北湖', target: toPlans, audiences: [[{ location: NORTH_LAKE.key }]], sortNumber: 4 },
  {
    name: '兩地皆可',
    target: toPlans,
    audiences: [[{ location: NORTH_LAKE.key }], [{ location: HOME.key }, { appliedPassport: true }]],
    sortNumber: 5,
  },
  { name: '沒有對象', target: toPlans, audiences: [] },
  { name: '沒有去處', target: { type: 'screen', screen: 'NO_SUCH_SCREEN' }, sortNumber: 6 },
];

/** In place of an empty list of coupons. */
const couponAdvertisements: Advertisement[] = [
  { name: '任務拿優惠', target: { type: 'screen', screen: 'SCOOTER_RENTAL_COMBO_MISSION_SCREEN' }, sortNumber: 1 },
  {
    name: '本地活動',
    target: { type: 'link', url: 'https://example.com/' },
    audiences: [[{ location: HOME.key }]],
    sortNumber: 2,
  },
  {
    name: '申請校園證',
    target: { type: 'screen', screen: 'APPLY_PASSPORT_SCREEN' },
    audiences: [[{ appliedPassport: false }]],
    sortNumber: 3,
  },
];

const withPictures = (address: string, ones: Advertisement[]): AdvertisementRecord[] =>
  ones.map((one) => ({ ...one, imgSrc: `${address}pictures/banner/${encodeURIComponent(one.name)}` }));

/** `address` is that of the world, which serves the pictures too. */
export const optionsAt = (address: string): OptionRecord[] => [
  option('advertisements', withPictures(address, advertisements)),
  option('coupon_advertisements', withPictures(address, couponAdvertisements)),
  option(
    'flexible_missions',
    missions.map((mission) => ({
      ...mission,
      descAttrs: { ...mission.descAttrs, iconUrl: `${address}pictures/street/${mission.id}/0` },
    })),
  ),
  ...options,
];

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
