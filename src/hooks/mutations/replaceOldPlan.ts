import { ErrorRecord } from '@/api/errorRecord';
import { readEntry, refetchEntries } from '@/api/queryClient';
import { reloadContracts, useEffectContract } from '@/hooks/queries/effectContract';
import {
  forgetPlanLeftToBuy,
  notePlanToBuy,
  type PlanLeftToBuy,
  showPlanLeftToBuy,
  usePlanLeftToBuy,
} from '@/hooks/queries/planLeftToBuy';
import { assertMayPurchase, forgetDamages, hasEnded } from '@/hooks/queries/plans';
import { hasUnpaid, type OldPlanBills } from '@/models/plan/oldPlanBills';
import { defineMutation } from './defineMutation';
import { endContract, followEnding, isContractKept } from './endContract';
import { payOldPlanBills } from './oldPlanBills';
import { Unconfirmed } from './outcomeOf';

/** The code of a press that would buy a second plan: another phone has bought one since the old plan ended. */
export const HAS_OTHER_PLAN = 'HAS_OTHER_PLAN';

type Replacement = Omit<PlanLeftToBuy, 'endedUserContractId'> & {
  /** Null where the rider has no old plan any more: then it is the one of an earlier try. */
  endedUserContractId: number | null;
  /** That the page lists with it, and that are paid first. */
  bills?: OldPlanBills;
};

/** For a press, beside what else that reads. It fails where the rider may not buy the new plan: then he keeps the old one. */
export async function isOldPlanOver({ endedUserContractId: id, contractId }: Replacement) {
  const [isOver] = await Promise.all([id === null || hasEnded(id), assertMayPurchase(contractId)]);
  return isOver;
}

/**
 * The first half of buying a new plan in place of an old one, which ends free of damages. The purchase follows by
 * itself: once the old plan has ended only that is left, for this press and for any later one, on any day.
 */
export const useEndOldPlan = defineMutation({
  call: async ({ looked, ...plan }: Replacement & { looked?: Promise<boolean> }, assertSameRider) => {
    const isOver = await (looked ?? isOldPlanOver(plan));
    const { bills, endedUserContractId, ...replacement } = plan;
    const id = endedUserContractId ?? readEntry(usePlanLeftToBuy.key())?.endedUserContractId;
    if (id === undefined) return;
    if (isOver) {
      // One that follows the old period doesn't run yet.
      const { runningUserContract, activeUserContract } = await useEffectContract.fetchAfresh(true);
      const hasOther = [...runningUserContract, ...activeUserContract].some((contract) => contract.id !== id);
      if (hasOther) throw new ErrorRecord({ error: HAS_OTHER_PLAN, canPurchase: false });
    }
    assertSameRider();
    if (bills && hasUnpaid(bills)) await payOldPlanBills(assertSameRider);
    const left = { ...replacement, endedUserContractId: id };
    if (!isOver) {
      await notePlanToBuy(left);
      try {
        // The rest of the old period goes into the new plan, or is still ridden on.
        const options = { ignoreLiquidatedDamages: true, ...(left.isConversion && { terminateUserRidePlan: true }) };
        await endContract(id, options, assertSameRider);
      } catch (error) {
        if (error instanceof ErrorRecord && isContractKept(error.data)) await forgetPlanLeftToBuy();
        throw error;
      }
    }
    await showPlanLeftToBuy(left);
  },
  onSuccess: () => {
    forgetDamages();
    reloadContracts();
  },
});

/** For a page that waits to know whether the old plan has ended: nothing is sent. */
export const useFollowOldPlanEnd = defineMutation({
  call: followEnding,
  onSuccess: async () => {
    forgetDamages();
    reloadContracts();
    await refetchEntries(usePlanLeftToBuy.key());
  },
  onError: async (error) => {
    if (!(error instanceof Unconfirmed)) await forgetPlanLeftToBuy();
  },
});
