import type { Situations } from '../seeding';

/** Reports and notifications. */
export const helpRiders: Situations = {};
