import { newId } from '../../ids';
import type { World } from '../../world';
import { addPastRide } from '../past';
import type { Rider } from '../rider';
import { ago, contract, DAY_MS, type Situations } from '../seeding';

const suspend = (world: World, rider: Rider, fine: number) =>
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
  });

/** Something is owed, or the account is suspended. */
export const checkoutRiders: Situations = {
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
      name: 'owes-plan',
      about: 'an unpaid instalment of a plan',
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
