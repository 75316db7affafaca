/*
 * Maps screen names to functions that load the matching component on demand. A screen's module is
 * imported when its loader is called, and the promise resolves to the one named export that is the
 * screen. `satisfies` checks the table against ScreenLoaders and still keeps the exact keys in its
 * type.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Coupons, missions and the shops of the life circle. */
export const rewardsScreens = {
  // `then` picks the component by its export name, so a rename in the module has to be made here
  // too.
  [S.USER_COUPON_LIST_SCREEN]: () =>
    import('./coupons/UserCouponListScreen').then((module) => module.UserCouponListScreen),
  // Takes the other screen from the same module as the entry above; a module that is already
  // loaded is not evaluated again.
  [S.HISTORY_USER_COUPON_LIST_SCREEN]: () =>
    import('./coupons/UserCouponListScreen').then((module) => module.HistoryUserCouponListScreen),
  [S.USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN]: () =>
    import('./coupons/UserCouponListWhenCheckoutScreen').then((module) => module.UserCouponListWhenCheckoutScreen),
  [S.ACQUIRE_COUPON_REDIRECTION_SCREEN]: () =>
    import('./coupons/AcquireCouponRedirectionScreen').then((module) => module.AcquireCouponRedirectionScreen),
  [S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN]: () =>
    import('./missions/ScooterRentalComboMissionInstructionsScreen').then(
      (module) => module.ScooterRentalComboMissionInstructionsScreen,
    ),
  [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN]: () =>
    import('./missions/ScooterRentalComboMissionScreen').then((module) => module.ScooterRentalComboMissionScreen),
  [S.ACHIEVE_USER_MISSION_HINT_SCREEN]: () =>
    import('./missions/AchieveUserMissionHintScreen').then((module) => module.AchieveUserMissionHintScreen),
  [S.REDIRECT_USE_USER_COUPON_SCREEN]: () =>
    import('./recommendation/RedirectUseUserCouponScreen').then((module) => module.RedirectUseUserCouponScreen),
  [S.RAVO_LIFE_CIRCLE_SCREEN]: () =>
    import('./lifeCircle/RavoLifeCircleScreen').then((module) => module.RavoLifeCircleScreen),
  [S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN]: () =>
    import('./lifeCircle/RavoLifeCircleAdvertisementScreen').then((module) => module.RavoLifeCircleAdvertisementScreen),
  [S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN]: () =>
    import('./lifeCircle/RavoLifeCircleAdvertisementUseScreen').then(
      (module) => module.RavoLifeCircleAdvertisementUseScreen,
    ),
} satisfies ScreenLoaders;
