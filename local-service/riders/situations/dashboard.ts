import type { Situations } from '../seeding';

/** What the map shows to some riders only. */
export const dashboardRiders: Situations = {};
