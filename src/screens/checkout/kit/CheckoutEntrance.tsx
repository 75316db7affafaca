import { type ReactNode, useLayoutEffect, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useUserPaymentMethod } from '@/hooks/queries/userQueryHooks';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useUserStore } from '@/stores/userStore';

type Props = { /** That of the checkout's purchase. */ subject: string; children: ReactNode };

/**
 * Between the two halves of a checkout. What another checkout has left behind, such as its method, is gone before the
 * paying half is rendered, and that half knows the method from its first render on.
 */
export function CheckoutEntrance({ subject, children }: Props) {
  const [isEntered, setIsEntered] = useState(false);
  const { isLoading } = useUserPaymentMethod(useUserStore(({ user }) => user.id));
  useLoadingWhile(isLoading);

  useLayoutEffect(() => {
    useCheckoutContextStore.getState().enterCheckout(subject);
    setIsEntered(true);
  }, [subject]);

  return isEntered && !isLoading ? children : null;
}
