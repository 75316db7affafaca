/*
 * Maps the screen names of the account area to functions that load their pages. A loader imports
 * its module when it is called and picks the component out of it by name, so a page's code is not
 * needed before somebody opens it. Names that share a page share one loader constant. The
 * satisfies check holds the map to ScreenLoaders and still keeps the exact keys in its type.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Registration and change of number are the same two pages. */
const phoneNumberEntry = () =>
  import('./phone/PhoneNumberSendVerifiedCodeScreen').then((module) => module.PhoneNumberSendVerifiedCodeScreen);
/**
 * import() yields the whole module, so the component has to be taken out by its export name. This
 * holds for each loader here.
 */
const phoneCodeEntry = () =>
  import('./phone/PhoneNumberConfirmVerificationCodeScreen').then(
    (module) => module.PhoneNumberConfirmVerificationCodeScreen,
  );

/**
 * One component serves both legal names, and nothing in this map tells it which of the two was
 * asked for.
 */
const legalText = () => import('./legal/TermsAndPrivacyScreen').then((module) => module.TermsAndPrivacyScreen);

/** Accounts and member area. */
export const accountScreens = {
  // The arrow function matters: a bare import() would start loading as soon as this map is
  // evaluated.
  [S.REGISTER_SCREEN]: () => import('./signIn/RegisterScreen').then((module) => module.RegisterScreen),
  [S.EMAIL_VERIFY_SCREEN]: () => import('./signIn/EmailVerifyScreen').then((module) => module.EmailVerifyScreen),
  [S.EMAIL_VERIFY_CONFIRM_SCREEN]: () =>
    import('./signIn/EmailVerifyConfirmScreen').then((module) => module.EmailVerifyConfirmScreen),
  [S.PHONE_NUMBER_VERIFY_SCREEN]: phoneNumberEntry,
  [S.PHONE_NUMBER_UPDATE_SCREEN]: phoneNumberEntry,
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN]: phoneCodeEntry,
  [S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN]: phoneCodeEntry,
  // This component and its module go without the "Screen" ending that the key has. The path and
  // the export name count here, not the key.
  [S.DETECT_DEVICE_BIND_SCREEN]: () => import('./device/DetectDeviceBind').then((module) => module.DetectDeviceBind),
  [S.CHANGE_DEVICE_BIND_SCREEN]: () =>
    import('./device/ChangeDeviceBindScreen').then((module) => module.ChangeDeviceBindScreen),
  [S.MEMBER_SETTING_SCREEN]: () =>
    import('./settings/MemberSettingScreen').then((module) => module.MemberSettingScreen),
  [S.USERNAME_UPDATE_SCREEN]: () =>
    import('./settings/UsernameUpdateScreen').then((module) => module.UsernameUpdateScreen),
  [S.AUTO_RETURN_SETTING_SCREEN]: () =>
    import('./settings/AutoReturnSettingScreen').then((module) => module.AutoReturnSettingScreen),
  [S.TERMS_SCREEN]: legalText,
  [S.PRIVACY_SCREEN]: legalText,
  [S.ABOUT_SCREEN]: () => import('./legal/AboutScreen').then((module) => module.AboutScreen),
  [S.INVOICE_SETTING_SCREEN]: () =>
    import('./invoice/InvoiceSettingScreen').then((module) => module.InvoiceSettingScreen),
  [S.ACCOUNT_SETTING_SCREEN]: () =>
    import('./deletion/AccountSettingScreen').then((module) => module.AccountSettingScreen),
  [S.PERSONAL_PROFILE_SCREEN]: () =>
    import('./memberHome/PersonalProfileScreen').then((module) => module.PersonalProfileScreen),
  [S.MEMBER_INFO_SCREEN]: () => import('./olderMember/MemberInfoScreen').then((module) => module.MemberInfoScreen),
} satisfies ScreenLoaders;
