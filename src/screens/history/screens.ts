import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Past rides, bills, minutes and coins. */
export const historyScreens: ScreenLoaders = {};
