import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Scanning, renting, riding and returning. */
export const rentalScreens: ScreenLoaders = {};
