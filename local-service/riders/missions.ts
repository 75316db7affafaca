/*
 * Counts a rider's scooter days and turns them into mission progress, achievements and coupons.
 * syncMissions reads the missions taken from the rider's meta, adds missing rows to rider.missions
 * and writes the counts and any new achievement into each row's eventLogs, a JSON text.
 * claimMission reads only that log, so a sync has to have recorded the achievement before a claim
 * can succeed and hand out the coupon. Days are calendar days in Taipei throughout.
 */
import type { MissionMeta } from '@/models/records/meta';
import type { MissionEventLog, UserFlexibleMissionRecord } from '@/models/records/mission';
import { daysFromNow } from '../catalogue/coupons';
import { missions } from '../catalogue/missions';
import { newId } from '../ids';
import type { World } from '../world';
import type { Rider } from './rider';

const DAY_MS = 86_400_000;
const VALID_DAYS = 30;

/**
 * The Swedish locale writes dates as YYYY-MM-DD, so days compare correctly as strings and fit into
 * midnightOf. 17:00 UTC already belongs to the next day, as Taipei is eight hours ahead.
 */
const dayOf = (at: number) => new Date(at).toLocaleDateString('sv', { timeZone: 'Asia/Taipei' });
const midnightOf = (day: string) => Date.parse(`${day}T00:00:00+08:00`);

export function giveCoupon(world: World, rider: Rider, couponId: number) {
  const coupon = {
    id: newId(world),
    couponId,
    isApplied: false,
    usableStart: new Date().toISOString(),
    usableEnd: daysFromNow(VALID_DAYS),
    createdAt: new Date().toISOString(),
  };
  rider.coupons.push(coupon);
  return coupon;
}

/** The streak begins to count on the day on which the rider opened the missions. */
const openedOn = ({ meta }: Rider) => dayOf(Date.parse(meta.get('missions')?.createdAt ?? new Date().toISOString()));
/**
 * The set counts several rides on one day once, and a ride past midnight belongs to the day on
 * which it started.
 */
const riddenDays = ({ rides }: Rider, from = 0, until = Date.now()) =>
  new Set(
    rides
      .filter(({ type, startedAt }) => type === 'SCOOTER' && startedAt >= from && startedAt <= until)
      .map(({ startedAt }) => dayOf(startedAt)),
  );

/**
 * Days with a scooter ride, up to the last one asked for. A day without costs one of that day's three points, and half
 * of the streak when none is left. The days asked for only choose the points that are told. Days are "YYYY-MM-DD".
 */
export function comboOf(rider: Rider, firstDay: string, lastDay: string) {
  const ridden = riddenDays(rider);
  const until = Math.min(Date.now(), midnightOf(lastDay) + DAY_MS - 1);
  const hpLogs: Record<string, number>[] = [];
  let points = 0;
  let current = 0;
  let highest = 0;
  for (let at = midnightOf(openedOn(rider)); at <= until; at += DAY_MS) {
    const day = dayOf(at);
    if (ridden.has(day)) {
      points = 3;
      current += 1;
    } else if (points > 0) {
      // After four ridden days, three days off take the points from 3 to 0 and the streak from 4
      // to 2. Further days off change nothing, because the halving happens only on the step to 0;
      // the next ride makes the streak 3, with full points.
      points -= 1;
      if (points === 0) current = Math.floor(current / 2);
    }
    highest = Math.max(highest, current);
    if (day >= firstDay) hpLogs.push({ [day]: points });
  }
  return { current, highest, points, hpLogs };
}

const logsOf = ({ eventLogs }: UserFlexibleMissionRecord): MissionEventLog[] => JSON.parse(eventLogs);

/**
 * max stops at yesterday so that a streak growing today can exceed it; with today included,
 * current could never be greater than max.
 */
function progressOf(rider: Rider, [from, until]: [number, number]) {
  const begun = openedOn(rider);
  const { current } = comboOf(rider, begun, dayOf(Date.now()));
  const { highest: max } = comboOf(rider, begun, dayOf(Date.now() - DAY_MS));
  return { current, max, rentalDays: riddenDays(rider, from, until).size };
}

/** The app keeps which missions the rider took; the service makes its own rows of them, and counts. */
export function syncMissions(world: World, rider: Rider) {
  const taken: MissionMeta[] = JSON.parse(rider.meta.get('missions')?.metaValue || '[]');
  for (const { id: userMissionId, missionId, duration } of taken) {
    const mission = missions.find(({ id }) => id === missionId);
    if (!mission) continue;
    const { type, times = 1 } = mission;
    let record = rider.missions.find((known) => known.userMissionId === userMissionId);
    if (!record) {
      const [startDate, endDate] = duration.map((at) => new Date(at).toISOString()) as [string, string];
      const target = JSON.stringify(type === 'highestScooterRentalCombo' ? {} : { times });
      record = { id: newId(world), missionId, userMissionId, type, target, startDate, endDate, eventLogs: '[]' };
      rider.missions.push(record);
    }
    // The combostat entry is dropped here and written afresh below, so the log holds one of them,
    // in first place, while achieved and claimed events keep their order.
    const events = logsOf(record).filter(({ status }) => status !== 'combostat');
    const [from, until] = duration;
    const progress = progressOf(rider, duration);
    const lastAchieved = events.findLast(({ status }) => status === 'achieved')?.dateTime;
    const isNew =
      type === 'highestScooterRentalCombo'
        ? // A record can be broken every day anew.
          progress.current > progress.max && (!lastAchieved || dayOf(Date.parse(lastAchieved)) !== dayOf(Date.now()))
        : !lastAchieved && (type === 'scooterRentalCombo' ? progress.current : progress.rentalDays) >= times;
    // Outside its duration a mission still gets its counts refreshed, but no achievement.
    const isRunning = Date.now() >= from && Date.now() <= until;
    if (isNew && isRunning) events.push({ status: 'achieved', dateTime: new Date().toISOString() });
    record.eventLogs = JSON.stringify([{ status: 'combostat', ...progress }, ...events]);
  }
}

/** Answers why not, if so. */
export function claimMission(world: World, rider: Rider, id: number): string | null {
  const record = rider.missions.find((known) => known.id === id);
  // The latest event decides: after a claim, a newly broken record adds another achieved event,
  // and the mission can be claimed again.
  const last = record && logsOf(record).findLast(({ status }) => status !== 'combostat');
  if (!record || !last) return 'MISSION_NOT_ACHIEVED';
  if (last.status === 'claimed') return 'ALREADY_CLAIMED';
  record.eventLogs = JSON.stringify([...logsOf(record), { status: 'claimed' }]);
  const reward = missions.find((mission) => mission.id === record.missionId)?.rewardCouponId;
  if (reward) giveCoupon(world, rider, reward);
  return null;
}
