import { useEffect, useRef, useState } from 'react';
import { DeadToken } from '@/api/sessionProof';
import { useCheckAuth } from '@/hooks/queries/userQueryHooks';

/**
 * Makes the auth check of every start, and tells whether this run has had a rider. One whose check failed still counts:
 * only the service's word that a token is dead ends a session.
 */
export function useIsUserLogin() {
  const { data, error, refetch } = useCheckAuth();
  const [isLoading, setIsLoading] = useState(true);
  const [isUserLogin, setIsUserLogin] = useState(false);

  const check = useRef(refetch);
  useEffect(() => {
    Promise.resolve(check.current()).finally(() => setIsLoading(false));
  }, []);

  const isRider = Boolean(data?.accountId) || (error !== null && !(error instanceof DeadToken));
  useEffect(() => {
    if (isRider) setIsUserLogin(true);
  }, [isRider]);
  return { isLoading, isUserLogin };
}
