import { accountApi } from '@/api/accountApi';
import { LOGIN_TYPES } from '@/constants/app';
import { beginSession, renewToken } from '@/hooks/queries/session';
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

export const useEmailUpdate = defineMutation({
  call: (request: EmailRequest) => replyOf(accountApi.requireEmailForUpdate(request), orCodeError),
});

export const useMobileUpdate = defineMutation({
  call: async (payload: { mobileNumber: string }) => ({
    ...(await replyOf(accountApi.requireMobileVerificationCode(payload), orCodeError)),
    payload,
  }),
  onSuccess: (_reply, { mobileNumber }) => changeProfile({ mobileNumber, mobileNumberVerified: false }),
});

export const useMobileUpdateVerify = defineMutation({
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
    reload(['user', 'auth']);
    changeProfile({ mobileNumber: accountMobileNumber, mobileNumberVerified: true });
  },
});

export const usePhoneVerifiedCode = defineMutation({
  key: ['user', 'verify', 'phone'],
  call: async ({ phoneNumber, forPhoneVerified = false }: { phoneNumber: string; forPhoneVerified?: boolean }) => {
    await replyOf(accountApi.getVerificationCode(phoneNumber, forPhoneVerified), orJsonError);
  },
  onSuccess: () => reload(['user', 'auth']),
});
