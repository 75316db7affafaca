import { ErrorRecord } from '@/api/errorRecord';
import { refetchEntries } from '@/api/queryClient';
import { reloadContracts, useEffectContract } from '@/hooks/queries/effectContract';
import {
  forgetPlanLeftToBuy,
  notePlanToBuy,
  type PlanLeftToBuy,
  showPlanLeftToBuy,
  usePlanLeftToBuy,
} from '@/hooks/queries/planLeftToBuy';
import { forgetDamages, hasEnded } from '@/hooks/queries/plans';
import { defineMutation } from './defineMutation';
import { endContract, followEnding, isContractKept } from './endContract';
import { payOldPlanBills } from './oldPlanBills';
import { Unconfirmed } from './outcomeOf';

/** The code of a press that would buy a second plan: another phone has bought one since the old plan ended. */
export const HAS_OTHER_PLAN = 'HAS_OTHER_PLAN';

type Replacement = Omit<PlanLeftToBuy, 'endedUserContractId'> & {
  /** Null where the rider has no old plan any more: then it is the one of an earlier try. */
  endedUserContractId: number | null;
};

/**
 * The first half of buying a new plan in place of an old one, which ends free of damages. The purchase follows by
 * itself: once the old plan has ended only that is left, for this press and for any later one, on any day.
 */
export const useEndOldPlan = defineMutation({
  call: async ({ endedUserContractId, ...replacement }: Replacement, assertSameRider) => {
    const noted = await usePlanLeftToBuy.fetch();
    const id = endedUserContractId ?? noted?.endedUserContractId;
    if (id === undefined) return;
    const left = { ...replacement, endedUserContractId: id };
    const { isConversion = false } = left;
    const isOver = await hasEnded(id);
    assertSameRider();
    if (isOver) {
      const [running] = (await useEffectContract.fetchAfresh(id)).runningUserContract;
      if (running && running.id !== id) throw new ErrorRecord({ error: HAS_OTHER_PLAN, canPurchase: false });
    }
    // The page lists them until the new plan is all that is left, also where the old one was given up before.
    if (isConversion && !noted?.isConversion) await payOldPlanBills(assertSameRider);
    if (!isOver) {
      await notePlanToBuy(left);
      assertSameRider();
      try {
        // The rest of the old period goes into the new plan, or is still ridden on.
        const options = { ignoreLiquidatedDamages: true, ...(isConversion && { terminateUserRidePlan: true }) };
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
