import { useRef } from 'react';
import { useSelfSuspendPenalties } from '@/hooks/queries/userQueryHooks';

export type Fine = ReturnType<typeof useSelfSuspendPenalties>['data'][number];

/** One of the rider's fines. Undefined: not known yet. Null: there is none. Once found it stays, ended meanwhile or not. */
export function useFine(suspendedId: unknown): { fine: Fine | null | undefined; onRetry: (() => void) | false } {
  const penalties = useSelfSuspendPenalties();
  const last = useRef<Fine | undefined>(undefined);
  last.current = penalties.data.find(({ id }) => id === Number(suspendedId)) ?? last.current;
  if (last.current) return { fine: last.current, onRetry: false };
  if (penalties.isFetching) return { fine: undefined, onRetry: false };
  return penalties.isError
    ? { fine: undefined, onRetry: () => void penalties.refetch() }
    : { fine: null, onRetry: false };
}
