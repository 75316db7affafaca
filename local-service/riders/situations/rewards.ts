/*
 * Gives riders coupons and missions in various states. For missions, past rides and a stored
 * choice of missions are laid down first, then syncMissions works on both, and one reward is
 * claimed from the result. For coupons, the rider's list is replaced outright. Dates are counted
 * from today, so waiting, running and ended cases stay that way.
 */
import type { UserCouponRecord } from '@/models/records/coupon';
import type { MissionMeta } from '@/models/records/meta';
import { daysFromNow } from '../../catalogue/coupons';
import { newId } from '../../ids';
import type { World } from '../../world';
import { claimMission, syncMissions } from '../missions';
import { addPastRide } from '../past';
import { type Rider, setMeta } from '../rider';
import { ago, contract, DAY_MS, type Situations } from '../seeding';

/**
 * Shared by the rides, the mission windows and the age of the stored row, which have to agree.
 */
const BEGUN_DAYS_AGO = 10;

/** As the app writes it: from a midnight to the second before another. */
function windowFrom(daysAgo: number, days: number): MissionMeta['duration'] {
  // The Swedish locale writes dates as year-month-day, which with the fixed offset makes today's
  // midnight in Taipei, whatever time zone the service runs in.
  const today = new Date(`${new Date().toLocaleDateString('sv', { timeZone: 'Asia/Taipei' })}T00:00:00+08:00`);
  const start = today.getTime() - daysAgo * DAY_MS;
  // With 10 and 7, the window opens at midnight ten days ago and closes at 23:59:59 four days ago;
  // with 3 and 7, it opens one second later.
  return [start, start + days * DAY_MS - 1000];
}

function beginMissions(world: World, rider: Rider) {
  // Counts from 10 down to 1: ten rides on ten days, none today.
  for (let daysAgo = BEGUN_DAYS_AGO; daysAgo > 0; daysAgo -= 1) addPastRide(world, rider, { daysAgo, minutes: 9 });
  const taken: MissionMeta[] = [
    { id: 1, missionId: 1, duration: windowFrom(BEGUN_DAYS_AGO, 7) },
    { id: 2, missionId: 1, duration: windowFrom(BEGUN_DAYS_AGO - 7, 7) },
    { id: 3, missionId: 2, duration: windowFrom(BEGUN_DAYS_AGO, 30) },
    { id: 4, missionId: 3, duration: windowFrom(BEGUN_DAYS_AGO, 60) },
  ];
  setMeta(rider, 'missions', taken);
  const row = rider.meta.get('missions');
  // The row is looked up after setMeta has stored it, and made as old as the first window.
  if (row) row.createdAt = new Date(ago(BEGUN_DAYS_AGO * DAY_MS)).toISOString();
  syncMissions(world, rider);
  const combo = rider.missions.find(({ userMissionId }) => userMissionId === 3);
  // The search goes by the id given in the list above, but the claim takes the mission's own id.
  if (combo) claimMission(world, rider, combo.id);
}

function holdOneOfEach(world: World, rider: Rider) {
  // The given members come last, so they override the defaults, even with null.
  const coupon = (couponId: number, members: Partial<UserCouponRecord>): UserCouponRecord => ({
    id: newId(world),
    couponId,
    isApplied: false,
    usableStart: daysFromNow(-10),
    usableEnd: daysFromNow(30),
    createdAt: daysFromNow(-10),
    ...members,
  });
  rider.coupons = [
    coupon(1, {}),
    coupon(2, { usableStart: daysFromNow(2) }),
    coupon(3, { usableEnd: daysFromNow(3) }),
    coupon(4, { usableEnd: daysFromNow(-1) }),
    coupon(5, { isApplied: true }),
    coupon(2, { usableStart: null, usableEnd: null }),
    // Nothing is written about this one.
    coupon(6, {}),
  ];
}

/** Coupons and missions. */
export const rewardsRiders: Situations = {
  Rewards: [
    {
      name: 'missions',
      about: 'began the missions ten days ago, rode each day up to yesterday; one reward waits, one is claimed',
      prepare: beginMissions,
    },
    { name: 'coupons', about: 'a coupon in each state', prepare: holdOneOfEach },
    {
      name: 'no-coupons',
      about: 'without any coupon',
      prepare: (_, rider) => {
        rider.coupons = [];
      },
    },
    {
      name: 'monthly-active',
      about: 'monthly minutes, rode this week and holds the coupon for more minutes',
      prepare: (world, rider) => {
        // The rides lie 5, 3 and 1 days back, all within the contract that began ten days ago.
        for (const daysAgo of [5, 3, 1]) addPastRide(world, rider, { daysAgo, minutes: 19 });
        contract(world, rider, 112, ago(10 * DAY_MS));
      },
    },
  ],
};
