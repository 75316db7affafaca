import { useState } from 'react';
import { useRepeatedPress } from '@/components/useRepeatedPress';
import { paymentOf } from '@/hooks/mutations/payment';
import { showToast } from '@/stores/toastStore';
import type { CheckoutAction } from './checkout';
import { NEW_AMOUNT, READY, type State } from './paymentRun';
import { useCheckoutMethod } from './useCheckoutMethod';

type Change<Receipt> = {
  subject: string;
  /** As that of a purchase. A refusal leads to the failure screen. */
  check: () => Promise<'ask again' | undefined>;
  /** It does `check` beside what it reads itself: where that throws, nothing may be sent. */
  send: (check: () => Promise<void>) => Promise<Receipt>;
};

const ASKED_AGAIN = new Error('The price has risen: another press decides.');

/** The confirming half of a checkout that pays nothing: it changes the next period, and may be pressed again. */
export function useChangeRun<Receipt>({ subject, check, send }: Change<Receipt>) {
  const { isLoading: isMethodLoading, method } = useCheckoutMethod('none');
  const [state, setState] = useState<State<Receipt>>(READY);

  const assertAgreed = async () => {
    if ((await check()) !== 'ask again') return;
    showToast(NEW_AMOUNT);
    throw ASKED_AGAIN;
  };
  const { press, isUnfinished } = useRepeatedPress(async () => {
    setState({ kind: 'running' });
    try {
      setState({ kind: 'paid', receipt: await send(assertAgreed) });
    } catch (error) {
      const outcome = await paymentOf<never>(Promise.reject(error));
      setState(outcome.kind === 'refused' ? outcome : READY);
      if (outcome.kind !== 'refused' && error !== ASKED_AGAIN) throw error;
    }
  });

  const action: CheckoutAction<Receipt> = {
    subject,
    paidBy: 'none',
    userPaymentMethod: method,
    onConfirm: () => void press(),
    isConfirmable: !isMethodLoading && state.kind === 'ready',
    checkoutStatus: {
      isLoading: isMethodLoading || state.kind === 'running',
      isSuccess: state.kind === 'paid',
      isError: state.kind === 'refused',
      isUnknown: false,
      isUnfinished: isUnfinished && state.kind === 'ready',
      error: state.kind === 'refused' ? state.reason : undefined,
      data: state.kind === 'paid' ? state.receipt : undefined,
    },
  };
  return action;
}
