import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** The map, with the sheets and notices that lie on it. */
export const dashboardScreens: ScreenLoaders = {};
