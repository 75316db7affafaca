/*
 * Describes riders who have something to settle: a ride just returned, an unpaid ride or
 * instalment, or a penalty. The returned rides share one factory that adds a past ride, then a
 * contract if asked for, and ends a fresh ride last. Riders with samePhoneAs do nothing themselves
 * and rely on the owner named there being created before them.
 */
import { coupons, daysFromNow } from '../../catalogue/coupons';
import { newId } from '../../ids';
import type { World } from '../../world';
import { addPastRide } from '../past';
import type { Rider } from '../rider';
import { returnRide } from '../rides';
import { ago, contract, DAY_MS, HOUR_MS, ride, type Situation, type Situations } from '../seeding';

/**
 * Began a day ago and ends six days ahead, with createdAt equal to the start in days. Each call
 * appends another penalty, so a rider can collect several, as one with a long history does.
 */
export const suspend = (world: World, rider: Rider, fine: number) =>
  rider.penalties.push({
    id: newId(world),
    type: 'suspended',
    fine,
    description: '未依規定停放車輛',
    isRevoked: false,
    isSatisfied: false,
    startingTime: new Date(ago(DAY_MS)).toISOString(),
    endTime: new Date(ago(-6 * DAY_MS)).toISOString(),
    remark: null,
    createdAt: new Date(ago(DAY_MS)).toISOString(),
  });

/** Just back with a scooter, under a plan when there is one. */
const returned =
  (minutes: number, plan?: { contractId: number; boughtAgo: number; minutesLeft?: number }): Situation['prepare'] =>
  (world, rider) => {
    // Lies before any plan bought here, the oldest of which is 10 days old, and means that the
    // ride returned below is not the rider's only one.
    addPastRide(world, rider, { daysAgo: 20, minutes: 12 });
    // Has to come before the return, so that the plan is in place when the ride ends. A pass
    // bought an hour ago with a ride of 18 minutes was 42 minutes old when the ride began.
    if (plan) contract(world, rider, plan.contractId, ago(plan.boughtAgo));
    // Compared with undefined, so that 0 minutes left would count as a value too. With 5 left and
    // a ride of 25 minutes, 20 are not covered.
    if (rider.plan && plan?.minutesLeft !== undefined) rider.plan.remainingMinutes = plan.minutesLeft;
    returnRide(world, rider, ride(world, rider, 'SCOOTER', minutes));
  };

/** Something is to be paid, or the account is suspended. */
export const checkoutRiders: Situations = {
  'Back from a ride': [
    { name: 'returned-free', about: 'after half a minute: nothing to pay', prepare: returned(0.5) },
    {
      name: 'returned-monthly',
      about: 'monthly minutes cover the ride',
      prepare: returned(18, { contractId: 112, boughtAgo: 10 * DAY_MS }),
    },
    {
      name: 'returned-monthly-over',
      about: 'the ride took more than the month had left',
      prepare: returned(25, { contractId: 111, boughtAgo: 10 * DAY_MS, minutesLeft: 5 }),
    },
    {
      name: 'returned-hourly',
      about: 'with an hourly pass',
      prepare: returned(18, { contractId: 121, boughtAgo: HOUR_MS }),
    },
    {
      name: 'returned-old-plan',
      about: 'under one of the old monthly rents',
      prepare: returned(45, { contractId: 131, boughtAgo: 10 * DAY_MS }),
    },
    { name: 'returned-owes-coins', about: 'owes 30 coins', account: { points: -30 }, prepare: returned(18) },
    {
      name: 'returned-rate-coupon',
      about: 'has a coupon that changes the rate',
      prepare: (world, rider) => {
        // The factory gives back a function typed as optional, hence the ?. before the call.
        returned(18)?.(world, rider);
        // A discount need not be text, so it is turned into a string before the search; the first
        // coupon that mentions ridePlanId is taken.
        const coupon = coupons.find(({ discount }) => String(discount).includes('ridePlanId'));
        // Replaces the whole list, so this is the only coupon the rider can choose. It has been
        // usable since yesterday and stays so for five days.
        rider.coupons = [
          {
            id: newId(world),
            couponId: Number(coupon?.id),
            isApplied: false,
            usableStart: daysFromNow(-1),
            usableEnd: daysFromNow(5),
            createdAt: daysFromNow(-1),
          },
        ];
      },
    },
  ],
  Owing: [
    {
      name: 'owes-scooter',
      about: 'an unpaid scooter ride',
      prepare: (world, rider) => void addPastRide(world, rider, { daysAgo: 2, minutes: 25, isPaid: false }),
    },
    {
      name: 'owes-motorbike',
      about: 'an unpaid e-motorbike ride',
      prepare: (world, rider) =>
        void addPastRide(world, rider, { daysAgo: 2, minutes: 25, isPaid: false, type: 'VEHICLE' }),
    },
    {
      name: 'owes-older-scooter',
      about: 'an unpaid scooter ride, and a paid one since',
      // The debt is not on the latest ride: the one of yesterday is paid, the one of five days ago
      // is not. Whoever looks at the last ride alone misses it.
      prepare: (world, rider) => {
        addPastRide(world, rider, { daysAgo: 5, minutes: 25, isPaid: false });
        addPastRide(world, rider, { daysAgo: 1, minutes: 9 });
      },
    },
    {
      name: 'owes-plan',
      about: 'an unpaid instalment of a plan',
      // At 40 days the contract has run past its first month; 'returned-old-plan' holds the same
      // one at 10 days.
      prepare: (world, rider) => void contract(world, rider, 131, ago(40 * DAY_MS)),
    },
    {
      name: 'other-owes-scooter',
      about: 'another account of the phone owes a scooter ride',
      samePhoneAs: 'owes-scooter',
    },
    { name: 'other-owes-motorbike', about: 'another account owes an e-motorbike ride', samePhoneAs: 'owes-motorbike' },
    { name: 'other-owes-plan', about: 'another account owes an instalment', samePhoneAs: 'owes-plan' },
  ],
  Suspended: [
    { name: 'suspended', about: 'until next week', prepare: (world, rider) => void suspend(world, rider, 0) },
    { name: 'fined', about: 'until a fine is paid', prepare: (world, rider) => void suspend(world, rider, 500) },
    { name: 'other-suspended', about: 'another account of the phone is suspended', samePhoneAs: 'suspended' },
    { name: 'other-fined', about: 'another account has a fine to pay', samePhoneAs: 'fined' },
  ],
};
