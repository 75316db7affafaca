import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useFinishBoughtPlans } from '@/hooks/mutations/boughtPlans';
import type { RefundOutcome } from '@/hooks/mutations/leavingContracts';
import { useFinishRefund, useFollowEndings } from '@/hooks/mutations/machineContractMutationHooks';
import { refundsLeft } from '@/hooks/mutations/refundLeft';
import { useAskingOn } from '@/hooks/useAskingOn';
import { isStaffNamed, RefundStatus } from './RefundStatus';

type Props = {
  accountId: number;
  /** The news waits: the rider has something else before him. */
  isHeldBack?: boolean;
};

/** Goes on with what a rider who left has begun and a closed app, say, has cut short, and tells what became of the money. */
export function UnfinishedLeaving({ accountId, isHeldBack = false }: Props) {
  const { mutateAsync: followEndings } = useFollowEndings();
  const { mutateAsync: finish } = useFinishRefund();
  const { mutateAsync: finishPurchases } = useFinishBoughtPlans();
  const [outcome, setOutcome] = useState<RefundOutcome | null>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [isBuying, setIsBuying] = useState(false);

  const look = async () => {
    const { isOpen: isEnding } = await followEndings();
    const isLeft = (await refundsLeft.find(accountId)).length > 0;
    // Of a failure nothing is lost: the next visit looks again. A plan that stands is there to be seen.
    const found = isLeft ? await finish().catch(() => null) : null;
    setIsOpen(isEnding || found === 'UNKNOWN');
    if (found !== 'UNKNOWN' && !(found === 'INCOMPLETE' && isStaffNamed())) setOutcome(found);
  };
  const lookAtPurchases = async () => {
    const isUnread = { isOpen: true };
    setIsBuying((await finishPurchases().catch(() => isUnread)).isOpen);
  };
  // The map stays below the page that the rider leaves on.
  const isFocused = useIsFocused();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => {
    if (!isFocused) return;
    void look();
    void lookAtPurchases();
  }, [accountId, isFocused]);
  useAskingOn(isOpen, look);
  useAskingOn(isBuying, lookAtPurchases);

  if (!outcome || isHeldBack) return null;
  const close = () => setOutcome(null);
  return <RefundStatus state={outcome} onClose={close} onFinish={close} onLookAgain={look} />;
}
