import { useState } from 'react';
import { useEndOldPlan, useFollowOldPlanEnd } from '../mutations/machineContractMutationHooks';
import { Unconfirmed } from '../mutations/outcomeOf';
import { useAskingOn } from '../useAskingOn';

/**
 * For checkouts that sell a new plan in place of an old one, which ends before the payment. While nobody knows whether
 * it has ended nothing is bought, and the page asks on: then the purchase is left, or all is as it was.
 */
export function useOldPlanEnd() {
  const { mutateAsync: end } = useEndOldPlan();
  const { mutateAsync: follow } = useFollowOldPlanEnd();
  const [openId, setOpenId] = useState<number | null>(null);

  const settle = async (id: number | null, step: Promise<void>) => {
    try {
      await step;
      setOpenId(null);
    } catch (error) {
      setOpenId(error instanceof Unconfirmed ? id : null);
      throw error;
    }
  };
  useAskingOn(openId !== null, async () => openId !== null && settle(openId, follow(openId)));

  return {
    endOldPlan: (plan: Parameters<typeof end>[0]) => settle(plan.endedUserContractId, end(plan)),
    isUnconfirmed: openId !== null,
  };
}
