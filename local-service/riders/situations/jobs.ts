import type { Situations } from '../seeding';

/** The map of jobs. */
export const jobsRiders: Situations = {};
