import { refusalCode } from '@/api/errorRecord';
import { AppConstants, LOGIN_TYPES } from '@/constants/app';

export type Provider = (typeof LOGIN_TYPES)[keyof typeof LOGIN_TYPES];

type Rider = { isLogin: boolean; isMobileVerified: boolean };

/** Where the register screen leads: nowhere, until the rider is signed in and the app is known to be up to date. */
export function stepAfterSignIn({ isLogin, isMobileVerified }: Rider, isAlreadyCheckedUpdate: boolean) {
  if (!isLogin || !isAlreadyCheckedUpdate) return 'stay';
  return isMobileVerified ? 'bindDevice' : 'verifyPhone';
}

/** Apple names the address at the first sign-in only, so an unknown account can't be made from its answer. */
export const isUnknownToUs = (provider: Provider, error: unknown) =>
  provider === LOGIN_TYPES.APPLE && refusalCode(error) === AppConstants.ACCOUNT_NOT_FOUND;

type ProviderAnswer = Record<string, unknown> & { data?: object | null };

/** The service reads the members of a Google answer at the top; newer clients wrap them in `data`. */
export const googlePayload = (answer: ProviderAnswer): Record<string, unknown> => ({ ...answer, ...answer.data });
