import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useEndOvertakenPause } from '@/hooks/mutations/boughtPlans';
import type { RefundOutcome } from '@/hooks/mutations/leavingContracts';
import { useFinishRefund, useFollowEndings } from '@/hooks/mutations/machineContractMutationHooks';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { useAskingOn } from '@/hooks/useAskingOn';
import { isStaffNamed, RefundStatus } from './leaving/RefundStatus';

type Props = {
  accountId: number;
  /** The news waits: the rider has something else before him. */
  isHeldBack?: boolean;
};

/**
 * Goes on with what a lost answer or a closed app has cut short: a plan that ends, the request for its money, of which the
 * rider is told, and a pause that a purchase should have ended.
 */
export function UnfinishedPlanChanges({ accountId, isHeldBack = false }: Props) {
  const { mutateAsync: followEndings } = useFollowEndings();
  const { mutateAsync: finish } = useFinishRefund();
  const { mutate: endOvertakenPause } = useEndOvertakenPause();
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const [outcome, setOutcome] = useState<RefundOutcome | null>(null);
  const [isOpen, setIsOpen] = useState(false);

  const look = async () => {
    const { isOpen: isEnding } = await followEndings();
    // Of a failure nothing is lost: the next visit looks again. A plan that stands is there to be seen.
    const found = await finish().catch(() => null);
    setIsOpen(isEnding || found === 'UNKNOWN');
    if (found !== 'UNKNOWN' && !(found === 'INCOMPLETE' && isStaffNamed())) setOutcome(found);
  };
  // The map stays below the page that the rider leaves on.
  const isFocused = useIsFocused();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => {
    if (isFocused) void look();
  }, [accountId, isFocused]);
  useEffect(() => {
    if (isFocused && isPausing) endOvertakenPause();
  }, [isFocused, isPausing, endOvertakenPause]);
  useAskingOn(isOpen, look);

  if (!outcome || isHeldBack) return null;
  const close = () => setOutcome(null);
  return <RefundStatus state={outcome} onClose={close} onFinish={close} onLookAgain={look} />;
}
