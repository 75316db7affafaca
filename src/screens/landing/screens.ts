/*
 * Maps the landing routes to loaders that promise their screen components. The splash screen is
 * imported with this module, while the others are fetched when their loader is called.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';
import { RavoSplashScreen } from './RavoSplashScreen';

/** Start of the app, and where links and payments come back to it. */
export const landingScreens = {
  // Always needed first.
  [S.SPLASH_SCREEN]: async () => RavoSplashScreen,
  // Three loaders share this module and pick their component from it by name, so renaming an
  // export there means changing it here.
  [S.REDIRECTION_SCREEN]: () => import('./LinkLandings').then((module) => module.RedirectionScreen),
  [S.CONTRACT_REDIRECTION_SCREEN]: () => import('./LinkLandings').then((module) => module.ContractRedirectScreen),
  [S.BIND_CARD_RESULT_REDIRECTION_SCREEN]: () =>
    import('./LinkLandings').then((module) => module.BindCardResultRedirectionScreen),
  [S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN]: () =>
    import('./LinePayCheckoutResultRedirectionScreen').then((module) => module.LinePayCheckoutResultRedirectionScreen),
  [S.USER_NOTIFICATION_REDIRECTION_SCREEN]: () =>
    import('./UserNotificationRedirectionScreen').then((module) => module.UserNotificationRedirectionScreen),
} satisfies ScreenLoaders;
