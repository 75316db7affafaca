import { useState } from 'react';
import { hasChainTold } from '@/api/errorChain';
import { isTokenDeadBy } from '@/api/sessionProof';
import { fetchAuthQuietly } from '@/hooks/queries/session';
import { useCheckAuth, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import { useAppActive } from '@/services/useAppActive';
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
    isMissing: error ? !isTokenDeadBy(error.data) : auth.data === undefined,
    isFetching: isCheckRunning,
    read: repeat(fetchAuthQuietly),
  });
  useRepeatedRead({
    isMissing: Boolean(accountId) && !isLogin,
    isFetching: isCheckRunning || profile.isFetching,
    read: repeat(() => useUserProfile.fetchQuietly(accountId)),
  });
  useAppActive({
    onAppActivated: () => {
      if (useUserStore.getState().user.isLogin) return;
      setIsRepeating(false);
      void refetch();
    },
  });

  return {
    isChecking: !isRepeating && (isCheckRunning || profile.isLoading),
    /** The app has checked at its start: over a failure that a dialog has told of, the check is only repeated. */
    check: () => {
      if (!hasChainTold(error)) void refetch();
    },
  };
}
