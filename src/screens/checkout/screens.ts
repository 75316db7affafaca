import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Ways to pay, and paying for rides and fines. */
export const checkoutScreens: ScreenLoaders = {
  [S.PAYMENT_METHOD_SETTING_SCREEN]: () =>
    import('./PaymentMethodSettingScreen').then((module) => module.PaymentMethodSettingScreen),
};
