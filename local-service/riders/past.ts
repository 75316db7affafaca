import { coupons, daysFromNow, PERSONAL_COUPON } from '../catalogue/coupons';
import { streetPicture } from '../catalogue/pictures';
import type { Machine } from '../city/machines';
import { newId } from '../ids';
import { pick } from '../random';
import { keepUpload } from '../uploads';
import type { World } from '../world';
import { billOf } from './billing';
import type { Rider } from './rider';
import type { Ride } from './rides';

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

const machinesOf = (world: World, type: Machine['type']) =>
  world.machines.filter((machine) => machine.type === type && !machine.refuses);

/** A ride that is over, paid or not. */
export function addPastRide(
  world: World,
  rider: Rider,
  {
    daysAgo,
    minutes,
    type = 'SCOOTER',
    isPaid = true,
  }: { daysAgo: number; minutes: number; type?: Machine['type']; isPaid?: boolean },
): Ride {
  const machine = pick(world.random, machinesOf(world, type));
  const stations = type === 'SCOOTER' ? world.scooterStations : world.vehicleStations;
  const startedAt = Date.now() - daysAgo * DAY_MS;
  const ride: Ride = {
    id: newId(world),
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
    userCouponId: null,
    isPaid,
    satisfaction: isPaid ? 5 : null,
    returnPhotoId: null,
  };
  const [card] = rider.cards;
  ride.bill = {
    ...billOf(world, rider, ride),
    ...(isPaid && {
      points: 0,
      checkoutParams: {},
      payType: 'creditCard',
      cardType: card?.cardType,
      lastFour: card?.lastFour,
    }),
  };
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

/** Rides over the last months, oldest first. */
export function addPastRides(world: World, rider: Rider, count: number) {
  for (let left = count; left > 0; left -= 1) {
    addPastRide(world, rider, { daysAgo: left * 0.7, minutes: 4 + Math.floor(world.random() * 30) });
  }
}

/** Nobody has the one that is for one rider. */
const common = coupons.filter(({ id }) => id !== PERSONAL_COUPON.id);

export function addCoupons(world: World, rider: Rider, count: number) {
  for (let index = 0; index < count; index += 1) {
    const coupon = common[index % common.length];
    if (!coupon) return;
    rider.coupons.push({
      id: newId(world),
      couponId: coupon.id,
      isApplied: index % 4 === 3,
      usableStart: daysFromNow(-20),
      usableEnd: daysFromNow(3 + (index % 50)),
      createdAt: daysFromNow(-20),
      transactionLogId: null,
    });
  }
}
