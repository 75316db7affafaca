import { useEffect, useRef, useState } from 'react';
import { failureText } from '@/components/tellRider';
import type { RefundOutcome } from '@/hooks/mutations/leavingContracts';
import { useFinishRefund, useRefundUserContracts } from '@/hooks/mutations/machineContractMutationHooks';
import type { Refund } from '@/hooks/mutations/refundLeft';
import { useAskingOn } from '@/hooks/useAskingOn';

export type RefundState = 'APPLYING' | 'REFUSED' | RefundOutcome;

/** So long the rider may still think better of it. */
const MAY_CANCEL_MS = 5000;

/**
 * One request for the money at a time. `claim` makes it, once the rider can't cancel any more; null: he has lost the
 * right to it meanwhile, which the page tells.
 */
export function useRefundApplication(claim: () => Promise<Refund | null>) {
  const { mutateAsync: send, isLoading: isSending } = useRefundUserContracts();
  const { mutateAsync: finish, isLoading: isLooking } = useFinishRefund();
  const [state, setState] = useState<RefundState | null>(null);
  const [refusal, setRefusal] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const show = async (outcome: Promise<RefundOutcome | null>) => {
    try {
      const next = await outcome;
      // Whoever has closed "not confirmed" is told once there is an end.
      setState((shown) => (next === 'UNKNOWN' && shown === null ? shown : next));
    } catch (error) {
      setRefusal(failureText(error));
      setState('REFUSED');
    }
  };
  const claimMoney = async () => {
    const refund = await claim();
    return refund && send(refund);
  };
  const apply = () => {
    clearTimeout(timer.current);
    setState('APPLYING');
    timer.current = setTimeout(() => void show(claimMoney()), MAY_CANCEL_MS);
  };
  const lookAgain = () => {
    setState('APPLYING');
    void show(finish());
  };
  useAskingOn(state === 'UNKNOWN', () => show(finish()));
  const close = () => {
    clearTimeout(timer.current);
    setState(null);
  };
  return { state, refusal, isSending: isSending || isLooking, apply, lookAgain, close };
}
