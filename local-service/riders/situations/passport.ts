import type { Situations } from '../seeding';

/** Applications. */
export const passportRiders: Situations = {};
