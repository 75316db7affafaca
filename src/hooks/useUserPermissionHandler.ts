import { useRef, useState } from 'react';
import type { User } from '@/models/user';
import { UserPermissionHandler } from '@/models/userPermissionHandler';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import {
  useUserCreditCard,
  useUserIsSuspended,
  useUserPaymentMethod,
  useUserProfile,
  useUserUnpaidBill,
} from './queries/userQueryHooks';

/** What a rider may do, judged by what the phone knows or by what the service says now. */
export function useUserPermissionHandler(accountId?: number | null) {
  const { data: paymentMethod, refetch: refetchPaymentMethod } = useUserPaymentMethod(accountId);
  const knownPaymentMethod = useLatest(paymentMethod);
  const isRefreshed = useRef(false);
  const [isFetching, setIsFetching] = useState(false);

  /**
   * Suspension, cards and payment method are asked for once while the screen shows, profile and debts each time. A read
   * that fails leaves what the phone knows, and the service has the last word in any case.
   */
  const getUserPermissionHandlerAfterRefetch = async () => {
    setIsFetching(true);
    const reads: Promise<unknown>[] = [useUserProfile.fetch(accountId), useUserUnpaidBill.fetch()];
    let method = knownPaymentMethod.current;
    if (!isRefreshed.current) {
      const readMethod = async () => {
        const { data } = await refetchPaymentMethod();
        method = useCheckoutContextStore.getState().checkoutPaymentMethod ?? data;
      };
      reads.push(useUserIsSuspended.fetch(), useUserCreditCard.fetch(), readMethod());
    }
    await Promise.allSettled(reads);
    isRefreshed.current = true;
    setIsFetching(false);
    return new UserPermissionHandler(useUserStore.getState().user, method);
  };

  const getUserPermissionHandler = (user: User) => new UserPermissionHandler(user, knownPaymentMethod.current);

  return {
    isFetching,
    getUserPermissionHandlerAfterRefetch,
    getUserPermissionHandler,
    /** E-motorbikes ask for papers that have been checked. Whoever has them by what the phone knows isn't asked again. */
    isVehicleLicenseVerified: async () =>
      getUserPermissionHandler(useUserStore.getState().user).isVehicleLicenseVerified ||
      (await getUserPermissionHandlerAfterRefetch()).isVehicleLicenseVerified,
  };
}
