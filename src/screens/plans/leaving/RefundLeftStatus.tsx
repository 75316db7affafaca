import { useEffect, useState } from 'react';
import type { RefundOutcome } from '@/hooks/mutations/leavingContracts';
import { useRefundUserContracts } from '@/hooks/mutations/machineContractMutationHooks';
import { findRefundLeft } from '@/hooks/mutations/refundLeft';
import { RefundStatus } from './RefundStatus';

/** Finishes a refund that was cut short, by closing the app, say, and tells the rider what became of it. */
export function RefundLeftStatus({ accountId }: { accountId: number }) {
  const { mutateAsync: finish } = useRefundUserContracts();
  const [outcome, setOutcome] = useState<RefundOutcome | null>(null);

  const look = async () => {
    setOutcome(null);
    // Of a failure nothing is lost: the next visit looks again.
    if (await findRefundLeft(accountId)) setOutcome(await finish(null).catch(() => null));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => {
    void look();
  }, [accountId]);

  if (!outcome) return null;
  const close = () => setOutcome(null);
  return <RefundStatus state={outcome} onClose={close} onFinish={close} onLookAgain={look} />;
}
