import { hashKey } from '@tanstack/react-query';
import { useCallback, useRef } from 'react';
import { AccessTokenManager, whileTokenMayChange } from '@/api/accessToken';
import { accountApi } from '@/api/accountApi';
import { refusalText } from '@/api/apiErrorMessages';
import type { RequestError } from '@/api/errorRecord';
import { queryClient, readEntry, writeEntry } from '@/api/queryClient';
import { DeadToken, isTokenDeadBy, judgeToken, ownerOf, setSessionEnder } from '@/api/sessionProof';
import { USER_META_KEYS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { AuthPair } from '@/models/records/account';
import type { UserMetaRecord } from '@/models/records/meta';
import { NavigationService } from '@/navigation/NavigationService';
import { animationForFade } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { secureStorage } from '@/platform/secureStorage';
import { googleSignInClient } from '@/platform/signIn';
import { holdSession } from '@/stores/heldSession';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { showToast } from '@/stores/toastStore';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { inTime } from '@/utils/inTime';
import { useLatest } from '@/utils/useLatest';
import { useQueryErrorHandler } from '../useQueryErrorHandler';
import { defineQuery } from './defineQuery';
import { rowsOf } from './rowsOf';
import { removeTraces } from './traces';
import { USER_META } from './userMeta';

export { googleSignInClient };

const GUEST: AuthPair = { accountId: null, accessToken: '' };
const TAKEN_OVER = 'LAST_TAKEN_OVER_TOKEN';
const ROWS_MS = 4000;

/** An answer of any kind, in contrast to no connection. */
const isAnswered = ({ statusCode }: RequestError) => statusCode !== undefined;

/**
 * After a change of e-mail address the service leaves a new token for the phone. It counts once: an old row that could
 * not be deleted must not put an old token back. Answers the token that is valid from here on.
 */
async function updateAccessTokenIfUpdatedEmail(token: string, rows: UserMetaRecord[] | null) {
  const left = rows?.find(({ metaKey }) => metaKey === USER_META_KEYS.UPDATE_TOKEN_META_KEY)?.metaValue;
  if (!left) return token;
  const isNew = left !== (await secureStorage.getItem(TAKEN_OVER));
  if (isNew) {
    if (!(await new AccessTokenManager().replace(token, left))) return token;
    await secureStorage.setItem(TAKEN_OVER, left);
  }
  await accountApi.deleteUserMetaByKey(USER_META_KEYS.UPDATE_TOKEN_META_KEY).catch(() => {
    // It stays behind, and is known by its value the next time.
  });
  return isNew ? left : token;
}

/** The token that holds from here on; null: the service says that this one is dead. A failure says nothing against it. */
async function prolong(token: string) {
  const reply = await accountApi.refreshTokenKeepLogin().then(
    ({ data }) => data,
    () => null,
  );
  return isTokenDeadBy(reply) ? null : reply?.token?.id || token;
}

/** Proves the stored token, prolongs the session and tells whose it is. */
export async function checkAuth(): Promise<AuthPair> {
  const tokens = new AccessTokenManager();
  const token = await tokens.get();
  if (!token) return GUEST;

  // The owner first: a browser sends few requests at a time.
  const owner = ownerOf(token);
  const reading = rowsOf(accountApi.getUserMeta());
  reading.catch(() => {});
  const accountId = await owner;
  // Rows that can't be read wait for the next check. So do silent ones: a rider may be waiting for the map.
  const rows = await inTime(reading, { ms: ROWS_MS, error: () => new Error('The rows are late.') }).catch(() => null);
  const current = accountId ? await updateAccessTokenIfUpdatedEmail(token, rows) : token;
  // The rider may leave while the check runs, and another one sign in: what was asked for the old token counts no more.
  if ((await tokens.get()) !== current) return checkAuth();
  // A dead one is taken away.
  const accessToken = accountId ? await prolong(current) : null;
  if (!(await tokens.replace(current, accessToken))) return checkAuth();
  if (!accountId || !accessToken) throw new DeadToken();
  // At a start the way to the map goes by them.
  if (rows && readEntry(USER_META) === undefined) writeEntry(USER_META, rows);
  return { accountId, accessToken };
}

/** Whether the service says that this session's token is nobody's any more. No answer says nothing. */
export const isTokenDead = async () => (await judgeToken()) === 'DEAD';

/** The service has ended the session: the rider learns why he has to sign in again. */
async function leaveDeadSession() {
  await endSession();
  showToast(refusalText('INVALID_TOKEN'));
  NavigationService.replace(ScreenNames.REGISTER_SCREEN, {}, { animation: animationForFade });
}
setSessionEnder(leaveDeadSession);

let lastAccountId: AuthPair['accountId'] = null;

/** All but the check itself, which tells who comes next. */
function forgetRider() {
  if (lastAccountId) removeTraces();
  queryClient.removeQueries({ predicate: ({ queryHash }) => queryHash !== hashKey(useAuthEntry.key()) });
  StoreCleanerInvoker.clear();
}

/** A session that the service has ended leaves its rider's data behind. They must not meet the next rider. */
function takeOver(auth: AuthPair) {
  if (auth.accountId) {
    if (lastAccountId && lastAccountId !== auth.accountId) forgetRider();
    lastAccountId = auth.accountId;
  }
  transformUserInstance('auth')(auth);
}

async function readAuth() {
  const { isSameRider } = holdSession();
  try {
    return await checkAuth();
  } catch (error) {
    if (!(error instanceof DeadToken)) throw error;
    // Whoever has asked hears of it first: with the session all that is being loaded ends.
    const isRiderOut = useUserStore.getState().user.auth.accountId !== null;
    if (isRiderOut) setTimeout(() => isSameRider() && void leaveDeadSession());
    // It ended while the app was closed.
    else removeTraces();
    throw error;
  }
}

const useAuthEntry = defineQuery({
  key: ['user', 'auth'],
  read: readAuth,
  load: 'onRefetch',
  retry: () => false,
  patch: takeOver,
});

export const AUTH = useAuthEntry.key();

/** Who is signed in, as the last check found. Only a `refetch` checks. */
export function useCheckAuth() {
  return useQueryErrorHandler(useAuthEntry());
}
/** Checks who is signed in. */
export const fetchAuth = useAuthEntry.fetch;
/** Checks it in the background: a failure opens no dialog. */
export const fetchAuthQuietly = useAuthEntry.fetchQuietly;

/**
 * Signs a rider in with the service's token, and has it checked. Nothing of the former rider is left then: the later
 * steps of a write that calls this are dropped too. Google and Apple don't tell whose account it is; the check does.
 */
export async function beginSession(token: string, accountId: AuthPair['accountId'] = null) {
  await new AccessTokenManager().set(token);
  const { isAlreadyCheckedUpdate } = useUserStore.getState();
  forgetRider();
  lastAccountId = null;
  // It was passed in this run of the app, and nobody leaves the register screen without it.
  useUserStore.setState({ isAlreadyCheckedUpdate });
  writeEntry(useAuthEntry.key(), accountId ? { accountId, accessToken: token } : GUEST);
  // A check of the former token may still run: it looks again before it answers. Who is known waits for none.
  const check = accountId ? useAuthEntry.fetchAfreshQuietly : useAuthEntry.fetchAfresh;
  check().catch(() => {
    // Of a failure that matters the error chain has told. The register screen asks on.
  });
}

/** The service has given the signed-in rider another token. */
export const renewToken = (token: string) => new AccessTokenManager().set(token);

/** Leaves nothing of the rider on the phone: for logout, account deletion and abandoned registrations. */
export async function endSession() {
  removeTraces();
  lastAccountId = null;
  queryClient.clear();
  StoreCleanerInvoker.clear();
  await new AccessTokenManager().remove();
  await secureStorage.removeItem(TAKEN_OVER).catch(() => {
    // The next rider's token has another value.
  });
}

/** Ends the session at the service. One that is dead already is ended too. */
export async function userLogout() {
  await accountApi.deleteUserMetaByKey(USER_META_KEYS.UPDATE_TOKEN_META_KEY).catch((error) => {
    if (!isAnswered(error)) throw error;
  });
  // Whoever is refused meanwhile has not been signed out by the service.
  const reply = await whileTokenMayChange(accountApi.logout).then(
    ({ data }) => data,
    (error: RequestError) => {
      if (error.statusCode !== 401 && error.statusCode !== 403) throw error;
      return null;
    },
  );
  return reply ?? null;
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
  const latestReplace = useLatest(replace);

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
      await endSession();
      await revokeGoogleAccess();
      latestReplace.current(ScreenNames.REGISTER_SCREEN, {}, { animation: animationForFade });
    } finally {
      isRunning.current = false;
    }
  }, [refetch]);

  const { isFetching, isError, error } = logout;
  return { isFetching, isLoading: isFetching, isError, error, refetch: () => void signOut() };
}
