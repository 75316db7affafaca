import { useRef, useState } from 'react';
import { useEndOldPlan, useFollowOldPlanEnd } from '../mutations/machineContractMutationHooks';
import { Unconfirmed } from '../mutations/outcomeOf';
import { isOldPlanOver } from '../mutations/replaceOldPlan';
import { useAskingOn } from '../useAskingOn';

type OldPlan = Parameters<typeof isOldPlanOver>[0];

/**
 * For checkouts that sell a new plan in place of an old one, which ends before the payment. While nobody knows whether
 * it has ended nothing is bought, and the page asks on: then the purchase is left, or all is as it was.
 */
export function useOldPlanEnd() {
  const { mutateAsync: end } = useEndOldPlan();
  const { mutateAsync: follow } = useFollowOldPlanEnd();
  const [openId, setOpenId] = useState<number | null>(null);
  const looked = useRef<Promise<boolean>>(undefined);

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
    /** With the press, beside what that reads itself. */
    look: (plan: OldPlan) => {
      looked.current = isOldPlanOver(plan);
      looked.current.catch(() => {
        // `end` tells of it.
      });
    },
    end: (plan: OldPlan) => settle(plan.endedUserContractId, end({ ...plan, looked: looked.current })),
    isUnconfirmed: openId !== null,
  };
}
