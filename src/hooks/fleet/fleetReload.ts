import { readEntry } from '@/api/queryClient';
import { fetchMissingMachines } from '@/hooks/queries/machines';
import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';

/**
 * The machines and the stations that list them: answers whether all of it came. `isRepeated` asks for what is missing
 * alone. Whoever wants them asked for until they come calls `loadFleet` of the machine socket.
 */
export async function refetchMachinesAndStations(isRepeated = false): Promise<boolean> {
  const areStationsThere = isRepeated && readEntry(useInitialStations.key()) !== undefined;
  const [machines, stations] = await Promise.allSettled([
    isRepeated ? fetchMissingMachines() : useInitialMachines.fetchQuietly(),
    areStationsThere || useInitialStations.fetchQuietly(),
  ]);
  return machines.status === 'fulfilled' && machines.value.isWhole && stations.status === 'fulfilled';
}
