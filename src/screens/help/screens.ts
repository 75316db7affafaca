import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Help centre, announcements and notifications. */
export const helpScreens: ScreenLoaders = {};
