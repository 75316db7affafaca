import { useEffect, useState } from 'react';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { getLastTwoMonthsRentalLogs, type RentalLogsBarChartGenerator } from './monthlyRides';

/** The rides by month: [previous, current]. They are loaded only where nobody has done so before. */
export function useLastTwoMonthsRentalLogsBarChartGenerator() {
  const { data: records, isError, refetch } = useRentalLogs();
  const [months, setMonths] = useState<RentalLogsBarChartGenerator[]>();

  const isMissing = !records;
  useEffect(() => {
    if (isMissing) void refetch();
  }, [isMissing, refetch]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the figures stand for as long as the card does
  useEffect(() => {
    if (isMissing) return;
    // After the page has been rendered: some riders have years of rides.
    const timer = setTimeout(() => setMonths(getLastTwoMonthsRentalLogs(records)), 0);
    return () => clearTimeout(timer);
  }, [isMissing]);

  return {
    isLoading: !months,
    hasFailed: isMissing && isError,
    reload: () => void refetch(),
    lastTwoMonthsRentalLogsBarChartGenerator: months ?? [],
  };
}
