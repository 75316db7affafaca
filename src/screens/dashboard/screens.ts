import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** The map, with the sheets and notices that lie on it. */
export const dashboardScreens = {
  DASHBOARD_SCREEN: () => import('./DashboardScreenContainer').then((m) => m.DashboardScreenContainer),
  GUEST_DASHBOARD_SCREEN: () => import('./guest/GuestDashboardScreen').then((m) => m.GuestDashboardScreen),
  E_FENCE_INTRODUCTION_SCREEN: () =>
    import('./eFenceIntroduction/EFenceIntroductionScreen').then((m) => m.EFenceIntroductionScreen),
} satisfies ScreenLoaders;
