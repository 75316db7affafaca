import type { ComponentType } from 'react';
import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';

// biome-ignore lint/suspicious/noExplicitAny: the navigator gives every screen its own route
export type ScreenComponent = ComponentType<any>;
type Loader = () => Promise<ScreenComponent>;

/**
 * What is drawn for a screen's name, loaded when it is first opened. Names that are missing here show a placeholder:
 * their screens are still to be built.
 */
export const screenComponents: Partial<Record<ScreenName, Loader>> = {
  [S.SPLASH_SCREEN]: () => import('@/screens/landing/RavoSplashScreen').then((module) => module.RavoSplashScreen),
  [S.REDIRECTION_SCREEN]: () => import('@/screens/landing/LinkLandings').then((module) => module.RedirectionScreen),
  [S.CONTRACT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinkLandings').then((module) => module.ContractRedirectScreen),
  [S.BIND_CARD_RESULT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinkLandings').then((module) => module.BindCardResultRedirectionScreen),
  [S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinePayCheckoutResultRedirectionScreen').then(
      (module) => module.LinePayCheckoutResultRedirectionScreen,
    ),
};
