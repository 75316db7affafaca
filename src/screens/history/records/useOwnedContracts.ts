/*
 * Turns the rider's contract records into models and offers a retry only after a failed read, with
 * nothing known and no request running.
 */
import { useMemo } from 'react';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import { UserContractsFactory } from '@/models/userContract';

/** All contracts that the rider ever bought. */
export function useOwnedContracts() {
  const { data, isKnown, isFetching, isError, refetch } = useUserContracts();
  // With unchanged data a render keeps the same models.
  const userContracts = useMemo(
    () => (isKnown ? UserContractsFactory.createUserContracts(data) : undefined),
    [isKnown, data],
  );
  return {
    /** Undefined until they are known. */
    userContracts,
    isFetching,
    what: '方案紀錄',
    isKnown,
    onRetry: !isKnown && isError && !isFetching ? () => void refetch() : undefined,
  };
}
