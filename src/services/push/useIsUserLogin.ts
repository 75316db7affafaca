import { useEffect, useRef, useState } from 'react';
import { refusalCode } from '@/api/errorRecord';
import { useCheckAuth } from '@/hooks/queries/userQueryHooks';

/**
 * Makes the auth check of every start, and tells whether this run has had a rider. One whose check got no answer still
 * counts: their token stays. A refusal has taken it away.
 */
export function useIsUserLogin() {
  const { data, error, refetch } = useCheckAuth();
  const [isLoading, setIsLoading] = useState(true);
  const [isUserLogin, setIsUserLogin] = useState(false);

  const check = useRef(refetch);
  useEffect(() => {
    Promise.resolve(check.current()).finally(() => setIsLoading(false));
  }, []);

  const isRider = Boolean(data?.accountId) || (error !== null && refusalCode(error) === null);
  useEffect(() => {
    if (isRider) setIsUserLogin(true);
  }, [isRider]);
  return { isLoading, isUserLogin };
}
