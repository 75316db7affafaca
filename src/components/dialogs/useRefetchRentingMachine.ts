import { useCallback } from 'react';
import { refetchEntries } from '@/api/queryClient';
import { useUserProfile } from '@/hooks/queries/account';
import { useInitialMachines } from '@/hooks/queries/queryHooks';

/** For a rider whose ride the service knows and the app does not show. It does not wait for the answers. */
export function useRefetchRentingMachine() {
  const refetchRentingMachine = useCallback(() => {
    void refetchEntries(useUserProfile.key());
    useInitialMachines.fetch().catch(() => {
      // The failure has passed the error chain; the rider can press again.
    });
  }, []);
  return { refetchRentingMachine };
}
