import { useState } from 'react';
import { hasChainTold } from '@/api/errorChain';
import { DeadToken } from '@/api/sessionProof';
import { fetchAuthQuietly } from '@/hooks/queries/session';
import { useCheckAuth, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import { useUserStore } from '@/stores/userStore';

/**
 * Proves the stored session, if there is one, and loads whose it is. Both are repeated until they have an answer: none
 * says nothing against the session. Meanwhile the rider may sign in himself, or look at the map.
 */
export function useStoredSession(isSigningIn = false) {
  const auth = useCheckAuth();
  const accountId = auth.data?.accountId;
  const profile = useUserProfile(accountId);
  const isLogin = useUserStore(({ user }) => user.isLogin);
  const [isRepeating, setIsRepeating] = useState(false);

  const repeat = (read: () => Promise<unknown>) => async () => {
    if (isSigningIn) return;
    setIsRepeating(true);
    await read();
  };
  const { error, isFetching: isCheckRunning, refetch } = auth;
  useRepeatedRead({
    isMissing: error ? !(error instanceof DeadToken) : auth.data === undefined,
    isFetching: isCheckRunning,
    read: repeat(fetchAuthQuietly),
  });
  useRepeatedRead({
    isMissing: Boolean(accountId) && !isLogin,
    isFetching: isCheckRunning || profile.isFetching,
    read: repeat(() => useUserProfile.fetchQuietly(accountId)),
  });

  return {
    isChecking: !isRepeating && (isCheckRunning || profile.isLoading),
    /** Not where the app has just done so, at its start: what has failed then is repeated by itself. */
    check: () => {
      if (auth.data === undefined && !hasChainTold(error)) void refetch();
    },
  };
}
