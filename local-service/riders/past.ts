import type { UserCouponRecord } from '@/models/records/coupon';
import { coupons, daysFromNow, PERSONAL_COUPON } from '../catalogue/coupons';
import { streetPicture } from '../catalogue/pictures';
import type { Machine } from '../city/machines';
import { newId } from '../ids';
import { pick } from '../random';
import { keepUpload } from '../uploads';
import type { World } from '../world';
import { billOf } from './billing';
import { spendCoins, spendMinutes } from './payments';
import type { Rider } from './rider';
import type { Ride } from './rides';

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

const machinesOf = (world: World, type: Machine['type']) =>
  world.machines.filter((machine) => machine.type === type && !machine.refuses);

type PastRide = {
  /** A scooter ride and an e-motorbike ride may share one. */
  id?: number;
  daysAgo: number;
  minutes: number;
  type?: Machine['type'];
  isPaid?: boolean;
  /** A coupon of the catalogue, spent on it. */
  couponId?: number;
  /** How many of the rider's coins have paid for it. */
  coins?: number;
  payType?: 'creditCard' | 'linePay';
};

/** A ride that is over, paid or not. */
export function addPastRide(
  world: World,
  rider: Rider,
  {
    id = newId(world),
    daysAgo,
    minutes,
    type = 'SCOOTER',
    isPaid = true,
    couponId,
    coins = 0,
    payType = 'creditCard',
  }: PastRide,
): Ride {
  const machine = pick(world.random, machinesOf(world, type));
  const stations = type === 'SCOOTER' ? world.scooterStations : world.vehicleStations;
  const startedAt = Date.now() - daysAgo * DAY_MS;
  const ride: Ride = {
    id,
    type,
    machineId: machine.id,
    unit: machine.unit,
    plate: machine.plate,
    model: machine.model,
    startStationId: pick(world.random, stations).id,
    endStationId: pick(world.random, stations).id,
    startedAt,
    endedAt: startedAt + minutes * MINUTE_MS,
    actions: (['off', 'on'] as const).map((type) => ({ type, createdAt: new Date(startedAt).toISOString() })),
    bill: null,
    userCouponId: couponId ? holdCoupon(world, rider, couponId, { isApplied: true }) : null,
    isPaid,
    satisfaction: isPaid ? 5 : null,
    returnPhotoId: null,
  };
  const [card] = rider.cards;
  ride.bill = {
    ...billOf(world, rider, ride),
    ...(isPaid && {
      points: coins,
      checkoutParams: {},
      payType,
      ...(payType === 'creditCard' && { cardType: card?.cardType, lastFour: card?.lastFour }),
    }),
  };
  if (isPaid) spendMinutes(rider, ride);
  if (coins > 0) {
    ride.transactionLogId = spendCoins(world, rider, ride, coins, ride.endedAt ?? startedAt);
    ride.charged = (ride.bill.rentalCost ?? 0) - coins;
  }
  rider.rides.push(ride);
  // Machines are asked for their last ride; whoever rides one now has a later one.
  if (type === 'SCOOTER' && machine.accountId === null) machine.rideId = ride.id;
  return ride;
}

/** Every second rider has taken one at the return. */
export function leaveReturnPhotos(world: World) {
  const photo = keepUpload(world, { type: 'image/png', bytes: streetPicture('還車照片', 1) });
  const rides = world.riders.flatMap((rider) => rider.rides.filter(({ endedAt }) => endedAt !== null));
  for (const [index, ride] of rides.entries()) if (index % 2) ride.returnPhotoId = photo;
}

/** Rides over the last months, oldest first. None is of today, whatever the time: it would begin a streak. */
export function addPastRides(world: World, rider: Rider, count: number) {
  for (let left = count; left > 0; left -= 1) {
    addPastRide(world, rider, { daysAgo: 0.3 + left * 0.7, minutes: 4 + Math.floor(world.random() * 30) });
  }
}

/** Nobody has the one that is for one rider. */
const common = coupons.filter(({ id }) => id !== PERSONAL_COUPON.id);

export function holdCoupon(world: World, rider: Rider, couponId: number, members: Partial<UserCouponRecord> = {}) {
  const id = newId(world);
  rider.coupons.push({
    id,
    couponId,
    isApplied: false,
    usableStart: daysFromNow(-20),
    usableEnd: daysFromNow(40),
    createdAt: daysFromNow(-20),
    transactionLogId: null,
    ...members,
  });
  return id;
}

export function addCoupons(world: World, rider: Rider, count: number) {
  for (let index = 0; index < count; index += 1) {
    const coupon = common[index % common.length];
    if (!coupon) return;
    holdCoupon(world, rider, coupon.id, { isApplied: index % 4 === 3, usableEnd: daysFromNow(3 + (index % 50)) });
  }
}
