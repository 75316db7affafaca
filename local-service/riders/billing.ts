/*
 * Works out what a ride costs and fills in the bill the app shows. `billOf` splits the ride into
 * ridden and parked minutes, lets `rateFor` choose the rate, takes off what the plan covers and
 * applies the coupon last. It stores nothing on the ride or the rider, so it can also price a ride
 * that is still running or try out another coupon.
 */
import type { CouponRecord } from '@/models/records/coupon';
import type { RidePlanRecord, RidePlanStat, UserRidePlanRecord } from '@/models/records/plan';
import type { RideBill } from '@/models/records/rideBill';
import { coupons } from '../catalogue/coupons';
import { BASIC_PLAN, MODEL_PLANS, planOfStation, ridePlans } from '../catalogue/plans';
import { nearestStation } from '../city/stations';
import type { World } from '../world';
import { allowanceAt } from './contracts';
import { isUsable } from './coupons';
import type { Rider } from './rider';
import type { Ride } from './rides';

const MINUTE_MS = 60_000;
/** The e-motorbikes that don't go by the basic rate. The app has these prices written in it. */
const VEHICLE_RATES: Record<string, RidePlanRecord> = {
  EM100: { minMinute: 6, minPrice: 12, normalRate: 2, stopRate: 0.6 },
  EM25: { minMinute: 6, minPrice: 9, normalRate: 1.5, stopRate: 0.5 },
};

/** How long the machine was switched on and how long it was parked. */
function timesOf({ actions, startedAt }: Ride, endedAt: number) {
  const times = { on: 0, off: 0 };
  actions.forEach((action, index) => {
    // Each action lasts until the next one, the last until the ride's end, and both ends are cut
    // to the ride. With an end at minute 3, "on" at 0 and "off" at 5 give 3 minutes on and none
    // off.
    const from = Math.max(startedAt, Date.parse(action.createdAt));
    const next = actions[index + 1];
    times[action.type] += Math.max(0, (next ? Math.min(endedAt, Date.parse(next.createdAt)) : endedAt) - from);
  });
  return times;
}

function discountOf({ discount }: CouponRecord): Record<string, unknown> {
  return typeof discount === 'string' ? JSON.parse(discount) : discount;
}

type Rate = { ridePlan: RidePlanRecord; ridePlanStat: RidePlanStat };

/** Without plan and coupon: the model's rate goes before that of the station where the ride began. */
function ordinaryRate({ type, model, startStationId }: Ride): Rate {
  // A model without its own entry keeps the basic plan, as spreading undefined adds nothing.
  if (type === 'VEHICLE') return { ridePlan: { ...BASIC_PLAN, ...VEHICLE_RATES[model] }, ridePlanStat: {} };
  const ofModel = ridePlans.find(({ id }) => id === MODEL_PLANS[model]);
  if (ofModel) return { ridePlan: ofModel, ridePlanStat: { isFromScooterModel: true } };
  const ofStation = planOfStation(startStationId);
  return { ridePlan: ofStation ?? BASIC_PLAN, ridePlanStat: { isFromRentalStation: !!ofStation } };
}

function rateFor(plan: UserRidePlanRecord | null, ride: Ride, coupon: CouponRecord | undefined): Rate {
  // A coupon that brings its own plan goes before the contract. `isFromContract` then stays unset,
  // so `billOf` uses none of the contract's minutes.
  const ofCoupon = coupon && ridePlans.find(({ id }) => id === discountOf(coupon).ridePlanId);
  if (ofCoupon) return { ridePlan: ofCoupon, ridePlanStat: { isFromDiscount: true } };
  if (plan?.ridePlan && ride.type === 'SCOOTER') {
    return { ridePlan: plan.ridePlan, ridePlanStat: { isFromContract: true } };
  }
  return ordinaryRate(ride);
}

function afterCoupon(cost: number, minutes: number, rate: number, coupon: CouponRecord) {
  // Only the first key of the discount counts. On a cost of 50, `totalPriceDiscount` 0.8 gives 40
  // and `reducedPrice` 20 gives 30. Other kinds leave the cost alone, and a result below zero is
  // raised to 0 by `billOf`.
  const [kind, amount] = Object.entries(discountOf(coupon))[0] ?? [];
  const value = Number(amount);
  if (kind === 'totalPriceDiscount') return cost * value;
  if (kind === 'reducedPrice') return cost - value;
  if (kind === 'reducedMinutes') return cost - Math.min(minutes, value) * rate;
  return cost;
}

/**
 * Zero rather than null: `??` in `billOf` would replace null with the ride's own coupon.
 */
export const NO_COUPON = 0;
type BillOptions = { endedAt?: number; userCouponId?: number | null };

/** Prices a ride as it stands, or as it would stand at another end or with another coupon. */
export function billOf(world: World, rider: Rider, ride: Ride, options: BillOptions = {}): RideBill {
  // An end already recorded on the ride goes before the one in the options, so only a running ride
  // can be priced at another end.
  const endedAt = ride.endedAt ?? options.endedAt ?? Date.now();
  const times = timesOf(ride, endedAt);
  // Begun minutes count in full and there is at least one: 61 seconds make 2.
  const minutes = Math.max(1, Math.ceil((endedAt - ride.startedAt) / MINUTE_MS));
  const ridden = Math.ceil(times.on / MINUTE_MS);
  // The remainder, not `times.off` rounded up by itself, which could bill a minute twice. With 90
  // seconds on and 90 off, 3 minutes split into 2 ridden and 1 parked.
  const parked = Math.max(0, minutes - ridden);
  const plan = allowanceAt(rider, endedAt);
  const userCouponId = options.userCouponId ?? ride.userCouponId;
  // A ride that is paid has spent its coupon.
  const userCoupon = rider.coupons.find((held) => held.id === userCouponId && (ride.isPaid || isUsable(held)));
  const coupon = coupons.find(({ id }) => id === userCoupon?.couponId);
  const { ridePlan, ridePlanStat } = rateFor(plan, ride, coupon);
  const { minMinute = 0, minPrice = 0, normalRate = 0, stopRate = 0 } = ridePlan as Record<string, number>;

  // A scooter brought back within its first minute costs nothing; vehicles have no such grace.
  const isFree = ride.type === 'SCOOTER' && endedAt - ride.startedAt < MINUTE_MS;
  const covered = ridePlanStat.isFromContract ? Math.min(minutes, plan?.remainingMinutes ?? 0) : 0;
  // Included minutes go to riding first and what is left of them to parking. For an EM100 without
  // coupon, 4 ridden and 5 parked minutes cost 12 for the start, which covers 6 minutes. The 2
  // left over shorten parking to 3 minutes at 0.6, so 13.8 is rounded to 14.
  const coveredByStart = minMinute + covered;
  const onCost = isFree ? 0 : minPrice + Math.max(0, ridden - coveredByStart) * normalRate;
  const offCost = isFree ? 0 : Math.max(0, parked - Math.max(0, coveredByStart - ridden)) * stopRate;
  const costBefore = Math.round(onCost + offCost);

  const rentalCost = coupon
    ? Math.max(0, Math.round(afterCoupon(costBefore, minutes, normalRate, coupon)))
    : costBefore;
  const stations = ride.type === 'SCOOTER' ? world.scooterStations : world.vehicleStations;
  // The same ride without its coupon, for the app to compare. The inner call finds no coupon, so
  // it doesn't call itself again.
  const before = coupon && billOf(world, rider, ride, { ...options, userCouponId: NO_COUPON });
  const machine = world.machines.find(({ type, id }) => type === ride.type && id === ride.machineId);
  // Basis for `rentalCostWithoutContract`, which charges parked minutes at the riding rate too: 9
  // minutes on an EM100 make 12 + 3 × 2 = 18.
  const ordinary = ordinaryRate(ride).ridePlan;

  return {
    ...(ride.type === 'SCOOTER'
      ? { scooterRentalLogId: ride.id, imei: ride.unit }
      : { rentalLogId: ride.id, ModemID: ride.unit }),
    deviceType: ride.model,
    rentalEndedAt: new Date(endedAt).toISOString(),
    rentalDurationCeilMin: minutes,
    costPerMinDurationsAndCosts: { normalMinutes: { duration: times.on }, stopMinutes: { duration: times.off } },
    rentalCost,
    rentalCostWithoutContract: Math.round(
      (ordinary.minPrice ?? 0) + Math.max(0, minutes - (ordinary.minMinute ?? 0)) * (ordinary.normalRate ?? 0),
    ),
    onCost,
    offCost,
    ridePlan,
    ridePlanStat,
    isSpecialReturnWithoutAnyPayment: isFree,
    ...(ridePlanStat.isFromContract && {
      userContractId: plan?.userContractId,
      userRidePlanId: plan?.id,
      remainingMinutesBeforeApplied: plan?.remainingMinutes ?? 0,
      remainingMinutesToBeAppliedToTotalTime: covered,
      remainingMinutesToBeAppliedToTotalTimeCeilMin: covered,
    }),
    userCoupon:
      userCoupon && coupon && before
        ? {
            ...userCoupon,
            coupon,
            propsToDetectUsable: {
              rentalCost: before.rentalCost,
              onCost: before.onCost,
              offCost: before.offCost,
              rentalDurationCeilMin: minutes,
            },
          }
        : null,
    points: rider.account.points,
    initialStation: stations.find(({ id }) => id === ride.startStationId),
    // As long as it runs, the one where it would end now.
    returnStation:
      stations.find(({ id }) => id === ride.endStationId) ?? (machine && nearestStation(stations, machine)),
  };
}
