import { useEffect, useRef, useState } from 'react';
import { failureText } from '@/components/tellRider';
import type { RefundOutcome } from '@/hooks/mutations/leavingContracts';
import { useRefundUserContracts } from '@/hooks/mutations/machineContractMutationHooks';
import type { Refund } from '@/hooks/mutations/refundLeft';

export type RefundState = 'APPLYING' | 'REFUSED' | RefundOutcome;

/** So long the rider may still think better of it. */
const MAY_CANCEL_MS = 5000;

/** One request for the money at a time. `refund` makes it, once the rider can't cancel any more. */
export function useRefundApplication(refund: () => Refund) {
  const { mutateAsync: send, isLoading: isSending } = useRefundUserContracts();
  const [state, setState] = useState<RefundState | null>(null);
  const [refusal, setRefusal] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const ask = async () => {
    setState('APPLYING');
    try {
      setState(await send(refund()));
    } catch (error) {
      setRefusal(failureText(error));
      setState('REFUSED');
    }
  };
  const apply = () => {
    clearTimeout(timer.current);
    setState('APPLYING');
    timer.current = setTimeout(ask, MAY_CANCEL_MS);
  };
  const close = () => {
    clearTimeout(timer.current);
    setState(null);
  };
  // To look again is to ask again: the write first finds out what became of the earlier try.
  return { state, refusal, isSending, apply, lookAgain: ask, close };
}
