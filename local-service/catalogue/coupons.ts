/*
 * Holds the coupons and the partner offers of the local service, and turns them into the records
 * the app reads. Nested values such as discounts, conditions and attributes are written as JSON
 * text, which readers have to parse. Coupons are built once on loading, whereas offers are
 * completed per world because their pictures need its address. Dates count from the present, so
 * the entries don't go stale between runs.
 */
import type { CouponRecord, LifeCircleAdvertisementRecord } from '@/models/records/coupon';

const json = JSON.stringify;
const DAY_MS = 86_400_000;
/**
 * Takes negative and fractional days: -2 lies two days back, and 0.5 adds 43,200,000 ms. The text
 * is in UTC.
 */
export const daysFromNow = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

/** For a plan, and for more minutes. */
export const PLAN_COUPON = 19;
export const TOP_UP_COUPON = 21;
/** Offered to riders who are about to leave their plan. */
export const STAY_COUPON = { id: 20, code: 'STAY' };
/** Its code is good for one rider. */
export const PERSONAL_COUPON = { id: 22, code: 'FRIEND' };

/**
 * Fills in what the coupons have in common: a span from 30 days ago to 60 days ahead, and a single
 * condition in a list within a list. Having a code also limits the coupon to one per rider;
 * without one there is no limit.
 */
const coupon = (
  record: Pick<CouponRecord, 'id' | 'name'> & {
    discount: object;
    usable: Record<string, unknown>;
    code?: string;
    description?: string;
    /**
     * Leaves the attributes an empty object, for the case of a coupon that has no text to show.
     */
    hasNoInformation?: true;
  },
): CouponRecord => ({
  id: record.id,
  name: record.name,
  code: record.code ?? null,
  discount: json(record.discount),
  description: record.description ?? '',
  attributes: record.hasNoInformation ? '{}' : json({ information: `## ${record.name}\n\n結帳時選擇即可折抵。` }),
  details: '{}',
  usableConditions: json([[record.usable]]),
  price: null,
  availableStart: daysFromNow(-30),
  availableEnd: daysFromNow(60),
  perUserAmountLimitation: record.code ? 1 : null,
});

/**
 * Discount factors are the share that is still paid: 0.8 is 8 折, so 50 becomes 40. Other coupons
 * take off an amount or minutes, or name a ride plan.
 */
export const coupons: CouponRecord[] = [
  coupon({ id: 1, name: '騎乘 8 折', discount: { totalPriceDiscount: 0.8 }, usable: { forScooterRental: true } }),
  coupon({ id: 2, name: '騎乘折 10 元', discount: { reducedPrice: 10 }, usable: { forScooterRental: true } }),
  coupon({ id: 3, name: '免費 5 分鐘', discount: { reducedMinutes: 5 }, usable: { rentalDurationCeilMin: 10 } }),
  coupon({
    id: 4,
    name: '新朋友見面禮',
    discount: { reducedPrice: 15 },
    usable: { forScooterRental: true },
    code: 'WELCOME',
  }),
  coupon({
    id: 5,
    name: '校園新朋友',
    discount: { totalPriceDiscount: 0.7 },
    usable: { forScooterRental: true },
    code: 'CAMPUS',
  }),
  coupon({
    id: 6,
    name: '站點費率券',
    discount: { ridePlanId: 2 },
    usable: { forScooterRental: true },
    hasNoInformation: true,
  }),
  coupon({
    id: PLAN_COUPON,
    name: '方案首月 8 折',
    discount: { contractFirstMonthDiscount: 0.8 },
    usable: { forContractPurchase: true },
  }),
  coupon({
    ...STAY_COUPON,
    name: '續訂方案 5 折',
    description: '5 折',
    discount: { contractFirstMonthDiscount: 0.5 },
    usable: { forContractPurchase: true },
  }),
  coupon({
    ...PERSONAL_COUPON,
    name: '朋友送的 9 折',
    discount: { totalPriceDiscount: 0.9 },
    usable: { forScooterRental: true },
  }),
  coupon({ id: TOP_UP_COUPON, name: '加值 9 折', discount: { totalPriceDiscount: 0.9 }, usable: { forTopUp: true } }),
];

/**
 * Only the typed code is put in capitals, so codes in the list must be written that way. `friend`
 * finds coupon 22, an unknown code gives undefined, and coupons whose code is null can't match.
 */
export const couponByCode = (code: string) => coupons.find((candidate) => candidate.code === code.toUpperCase());

type Offer = Pick<LifeCircleAdvertisementRecord, 'id' | 'subject' | 'description' | 'locations' | 'isDeleted'> & {
  attributes: object;
  /** What its picture shows. */
  place?: 'cafe' | 'breakfast' | 'museum';
};
/**
 * Keeps the first ten characters, the date alone. It is the day in UTC, which in Taiwan is still
 * yesterday until eight in the morning.
 */
const dayFromNow = (days: number) => daysFromNow(days).slice(0, 10);
/**
 * Worked out once on loading and shared by the offers that are valid now.
 */
const running = { startDate: dayFromNow(-10), endDate: dayFromNow(40) };

/**
 * Besides the valid offers there is one that ended yesterday and one that is marked deleted, so
 * the app has something to leave out.
 */
const offers: Offer[] = [
  {
    id: 1,
    place: 'cafe',
    subject: '湖畔咖啡',
    description: '出示畫面即可使用。',
    attributes: { type: 'REUSABLE', ...running, couponContent: '外帶飲品折 10 元' },
  },
  {
    id: 2,
    place: 'breakfast',
    subject: '轉角早餐',
    description: '每人限用一次。\n\n- 平日 11:00 前\n- 不可外送',
    attributes: { type: 'DISPOSABLE', ...running, couponContent: '蛋餅買一送一' },
    locations: 'hsinchu',
  },
  {
    id: 3,
    place: 'museum',
    subject: '單車博物館',
    attributes: { type: 'DISPOSABLE', ...running, couponContent: '憑頁面免費入場', ctaLink: 'https://example.com/' },
  },
  { id: 4, subject: '春日市集', attributes: { startDate: dayFromNow(-10), endDate: dayFromNow(-1) } },
  { id: 5, subject: '夜貓書店', attributes: running, isDeleted: true },
];

/** `address` is that of the world, which serves the pictures too. */
export const offersAt = (address: string): LifeCircleAdvertisementRecord[] =>
  offers.map(({ attributes, place = 'cafe', ...offer }, index) => {
    // Offers without a place get the café picture. The closing number is the position from 0, not
    // the id: offer 2 ends in /1.
    const coverSrc = `${address}pictures/${place}/${encodeURIComponent(offer.subject ?? '')}/${index}`;
    // The defaults come before the offer's own fields, so they fill only what it leaves out. The
    // attributes come last, as text in place of the object.
    return {
      description: '',
      locations: '',
      isDeleted: false,
      ...offer,
      attributes: json({ coverSrc, ...attributes }),
    };
  });
