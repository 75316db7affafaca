import { useMemo } from 'react';
import { useUserRentingMachineMeta } from '@/hooks/queries/userQueryHooks';
import { UserUnCheckoutChecker } from '@/models/userUnCheckoutChecker';
import { useUserStore } from '@/stores/userStore';

/** Whether a returned ride still waits for its checkout, as far as the phone knows. */
export function useUserUnCheckoutChecker() {
  const accountId = useUserStore(({ user }) => user.id);
  const { data: rentingMachineMeta } = useUserRentingMachineMeta(accountId);
  return useMemo(() => new UserUnCheckoutChecker(rentingMachineMeta), [rentingMachineMeta]);
}
