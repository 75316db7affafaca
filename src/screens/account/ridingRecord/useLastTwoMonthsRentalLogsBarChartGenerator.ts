import { useEffect, useState } from 'react';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { getLastTwoMonthsRentalLogs, type RentalLogsBarChartGenerator } from './monthlyRides';

/** The rides that are loaded when the card appears, by month: [previous, current]. It loads none itself. */
export function useLastTwoMonthsRentalLogsBarChartGenerator() {
  const { data: records } = useRentalLogs();
  const [months, setMonths] = useState<RentalLogsBarChartGenerator[]>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the figures stand for as long as the card does
  useEffect(() => {
    // After the page has been drawn: some riders have years of rides.
    const timer = setTimeout(() => setMonths(getLastTwoMonthsRentalLogs(records)), 0);
    return () => clearTimeout(timer);
  }, []);

  return { isLoading: !months, lastTwoMonthsRentalLogsBarChartGenerator: months ?? [] };
}
