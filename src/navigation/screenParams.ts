/**
 * What each screen is opened with, one row per screen that reads parameters: `PLAN_SCREEN: { ridePlanId: number };`.
 * A screen without a row takes anything and reads nothing. Parameters may come from links and notifications too:
 * screens check what they act on.
 */
export interface ScreenParams {
  [name: string]: object | undefined;
  /** `notification`: JSON text of the push message that was tapped. */
  USER_NOTIFICATION_REDIRECTION_SCREEN: { notification?: string };
  EMAIL_VERIFY_SCREEN: { isUpdateEmail?: boolean };
  EMAIL_VERIFY_CONFIRM_SCREEN: { email: string; isRegister: boolean; isUpdate: boolean };
  /** Where the code was sent to. */
  PHONE_NUMBER_VERIFY_CONFIRM_SCREEN: { phoneNumber?: string };
  PHONE_NUMBER_UPDATE_CONFIRM_SCREEN: { phoneNumber?: string };
}

/** `isByGoBack`: the rider came back to the screen. */
export type ScreenProps<Name extends string = string> = {
  route: { key?: string; name: string; params: ScreenParams[Name] & { isByGoBack?: boolean } };
};
