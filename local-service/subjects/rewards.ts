import type { ErrorReply } from '@/models/records/account';
import type {
  AwardedAdvertisementRecord,
  CouponCodeTypeReply,
  CouponRecord,
  LifeCircleAdvertisementRecord,
  UserCouponRecord,
} from '@/models/records/coupon';
import type { ComboStatusReply, UserFlexibleMissionRecord } from '@/models/records/mission';
import { couponByCode, coupons, daysFromNow, shopOffers } from '../catalogue/coupons';
import { numberParam, type ServiceContext, signedIn, subject } from '../context';
import { newId } from '../ids';

export const rewards = subject();

const DAY_MS = 86_400_000;
const VALID_DAYS = 30;

rewards.get('/coupons', (c) => c.json(coupons satisfies CouponRecord[]));
rewards.get('/user-coupons/self', (c) => c.json(signedIn(c).coupons satisfies UserCouponRecord[]));
rewards.get('/coupons/detect-code-type/:code', (c) => c.json({ isUserCoupon: false } satisfies CouponCodeTypeReply));

const acquire = (c: ServiceContext) => {
  const rider = signedIn(c);
  const coupon = couponByCode(c.req.param('code') ?? '');
  if (!coupon) return c.json({ error: 'COUPON_NOT_FOUND' } satisfies ErrorReply);
  const held = rider.coupons.filter(({ couponId }) => couponId === coupon.id).length;
  if (held >= (coupon.perUserAmountLimitation ?? 1))
    return c.json({ error: 'OVER_PERUSER_COUNT' } satisfies ErrorReply);
  const acquired: UserCouponRecord = {
    id: newId(c.get('world')),
    couponId: coupon.id,
    isApplied: false,
    usableStart: new Date().toISOString(),
    usableEnd: daysFromNow(VALID_DAYS),
    createdAt: new Date().toISOString(),
  };
  rider.coupons.push(acquired);
  return c.json(acquired);
};
rewards.post('/coupons/acquire-by-code/:code', acquire);
rewards.post('/user-coupons/acquire-by-code/:code', acquire);

const dayOf = (at: number) => new Date(at).toLocaleDateString('sv', { timeZone: 'Asia/Taipei' });

/** Rides on one day after another; a day without one costs one of that day's three points. */
const combo = (withLogs: boolean) => (c: ServiceContext) => {
  const ridden = new Set(signedIn(c).rides.map(({ startedAt }) => dayOf(startedAt)));
  const from = Date.parse(`${c.req.param('from')?.slice(0, 10)}T00:00:00+08:00`);
  const until = Math.min(Date.now(), Date.parse(`${c.req.param('until')?.slice(0, 10)}T23:59:59+08:00`));
  const hpLogs: Record<string, number>[] = [];
  let points = 0;
  let current = 0;
  let highest = 0;
  for (let at = from; at <= until; at += DAY_MS) {
    const isRidden = ridden.has(dayOf(at));
    points = isRidden ? 3 : Math.max(0, points - 1);
    if (isRidden) current += 1;
    else if (!points) current = 0;
    highest = Math.max(highest, current);
    hpLogs.push({ [dayOf(at)]: points });
  }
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

/** The app keeps which missions the rider took; the service makes its own rows of them. */
const syncMissions = (c: ServiceContext) => {
  const rider = signedIn(c);
  const taken: { id: number; missionId: number; duration: [number, number] }[] = JSON.parse(
    rider.meta.get('missions')?.metaValue || '[]',
  );
  for (const { id, missionId, duration } of taken) {
    const mission =
      rider.missions.find(({ userMissionId }) => userMissionId === id) ??
      ({
        id: newId(c.get('world')),
        missionId,
        userMissionId: id,
        type: 'scooterRentalDays',
      } as UserFlexibleMissionRecord);
    const [from, until] = duration;
    const inWindow = rider.rides.filter(({ startedAt }) => startedAt >= from && startedAt <= until);
    const rentalDays = new Set(inWindow.map(({ startedAt }) => dayOf(startedAt))).size;
    const times = 3;
    const isClaimed = (mission.eventLogs ?? '').includes('claimed');
    Object.assign(mission, {
      target: JSON.stringify({ times }),
      startDate: new Date(from).toISOString(),
      endDate: new Date(until).toISOString(),
      eventLogs: JSON.stringify([
        { status: 'combostat', current: rentalDays, max: rentalDays, rentalDays },
        ...(rentalDays >= times ? [{ status: 'achieved', dateTime: new Date().toISOString() }] : []),
        ...(isClaimed ? [{ status: 'claimed' }] : []),
      ]),
    });
    if (!rider.missions.includes(mission)) rider.missions.push(mission);
  }
  return c.json({});
};
rewards.post('/user-flexible-mission/sync-user-meta-missions', syncMissions);
rewards.post('/user-flexible-mission/update-mission-progress', syncMissions);
rewards.post('/user-flexible-mission/claim-rewards/:id', (c) => {
  const rider = signedIn(c);
  const mission = rider.missions.find(({ id }) => id === numberParam(c, 'id'));
  if (!mission?.eventLogs.includes('achieved')) return c.json({ error: 'MISSION_NOT_ACHIEVED' });
  if (mission.eventLogs.includes('claimed')) return c.json({ error: 'ALREADY_CLAIMED' });
  mission.eventLogs = JSON.stringify([...JSON.parse(mission.eventLogs), { status: 'claimed' }]);
  rider.account.points += 10;
  return c.json({ success: true });
});

rewards.get('/advertisements', (c) => c.json(shopOffers satisfies LifeCircleAdvertisementRecord[]));
rewards.get('/account-advertisement-records/get-self', (c) =>
  c.json(signedIn(c).usedAdvertisements satisfies AwardedAdvertisementRecord[]),
);
rewards.post('/advertisements/action/use/:id', (c) => {
  signedIn(c).usedAdvertisements.push({
    id: newId(c.get('world')),
    advertisementId: numberParam(c, 'id'),
    createdAt: new Date().toISOString(),
  });
  return c.json({ success: true });
});
