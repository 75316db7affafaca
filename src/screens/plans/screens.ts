import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Ride plans and contracts. */
export const plansScreens: ScreenLoaders = {};
