import { useEffect, useRef, useState } from 'react';
import { failureText } from '@/components/tellRider';
import type { Refund } from '@/hooks/mutations/leavingContracts';
import { useRefundUserContracts } from '@/hooks/mutations/machineContractMutationHooks';

/** `INCOMPLETE`: the plan has ended, and staff don't know yet that money is to be paid back. */
export type RefundState = 'APPLYING' | 'SUCCESS' | 'INCOMPLETE' | 'REFUSED';

/** So long the rider may still think better of it. */
const MAY_CANCEL_MS = 5000;

/** One request for the money at a time. `refund` makes it, once the rider can't cancel any more. */
export function useRefundApplication(refund: () => Refund) {
  const { mutateAsync: send, isLoading: isSending } = useRefundUserContracts();
  const [state, setState] = useState<RefundState | null>(null);
  const [refusal, setRefusal] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const apply = () => {
    clearTimeout(timer.current);
    setState('APPLYING');
    timer.current = setTimeout(async () => {
      try {
        const { isComplete } = await send(refund());
        setState(isComplete ? 'SUCCESS' : 'INCOMPLETE');
      } catch (error) {
        setRefusal(failureText(error));
        setState('REFUSED');
      }
    }, MAY_CANCEL_MS);
  };
  const close = () => {
    clearTimeout(timer.current);
    setState(null);
  };
  return { state, refusal, isSending, apply, close };
}
