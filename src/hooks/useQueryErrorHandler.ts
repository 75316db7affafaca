import { useCallback, useEffect, useRef } from 'react';
import { refusalText } from '@/api/apiErrorMessages';
import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { showToast } from '@/stores/toastStore';
import { readWith } from './queries/defineQuery';

type Read = { isError: boolean; error: unknown; refetch: () => unknown };

/**
 * Tells the rider of the service's refusal, in a toast, once the screen has asked through the `refetch` of this very
 * read: `useQueryErrorHandler(useLoans())`. Loads that run by themselves stay silent.
 */
export function useQueryErrorHandler<Result extends Read>(result: Result): Result {
  const isAskedFor = useRef(false);
  const { isError, error, refetch } = result;

  useEffect(() => {
    const code = error instanceof ErrorRecord ? refusalCode(error) : null;
    if (isError && isAskedFor.current && code !== null) showToast(refusalText(code));
  }, [isError, error]);

  const asking = useCallback(() => {
    isAskedFor.current = true;
    return refetch();
  }, [refetch]);
  return readWith(result, { refetch: asking } as Partial<Result>);
}
