/*
 * Brings together what the pay status of a rental depends on, namely the user, the checker and two
 * pieces of plan state, and returns a function that judges one log at a time. The contract query
 * is started here, but the plan is read from the ride plan store; the query's own result serves
 * only to notice a failure and to repeat the read.
 */
import { useMemo } from 'react';
import { useEffectContract } from '@/hooks/queries/userQueryHooks';
import type { RentalLog } from '@/models/rentalLog';
import { rentalLogPayStatusFactory } from '@/models/rentalLogPayStatus';
import { useUserUnCheckoutChecker } from '@/screens/rental/guards/useUserUnCheckoutChecker';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';

/** For whole screens, not for their rows: each use has the rider's contracts loaded again. */
export function useRentalPayStatus() {
  const user = useUserStore((state) => state.user);
  const plan = useEffectContract(true);
  const isPlanKnown = useRidePlanStore((state) => state.isAlreadyTakenRidePlanInfo);
  const runningUserContract = useRidePlanStore((state) => state.runningUserContract);
  const activatedUserRidePlan = useRidePlanStore((state) => state.activatedUserRidePlan);
  const checker = useUserUnCheckoutChecker();

  const getRentalLogPayStatus = useMemo(
    () => (rentalLog: RentalLog) =>
      rentalLogPayStatusFactory(rentalLog, user, checker, runningUserContract, activatedUserRidePlan),
    [user, checker, runningUserContract, activatedUserRidePlan],
  );
  // A reload that fails while the plan is already known offers no retry, because `isPlanKnown` is
  // tested first.
  return {
    getRentalLogPayStatus,
    isPlanKnown,
    runningUserContract,
    /** Given when the plan can't be read. */
    onRetryPlan: !isPlanKnown && plan.isError ? () => void plan.refetch() : undefined,
  };
}
