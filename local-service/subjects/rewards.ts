/*
 * Hands out coupons by code, reports streaks and missions, and records which offers a rider has
 * used. Handlers read the signed-in rider's own lists or pass the rider to the mission helpers,
 * which do the work on missions and rewards. Ordinary codes and the personal code have separate
 * addresses built from one function. Refusals are replies with an error field.
 */
import type { ErrorReply } from '@/models/records/account';
import type {
  AwardedAdvertisementRecord,
  CouponCodeTypeReply,
  CouponRecord,
  LifeCircleAdvertisementRecord,
  UserCouponRecord,
} from '@/models/records/coupon';
import type { ComboStatusReply, UserFlexibleMissionRecord } from '@/models/records/mission';
import { couponByCode, coupons, offersAt, PERSONAL_COUPON } from '../catalogue/coupons';
import { numberParam, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { newId } from '../ids';
import { claimMission, comboOf, giveCoupon, syncMissions } from '../riders/missions';
import type { Rider } from '../riders/rider';

export const rewards = subject();

rewards.get('/coupons', (c) => c.json(coupons satisfies CouponRecord[]));
rewards.get('/user-coupons/self', (c) => c.json(signedIn(c).coupons satisfies UserCouponRecord[]));
/**
 * Only the given code is put into upper case, so the catalogue's code must be in upper case to
 * match.
 */
const isPersonal = (code: string | undefined) => code?.toUpperCase() === PERSONAL_COUPON.code;
rewards.get('/coupons/detect-code-type/:code', (c) =>
  c.json({ isUserCoupon: isPersonal(c.req.param('code')) } satisfies CouponCodeTypeReply),
);

/**
 * Counts how many times the rider holds the coupon, which the limit per rider needs.
 */
const holds = (rider: Rider, id: number) => rider.coupons.filter(({ couponId }) => couponId === id).length;

/** Each address knows its own codes only. */
const acquire = (ofOneRider: boolean) => (c: ServiceContext) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const code = c.req.param('code') ?? '';
  // The kind of code must fit the address. The personal code sent to the general address gives
  // true against false, and is then answered as not found without a lookup.
  const coupon = isPersonal(code) === ofOneRider ? couponByCode(code) : undefined;
  if (!coupon) return c.json({ error: 'COUPON_NOT_FOUND' } satisfies ErrorReply);
  // A coupon without a limit of its own can be held once. This comes before the search among all
  // riders, so a rider at the limit is told so and not that others have it.
  if (holds(rider, coupon.id) >= (coupon.perUserAmountLimitation ?? 1))
    return c.json({ error: 'OVER_PERUSER_COUNT' } satisfies ErrorReply);
  // The personal coupon can be held by one rider in the whole world, so every rider is searched.
  if (ofOneRider && world.riders.some((other) => holds(other, coupon.id) > 0))
    return c.json({ error: 'ACQUIRED_BY_OTHERS' } satisfies ErrorReply);
  return c.json(giveCoupon(world, rider, coupon.id) satisfies UserCouponRecord);
};
rewards.post('/coupons/acquire-by-code/:code', acquire(false));
rewards.post('/user-coupons/acquire-by-code/:code', acquire(true));

const combo = (withLogs: boolean) => (c: ServiceContext) => {
  // Keeps the first ten characters, which is the date part of an ISO timestamp, so a full time and
  // a plain date mean the same day.
  const day = (name: string) => (c.req.param(name) ?? '').slice(0, 10);
  const { current, highest, points, hpLogs } = comboOf(signedIn(c), day('from'), day('until'));
  // Stars are one less than the points: 5 points give 4 stars. When withLogs is false the spread
  // adds nothing, so the hpLogs field is absent.
  return c.json({
    lastCombo: current,
    maxCmobo: highest,
    stars: points - 1,
    ...(withLogs && { hpLogs }),
  } satisfies ComboStatusReply);
};
rewards.get('/user-flexible-mission/get-combo-status-for-scooter-rental/:from/:until', combo(false));
rewards.get('/user-flexible-mission/get-combo-status-for-scooter-rental-with-hp-logs/:from/:until', combo(true));

rewards.get('/user-flexible-mission/get-self', (c) =>
  c.json(signedIn(c).missions satisfies UserFlexibleMissionRecord[]),
);

/**
 * Both addresses below run the same synchronisation, and the client reads the result through
 * get-self.
 */
const sync = (c: ServiceContext) => {
  syncMissions(c.get('world'), signedIn(c));
  return c.json({});
};
rewards.post('/user-flexible-mission/sync-user-meta-missions', sync);
rewards.post('/user-flexible-mission/update-mission-progress', sync);
rewards.post('/user-flexible-mission/claim-rewards/:id', (c) => {
  // claimMission gives back an error or nothing, and the reply is chosen by that.
  const error = claimMission(c.get('world'), signedIn(c), numberParam(c, 'id'));
  return c.json(error ? { error } : { success: true });
});

rewards.get('/advertisements', (c) => c.json(offersAt(worldAddress(c)) satisfies LifeCircleAdvertisementRecord[]));
rewards.get('/account-advertisement-records/get-self', (c) =>
  c.json(signedIn(c).usedAdvertisements satisfies AwardedAdvertisementRecord[]),
);
rewards.post('/advertisements/action/use/:id', (c) => {
  const { usedAdvertisements } = signedIn(c);
  const advertisementId = numberParam(c, 'id');
  // An offer can be used once per rider. A second request is refused before another record is
  // added.
  if (usedAdvertisements.some((used) => used.advertisementId === advertisementId))
    return c.json({ error: 'ALREADY_USED' } satisfies ErrorReply);
  usedAdvertisements.push({ id: newId(c.get('world')), advertisementId, createdAt: new Date().toISOString() });
  return c.json({ success: true });
});
