import { useState } from 'react';
import { tellRider } from '@/components/tellRider';
import { Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { paymentOf } from '@/hooks/mutations/payment';
import { useLateEnd } from '@/hooks/useLateEnd';
import { showToast } from '@/stores/toastStore';
import type { CheckoutAction, Purchase } from './checkout';
import { NEW_AMOUNT, READY, type State } from './paymentRun';
import { useCheckoutMethod } from './useCheckoutMethod';

type Change<Receipt> = Pick<Purchase<Receipt>, 'subject' | 'check' | 'prepare'> & {
  /** It looks for a lost answer itself, and sends again only what is missing. */
  send: () => Promise<Receipt>;
  /** Whether the service shows what a press without an answer was for. */
  isDone: () => Promise<boolean>;
};

/** The confirming half of a checkout that pays nothing: it changes the next period, and may be pressed again. */
export function useChangeRun<Receipt>({ subject, check, prepare, send, isDone }: Change<Receipt>) {
  const { isLoading: isMethodLoading, method } = useCheckoutMethod('none');
  const [state, setState] = useState<State<Receipt>>(READY);
  const late = useLateEnd();

  const change = async (): Promise<State<Receipt>> => {
    let isSent = false;
    try {
      const [checked] = await Promise.all([check?.(), prepare?.()]);
      if (checked === 'ask again') showToast(NEW_AMOUNT);
      if (checked) return READY;
      isSent = true;
      return { kind: 'paid', receipt: await send() };
    } catch (error) {
      if (isSent && error instanceof Unconfirmed) {
        // What is there already isn't sent again: another run brings the receipt.
        late.follow(isDone, () => void onConfirm());
        return READY;
      }
      const outcome = await paymentOf<never>(Promise.reject(error));
      if (outcome.kind === 'refused') return outcome;
      tellRider(error);
      return READY;
    }
  };
  const onConfirm = async () => {
    late.begin();
    setState({ kind: 'running' });
    setState(await change());
  };

  const action: CheckoutAction<Receipt> = {
    subject,
    paidBy: 'none',
    userPaymentMethod: method,
    onConfirm: () => void onConfirm(),
    isConfirmable: !isMethodLoading && state.kind === 'ready',
    checkoutStatus: {
      isLoading: isMethodLoading || state.kind === 'running',
      isSuccess: state.kind === 'paid',
      isError: state.kind === 'refused',
      isUnknown: false,
      isUnfinished: late.isUnfinished && state.kind === 'ready',
      error: state.kind === 'refused' ? state.reason : undefined,
      data: state.kind === 'paid' ? state.receipt : undefined,
    },
  };
  return action;
}
