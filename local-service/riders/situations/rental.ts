/*
 * Puts riders at different points of a rental: booked, riding, parked, or returned and not yet
 * paid. The steps go through the same world and rider, in the order a real rental takes: a free
 * machine is found, a ride starts on it, and the machine is then switched off or the ride
 * returned. Riders who should not count as beginners get their past rides first.
 */
import { reserve } from '../../city/reservations';
import type { World } from '../../world';
import { addPastRide } from '../past';
import type { Rider } from '../rider';
import { returnRide, startRide, switchMachine } from '../rides';
import { ago, freeMachine, MINUTE_MS, ride, type Situations } from '../seeding';

/** The app takes a rider's only ride for the first one, and teaches in it. */
function hasRiddenBefore(world: World, rider: Rider) {
  // Two rides, so that the one prepared afterwards is at least the third.
  for (const daysAgo of [9, 4]) addPastRide(world, rider, { daysAgo, minutes: 12 });
}

/** Booked, on a ride, or just back from one. */
export const rentalRiders: Situations = {
  Riding: [
    {
      name: 'riding-scooter',
      about: 'on a scooter for 12 minutes',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        ride(world, rider, 'SCOOTER', 12);
      },
    },
    {
      name: 'parked',
      about: 'on a scooter, parked and locked',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        // The inner call runs first and yields the machine or ride that is then switched off;
        // nothing returns it, so the rental goes on.
        switchMachine(world, rider, ride(world, rider, 'SCOOTER', 20), 'off');
      },
    },
    {
      name: 'riding-motorbike',
      about: 'on an e-motorbike for 15 minutes',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        ride(world, rider, 'VEHICLE', 15);
      },
    },
    {
      name: 'booked',
      about: 'a scooter is booked',
      prepare: (world, rider) => {
        const { id, createdAt } = reserve(world, freeMachine(world, 'SCOOTER'), rider.account.id);
        // Id and time are taken from the reservation itself, so the rider's own list agrees with
        // it.
        rider.bookedAt.push({ id, at: createdAt });
      },
    },
    {
      name: 'returned',
      about: 'returned a scooter, has not paid yet',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        // Begun 18 minutes back and returned now; no payment follows, so the bill stays open.
        returnRide(world, rider, ride(world, rider, 'SCOOTER', 18));
      },
    },
    {
      name: 'just-rented',
      about: 'rented a scooter a minute ago, has not switched it on yet',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        startRide(world, rider, freeMachine(world, 'SCOOTER'), ago(MINUTE_MS));
      },
    },
    {
      name: 'new-model',
      about: 'just rented a scooter of the new model, which the app teaches first',
      prepare: (world, rider) => {
        hasRiddenBefore(world, rider);
        // Asks for a free scooter of one model, and leaves the start time to startRide.
        startRide(world, rider, freeMachine(world, 'SCOOTER', 'wgt'));
      },
    },
    {
      name: 'first-ride',
      about: 'on a scooter for 3 minutes, for the first time',
      // No past rides are added here, unlike for the other riders on a scooter, so this one
      // remains the only ride.
      prepare: (world, rider) => void ride(world, rider, 'SCOOTER', 3),
    },
    {
      name: 'no-licence',
      about: 'may ride scooters, but no e-motorbikes; has not ridden yet',
      account: { isIdCardVerified: false, isDrivingLicenceVerified: false, isStudentCardVerified: false },
    },
  ],
};
