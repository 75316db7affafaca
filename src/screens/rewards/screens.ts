import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Coupons, missions and the shops of the life circle. */
export const rewardsScreens: ScreenLoaders = {};
