import { PAYMENT_METHODS } from '@/constants/app';
import { useVerifyCheckoutPaymentMethod } from '@/hooks/useVerifyCheckoutPaymentMethod';
import { useUserStore } from '@/stores/userStore';
import type { Purchase } from './checkout';

/** The method in force for one checkout. Where only a card is charged, LINE Pay neither counts nor shows. */
export function useCheckoutMethod(paidBy: Purchase<unknown>['paidBy']) {
  const { isLoading, userPaymentMethod, isVerifiedPaymentMethod } = useVerifyCheckoutPaymentMethod();
  const hasCard = useUserStore(({ user }) => user.isVerifiedCard);
  if (paidBy === 'card') return { isLoading, method: PAYMENT_METHODS.CREDIT_CARD, isVerified: hasCard };
  return { isLoading, method: userPaymentMethod, isVerified: paidBy === 'none' || isVerifiedPaymentMethod };
}
