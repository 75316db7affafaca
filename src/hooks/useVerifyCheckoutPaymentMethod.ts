import { useEffect } from 'react';
import { UserPermissionHandler } from '@/models/userPermissionHandler';
import { useUserStore } from '@/stores/userStore';
import { useUserCreditCard } from './queries/account';
import { useOriginUserPaymentMethod, useUserPaymentMethod } from './queries/userMeta';

/** How the rider pays in this checkout, or would pay in the next one, and whether that works. */
export function useVerifyCheckoutPaymentMethod() {
  const user = useUserStore((state) => state.user);
  const { refetch: reloadCards } = useUserCreditCard();
  const current = useUserPaymentMethod(user.id);
  const stored = useOriginUserPaymentMethod(user.id);

  useEffect(() => {
    // A card may have been bound or deleted elsewhere.
    void reloadCards();
  }, [reloadCards]);

  return {
    isLoading: current.isLoading || stored.isLoading,
    userPaymentMethod: current.data,
    originUserPaymentMethod: stored.data ?? undefined,
    isVerifiedPaymentMethod: new UserPermissionHandler(user, current.data).isVerifiedPaymentMethod,
  };
}
