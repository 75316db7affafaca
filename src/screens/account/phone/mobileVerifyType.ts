/*
 * Builds the texts, the next screen and the back action of the phone number entry, as rows keyed
 * by screen name. A lookup under some other name gives undefined, as the return type says, while
 * the row for PHONE_NUMBER_VERIFY_SCREEN is typed as present and needs no check.
 */
import { ScreenNames as S } from '@/constants/screenNames';

type Row = {
  title: string;
  intro: string;
  primaryButtonContent: string;
  primaryButtonTarget: typeof S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN | typeof S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN;
  payload: { isRegister: boolean };
  handleGoBack: () => void;
};
/**
 * A null or undefined mobileNumber becomes an empty text in the intro for a change of number; the
 * registration row does not use it.
 */
type Input = { mobileNumber: string | null | undefined; handleRegisterGoBack: () => void; goBack: () => void };

/** The number entry serves registration and a change of number, by the name that it is opened under. */
export const createMobileVerifyType = ({
  mobileNumber,
  handleRegisterGoBack,
  goBack,
}: Input): Record<string, Row | undefined> & Record<typeof S.PHONE_NUMBER_VERIFY_SCREEN, Row> => ({
  [S.PHONE_NUMBER_UPDATE_SCREEN]: {
    title: '變更手機號碼',
    intro: `目前的手機號碼是 ${mobileNumber ?? ''} \n您想要將它更新成什麼呢？`,
    primaryButtonContent: '傳送驗證碼至手機',
    primaryButtonTarget: S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN,
    payload: { isRegister: false },
    handleGoBack: goBack,
  },
  [S.PHONE_NUMBER_VERIFY_SCREEN]: {
    title: '開始咘',
    intro: '請輸入手機號碼',
    primaryButtonContent: '傳送驗證碼至手機',
    primaryButtonTarget: S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN,
    payload: { isRegister: true },
    handleGoBack: handleRegisterGoBack,
  },
});
