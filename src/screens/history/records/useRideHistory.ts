import { useMemo } from 'react';
import { readEntry } from '@/api/queryClient';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { RentalLogsFactory } from '@/models/rentalLog';

/** All rides of the rider, loaded only where nothing else has done so: whoever comes by a link. */
export function useRideHistory() {
  const isMissing = readEntry(useRentalLogs.key()) === undefined;
  const { data, isFetching, isError, refetch } = useRentalLogs(isMissing);
  // Each ride reads its bill once: the same rides have to stay the same objects.
  const rentalLogs = useMemo(() => data && RentalLogsFactory.createRentalLogs(data), [data]);
  return {
    /** Undefined until they are known. */
    rentalLogs,
    isFetching,
    refetch,
    what: '騎乘紀錄',
    isKnown: !!rentalLogs,
    onRetry: !data && isError && !isFetching ? () => void refetch() : undefined,
  };
}
