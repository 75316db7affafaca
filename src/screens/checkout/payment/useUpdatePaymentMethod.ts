import { useEffect } from 'react';
import { refetchEntries } from '@/api/queryClient';
import { BUTTON_ID } from '@/components/buttonId';
import { tellRider } from '@/components/tellRider';
import type { PaymentMethod } from '@/constants/app';
import { useUpdateUserPaymentMethod } from '@/hooks/mutations/mutationHooks';
import { USER_META } from '@/hooks/queries/userMeta';
import { useCheckAuth, useUserPaymentMeta } from '@/hooks/queries/userQueryHooks';
import { NavigationService } from '@/navigation/NavigationService';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useLatest } from '@/utils/useLatest';

/** How the rider pays from now on; within a checkout, for that checkout only. */
export function useUpdatePaymentMethod() {
  const auth = useCheckAuth();
  const meta = useUserPaymentMeta(auth.data?.accountId);
  const latest = useLatest(meta);
  const { mutateAsync, isLoading: isSaving } = useUpdateUserPaymentMethod();
  const track = useTrackUserLogAndCustomEvent('Press');

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, to learn whose settings these are
  useEffect(() => {
    auth.refetch();
  }, []);

  /** Goes on when the rider has left the screen. What is stored then, also after a lost answer, the service says. */
  const save = (method: PaymentMethod) => {
    void mutateAsync(method)
      .catch(tellRider)
      .then(() => refetchEntries(USER_META));
  };

  const recordFirstChoice = (type: PaymentMethod) =>
    track({
      buttonId: `${NavigationService.getCurrentRouteName()}_${BUTTON_ID.MAIN.CONFIRM}`,
      payload: { setPaymentMethod: true, event: 'pay_setting_pressed', type },
    });

  const updatePaymentMethod = async (method: PaymentMethod) => {
    const { current: read } = latest;
    // Without an answer yet, "no row" would pass for a rider's first choice.
    const known = read.isSuccess ? read : await read.refetch();
    if (known.isSuccess && !known.data.metaKey) recordFirstChoice(method);
    const checkout = useCheckoutContextStore.getState();
    if (!checkout.getIsExistCheckoutRouteContext()) {
      if (method !== known.data.metaValue) save(method);
      return;
    }
    checkout.setCheckoutPaymentMethod(method);
    const { data: stored, isError } = await meta.refetch();
    // Only a rider without any choice gets this one for good.
    if (!isError && !stored.metaValue) save(method);
  };

  return { updatePaymentMethod, fetchUserPaymentMeta: meta.refetch, isLoading: isSaving || meta.isLoading };
}
