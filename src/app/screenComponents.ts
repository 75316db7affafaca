import type { ComponentType } from 'react';
import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';
import { RavoSplashScreen } from '@/screens/landing/RavoSplashScreen';

// biome-ignore lint/suspicious/noExplicitAny: the navigator gives every screen its own route
export type ScreenComponent = ComponentType<any>;
type Loader = () => Promise<ScreenComponent>;

/** Registration and change of number are the same two pages. */
const phoneNumberEntry: Loader = () =>
  import('@/screens/account/phone/PhoneNumberSendVerifiedCodeScreen').then(
    (module) => module.PhoneNumberSendVerifiedCodeScreen,
  );
const phoneCodeEntry: Loader = () =>
  import('@/screens/account/phone/PhoneNumberConfirmVerificationCodeScreen').then(
    (module) => module.PhoneNumberConfirmVerificationCodeScreen,
  );

const legalText: Loader = () =>
  import('@/screens/account/legal/TermsAndPrivacyScreen').then((module) => module.TermsAndPrivacyScreen);

/**
 * What is drawn for a screen's name, loaded when it is first opened. Names that are missing here show a placeholder:
 * their screens are still to be built.
 */
export const screenComponents: Partial<Record<ScreenName, Loader>> = {
  // Always needed first.
  [S.SPLASH_SCREEN]: async () => RavoSplashScreen,
  [S.REDIRECTION_SCREEN]: () => import('@/screens/landing/LinkLandings').then((module) => module.RedirectionScreen),
  [S.CONTRACT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinkLandings').then((module) => module.ContractRedirectScreen),
  [S.BIND_CARD_RESULT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinkLandings').then((module) => module.BindCardResultRedirectionScreen),
  [S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/LinePayCheckoutResultRedirectionScreen').then(
      (module) => module.LinePayCheckoutResultRedirectionScreen,
    ),
  [S.USER_NOTIFICATION_REDIRECTION_SCREEN]: () =>
    import('@/screens/landing/UserNotificationRedirectionScreen').then(
      (module) => module.UserNotificationRedirectionScreen,
    ),
  [S.REGISTER_SCREEN]: () => import('@/screens/account/signIn/RegisterScreen').then((module) => module.RegisterScreen),
  [S.EMAIL_VERIFY_SCREEN]: () =>
    import('@/screens/account/signIn/EmailVerifyScreen').then((module) => module.EmailVerifyScreen),
  [S.EMAIL_VERIFY_CONFIRM_SCREEN]: () =>
    import('@/screens/account/signIn/EmailVerifyConfirmScreen').then((module) => module.EmailVerifyConfirmScreen),
  [S.PHONE_NUMBER_VERIFY_SCREEN]: phoneNumberEntry,
  [S.PHONE_NUMBER_UPDATE_SCREEN]: phoneNumberEntry,
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN]: phoneCodeEntry,
  [S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN]: phoneCodeEntry,
  [S.DETECT_DEVICE_BIND_SCREEN]: () =>
    import('@/screens/account/device/DetectDeviceBind').then((module) => module.DetectDeviceBind),
  [S.CHANGE_DEVICE_BIND_SCREEN]: () =>
    import('@/screens/account/device/ChangeDeviceBindScreen').then((module) => module.ChangeDeviceBindScreen),
  [S.MEMBER_SETTING_SCREEN]: () =>
    import('@/screens/account/settings/MemberSettingScreen').then((module) => module.MemberSettingScreen),
  [S.USERNAME_UPDATE_SCREEN]: () =>
    import('@/screens/account/settings/UsernameUpdateScreen').then((module) => module.UsernameUpdateScreen),
  [S.AUTO_RETURN_SETTING_SCREEN]: () =>
    import('@/screens/account/settings/AutoReturnSettingScreen').then((module) => module.AutoReturnSettingScreen),
  [S.TERMS_SCREEN]: legalText,
  [S.PRIVACY_SCREEN]: legalText,
  [S.ABOUT_SCREEN]: () => import('@/screens/account/legal/AboutScreen').then((module) => module.AboutScreen),
  [S.INVOICE_SETTING_SCREEN]: () =>
    import('@/screens/account/invoice/InvoiceSettingScreen').then((module) => module.InvoiceSettingScreen),
  [S.ACCOUNT_SETTING_SCREEN]: () =>
    import('@/screens/account/deletion/AccountSettingScreen').then((module) => module.AccountSettingScreen),
  [S.PAYMENT_METHOD_SETTING_SCREEN]: () =>
    import('@/screens/checkout/PaymentMethodSettingScreen').then((module) => module.PaymentMethodSettingScreen),
  [S.REQUEST_PERMISSIONS_SCREEN]: () =>
    import('@/screens/onboarding/RequestPermissionsScreen').then((module) => module.RequestPermissionsScreen),
  [S.ONBOARD_INVESTIGATION_SCREEN]: () =>
    import('@/screens/onboarding/OnboardInvestigationScreen').then((module) => module.OnboardInvestigationScreen),
  [S.PERSONAL_PROFILE_SCREEN]: () =>
    import('@/screens/account/memberHome/PersonalProfileScreen').then((module) => module.PersonalProfileScreen),
  [S.MEMBER_INFO_SCREEN]: () =>
    import('@/screens/account/olderMember/MemberInfoScreen').then((module) => module.MemberInfoScreen),
};
