import { addCoupons, addPastRides } from '../past';
import type { Situations } from '../seeding';

/** With a long past. */
export const historyRiders: Situations = {
  'Much of everything': [
    {
      name: 'collector',
      about: '500 rides, 200 coupons',
      prepare: (world, rider) => {
        addPastRides(world, rider, 500);
        addCoupons(world, rider, 200);
      },
    },
  ],
};
