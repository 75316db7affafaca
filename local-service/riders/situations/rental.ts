import { reserve } from '../../city/reservations';
import { returnRide, switchMachine } from '../rides';
import { freeMachine, ride, type Situations } from '../seeding';

/** Booked, on a ride, or just back from one. */
export const rentalRiders: Situations = {
  Riding: [
    {
      name: 'riding-scooter',
      about: 'on a scooter for 12 minutes',
      prepare: (world, rider) => void ride(world, rider, 'SCOOTER', 12),
    },
    {
      name: 'parked',
      about: 'on a scooter, parked and locked',
      prepare: (world, rider) => switchMachine(world, rider, ride(world, rider, 'SCOOTER', 20), 'off'),
    },
    {
      name: 'riding-motorbike',
      about: 'on an e-motorbike for 15 minutes',
      prepare: (world, rider) => void ride(world, rider, 'VEHICLE', 15),
    },
    {
      name: 'booked',
      about: 'a scooter is booked',
      prepare: (world, rider) => {
        const { id, createdAt } = reserve(world, freeMachine(world, 'SCOOTER'), rider.account.id);
        rider.bookedAt.push({ id, at: createdAt });
      },
    },
    {
      name: 'returned',
      about: 'returned a scooter, has not paid yet',
      prepare: (world, rider) => void returnRide(world, rider, ride(world, rider, 'SCOOTER', 18)),
    },
  ],
};
