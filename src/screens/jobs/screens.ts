import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** The map of jobs. */
export const jobsScreens: ScreenLoaders = {};
