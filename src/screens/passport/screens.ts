import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Applications for a passport or the right to rent. */
export const passportScreens: ScreenLoaders = {};
