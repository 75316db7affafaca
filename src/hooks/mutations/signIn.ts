import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { LOGIN_TYPES } from '@/constants/app';
import { useUserProfile } from '@/hooks/queries/account';
import { AUTH, beginSession, fetchAuthQuietly, renewToken } from '@/hooks/queries/session';
import { useUserStore } from '@/stores/userStore';
import { defineMutation, reload } from './defineMutation';
import { changeProfile } from './profile';
import { orCodeError, orJsonError, replyOf } from './replies';

type LoginType = (typeof LOGIN_TYPES)[keyof typeof LOGIN_TYPES];
/** The provider's own answer, passed on as it came. */
type ProviderAnswer = Record<string, unknown>;

const oAuthSignIn = {
  [LOGIN_TYPES.APPLE]: accountApi.signInWithApple,
  [LOGIN_TYPES.GOOGLE]: accountApi.signInWithGoogle,
};

export const useOAuthSignIn = defineMutation({
  key: ['user', 'signin'],
  call: ({ type, payload }: { type: LoginType; payload: ProviderAnswer }) =>
    replyOf(oAuthSignIn[type](payload), orCodeError),
  // Not within the call: its answer would come after a change of rider, and count for nobody.
  onSuccess: async (reply) => {
    if (reply?.token) await beginSession(reply.token.id);
  },
});

type EmailRequest = { email: string };

export const useEmailLogin = defineMutation({
  call: (request: EmailRequest) => replyOf(accountApi.requireEmailForLogin(request), orCodeError),
});

export const useEmailRegister = defineMutation({
  call: (request: EmailRequest) => replyOf(accountApi.requireEmailForRegister(request), orCodeError),
});

export const EMAIL_EXISTS = 'EMAIL_EXISTS';

export const isSameAddress = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/** The address of the account, as the service has it now. The check takes over the token that came with a new one. */
async function readOwnAddress() {
  await fetchAuthQuietly().catch(() => {
    // The profile tells all the same.
  });
  return (await useUserProfile.fetchAfresh()).email ?? '';
}

export const useEmailUpdate = defineMutation({
  /** Answers whether the address is the rider's already: he has opened the mail, and nobody has told this phone. */
  call: async (request: EmailRequest, assertSameRider) => {
    try {
      await replyOf(accountApi.requireEmailForUpdate(request), orCodeError);
      return { isChanged: false };
    } catch (error) {
      if (refusalCode(error) !== EMAIL_EXISTS) throw error;
      assertSameRider();
      if (!isSameAddress(await readOwnAddress(), request.email)) throw error;
      return { isChanged: true };
    }
  },
});

export const useMobileUpdate = defineMutation({
  call: async (payload: { mobileNumber: string }) => ({
    ...(await replyOf(accountApi.requireMobileVerificationCode(payload), orCodeError)),
    payload,
  }),
  onSuccess: (_reply, { mobileNumber }) => {
    // A verified number is the rider's until the right code has come for the new one.
    if (!useUserStore.getState().user.isMobileVerified) changeProfile({ mobileNumber, mobileNumberVerified: false });
  },
});

export const useMobileUpdateVerify = defineMutation({
  // Where only the answer was lost, the page goes on.
  isQuiet: true,
  call: async (payload: { mobileNumber: string; verificationCode: string }) => ({
    ...(await replyOf(accountApi.verifyMobileAndUpdate(payload), orCodeError)),
    payload,
  }),
  onSuccess: (_reply, { mobileNumber }) => changeProfile({ mobileNumber, mobileNumberVerified: true }),
});

export const useVerifyPhoneNumber = defineMutation({
  key: ['verify', 'phoneNumber'],
  call: async (payload: { accountMobileNumber: string; verificationCode: string }, assertSameRider) => {
    const reply = await replyOf(accountApi.verifyPhoneNumber(payload), orCodeError);
    assertSameRider();
    if (reply?.token) await renewToken(reply.token);
    return { ...reply, payload };
  },
  onSuccess: (_reply, { accountMobileNumber }) => {
    reload(AUTH);
    changeProfile({ mobileNumber: accountMobileNumber, mobileNumberVerified: true });
  },
});

export const usePhoneVerifiedCode = defineMutation({
  key: ['user', 'verify', 'phone'],
  call: async ({ phoneNumber, forPhoneVerified = false }: { phoneNumber: string; forPhoneVerified?: boolean }) => {
    await replyOf(accountApi.getVerificationCode(phoneNumber, forPhoneVerified), orJsonError);
  },
  onSuccess: () => reload(AUTH),
});
