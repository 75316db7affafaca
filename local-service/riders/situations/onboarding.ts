import type { Situations } from '../seeding';

/** First steps. */
export const onboardingRiders: Situations = {};
