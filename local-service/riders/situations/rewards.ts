import type { Situations } from '../seeding';

/** Coupons and missions. */
export const rewardsRiders: Situations = {};
