import { readEntry } from '@/api/queryClient';
import { fetchMissingMachines } from '@/hooks/queries/machines';
import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';

/**
 * Machines, then the stations that list them: answers whether all of it came. `isRepeated` asks for what is missing
 * alone. The machine socket does both for everybody; screens call this for a rider who wants to try again.
 */
export async function refetchMachinesAndStations(isRepeated = false): Promise<boolean> {
  const areMachinesThere = await (isRepeated ? fetchMissingMachines() : useInitialMachines.fetchQuietly()).then(
    ({ isWhole }) => isWhole,
    () => false,
  );
  // The map and the rider's rides need the stations also without their machines.
  if (isRepeated && readEntry(useInitialStations.key())) return areMachinesThere;
  return useInitialStations.fetchQuietly().then(
    () => areMachinesThere,
    () => false,
  );
}
