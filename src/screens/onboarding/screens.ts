import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** First steps and tutorials. */
export const onboardingScreens: ScreenLoaders = {
  [S.REQUEST_PERMISSIONS_SCREEN]: () =>
    import('./RequestPermissionsScreen').then((module) => module.RequestPermissionsScreen),
  [S.ONBOARD_INVESTIGATION_SCREEN]: () =>
    import('./OnboardInvestigationScreen').then((module) => module.OnboardInvestigationScreen),
};
