import { hashKey } from '@tanstack/react-query';
import { useCallback, useRef } from 'react';
import { AccessTokenManager } from '@/api/accessToken';
import { accountApi } from '@/api/accountApi';
import { ErrorRecord, type RequestError } from '@/api/errorRecord';
import { queryClient } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { AuthPair } from '@/models/records/account';
import { animationForFade } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { secureStorage } from '@/platform/secureStorage';
import { googleSignInClient } from '@/platform/signIn';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance } from '@/stores/userStore';
import { showToast, useQueryErrorHandler } from '../useQueryErrorHandler';
import { defineQuery } from './defineQuery';

export { googleSignInClient };

const GUEST: AuthPair = { accountId: null, accessToken: '' };
const TAKEN_OVER = 'LAST_TAKEN_OVER_TOKEN';

/**
 * After a change of e-mail address the service leaves a new token for the phone. It counts once: an old row that could
 * not be deleted must not put an old token back.
 */
export async function updateAccessTokenIfUpdatedEmail() {
  const { data: rows } = await accountApi.getUserMeta();
  const token = rows?.find(({ metaKey }) => metaKey === USER_META_KEYS.UPDATE_TOKEN_META_KEY)?.metaValue;
  if (!token) return;
  if (token !== (await secureStorage.getItem(TAKEN_OVER))) {
    await new AccessTokenManager().set(token);
    await secureStorage.setItem(TAKEN_OVER, token);
  }
  await accountApi.deleteUserMetaByKey(USER_META_KEYS.UPDATE_TOKEN_META_KEY).catch(() => {
    // It stays behind, and is known by its value the next time.
  });
}

const isRefused = ({ statusCode }: RequestError) => statusCode === 401 || statusCode === 403;

/** A token that the service refuses is removed; one that could not be asked about stays, and with it the session. */
async function keepLogin(accountId: number): Promise<AuthPair> {
  const tokens = new AccessTokenManager();
  const refuse = async () => {
    await tokens.remove();
    throw new ErrorRecord('INVALID_TOKEN');
  };

  const asked = await tokens.get();
  let reply: Awaited<ReturnType<typeof accountApi.refreshTokenKeepLogin>>['data'];
  try {
    reply = (await accountApi.refreshTokenKeepLogin()).data;
  } catch (error) {
    if (isRefused(error as RequestError)) return refuse();
    // The auth check has proved the stored token a moment ago.
    return { accountId, accessToken: (await tokens.get()) ?? '' };
  }
  // The rider has left meanwhile, or somebody else has signed in: what was asked for the old token counts no more.
  if ((await tokens.get()) !== asked) return checkAuth();
  if (!reply) return GUEST;
  if (reply.error) return refuse();
  const accessToken = reply.token?.id;
  if (!accessToken) return { accountId, accessToken: (await tokens.get()) ?? '' };
  await tokens.set(accessToken);
  return { accountId, accessToken };
}

/** Proves the stored token, prolongs the session and tells whose it is. */
export async function checkAuth(): Promise<AuthPair> {
  const tokens = new AccessTokenManager();
  const token = await tokens.get();
  if (!token) return GUEST;

  const { data: reply } = await accountApi.getAuthData(token);
  if (!reply?.userId) {
    if (!reply?.error) return GUEST;
    await tokens.remove();
    throw new ErrorRecord(reply.error);
  }
  await updateAccessTokenIfUpdatedEmail();
  return keepLogin(reply.userId);
}

let lastAccountId: AuthPair['accountId'] = null;

/** A session that the service has ended leaves its rider's data behind. They must not meet the next rider. */
function takeOver(auth: AuthPair) {
  if (auth.accountId) {
    if (lastAccountId && lastAccountId !== auth.accountId) {
      queryClient.removeQueries({ predicate: ({ queryHash }) => queryHash !== hashKey(useAuthEntry.key()) });
      StoreCleanerInvoker.clear();
    }
    lastAccountId = auth.accountId;
  }
  transformUserInstance('auth')(auth);
}

const useAuthEntry = defineQuery({
  key: ['user', 'auth'],
  read: checkAuth,
  load: 'onRefetch',
  retry: () => false,
  patch: takeOver,
});

/** Who is signed in, as the last check found. Only a `refetch` checks. */
export function useCheckAuth() {
  return useQueryErrorHandler(useAuthEntry());
}
/** The same check for code outside components. */
export const fetchAuth = useAuthEntry.fetch;

const isUnauthorized = (error: unknown) => (error as RequestError).message === 'Unauthorized';
/** An answer of any kind, in contrast to no connection. */
const isAnswered = (error: unknown) => (error as RequestError).statusCode !== undefined;

/** Ends the session at the service. One that is dead already is ended too. */
export async function userLogout() {
  await accountApi.deleteUserMetaByKey(USER_META_KEYS.UPDATE_TOKEN_META_KEY).catch((error) => {
    if (!isAnswered(error)) throw error;
  });
  const reply = await accountApi.logout().then(
    ({ data }) => data,
    (error) => {
      if (!isUnauthorized(error) && !isRefused(error)) throw error;
      return null;
    },
  );
  await new AccessTokenManager().remove();
  return reply ?? null;
}

/** Leaves nothing of the rider on the phone: for logout, account deletion and abandoned registrations. */
export async function endSessionHere() {
  lastAccountId = null;
  queryClient.clear();
  StoreCleanerInvoker.clear();
  await secureStorage.removeItem(TAKEN_OVER).catch(() => {
    // The next rider's token has another value.
  });
}

/** Takes back what Google has granted. Whoever signed in otherwise has nothing to take back. */
export const revokeGoogleAccess = () => googleSignInClient.revokeAccess().catch(() => {});

const useLogoutEntry = defineQuery({
  key: ['user', 'logout'],
  read: userLogout,
  load: 'onRefetch',
  retry: () => false,
});

/** `refetch` signs the rider out and leads to registration. */
export function useLogout() {
  const logout = useLogoutEntry();
  const { replace } = useAppNavigation();
  const isRunning = useRef(false);
  const latestReplace = useRef(replace);
  latestReplace.current = replace;

  const { refetch } = logout;
  const signOut = useCallback(async () => {
    if (isRunning.current) return;
    isRunning.current = true;
    try {
      const { isError } = await refetch();
      if (isError) {
        showToast('登出失敗，請確認網路連線後再試一次。');
        return;
      }
      await endSessionHere();
      await revokeGoogleAccess();
      latestReplace.current(ScreenNames.REGISTER_SCREEN, {}, { animation: animationForFade });
    } finally {
      isRunning.current = false;
    }
  }, [refetch]);

  const { isFetching, isError, error } = logout;
  return { isFetching, isLoading: isFetching, isError, error, refetch: () => void signOut() };
}
