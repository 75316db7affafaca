import { nestApi } from '@/api/nestApi';
import { forgetPlanLeftToBuy, keepPlanLeftToBuy, usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { instantOf } from '@/models/period';
import { endContractFor, reloadBoughtPlan } from './contractChanges';
import { defineMutation } from './defineMutation';
import { payOldPlanBills } from './oldPlanBills';
import { orReplyError, replyOf } from './replies';

export type Conversion = {
  /** The old contract; null where only the purchase is left. */
  userContractId: number | null;
  /** What it is converted into. */
  contractId: number;
  ridePlanId: number;
  userCouponId?: number;
  /** Of the old plan. */
  periodEnd: string | null;
};

/**
 * Pays the open bills of an old plan, ends it and buys its successor. Once the old one has ended only the purchase is
 * left, for this call and for any later one.
 */
export const useConvertContract = defineMutation({
  call: async (conversion: Conversion, assertSameRider) => {
    const { userContractId, contractId, ridePlanId, userCouponId, periodEnd } = conversion;
    const left = await usePlanLeftToBuy.fetch();
    assertSameRider();
    const endedUserContractId = userContractId ?? left?.endedUserContractId;
    if (endedUserContractId === undefined) throw new Error('There is nothing to convert.');
    const opt = { userCouponId, startTimeMillis: left?.opt?.startTimeMillis ?? instantOf(periodEnd) };
    const kept = { endedUserContractId, contractId, ridePlanId, periodEnd, opt, isConversion: true };
    if (left?.endedUserContractId !== endedUserContractId) {
      await payOldPlanBills(assertSameRider);
      await endContractFor(kept, { terminateUserRidePlan: true, ignoreLiquidatedDamages: true }, assertSameRider);
    }
    await keepPlanLeftToBuy(kept);
    assertSameRider();
    const purchase = { ...opt, customStartTimeMillis: Date.now(), retriveLatestRemainingMinutes: true };
    return replyOf(nestApi.purchaseContract(contractId, purchase), orReplyError);
  },
  onSuccess: forgetPlanLeftToBuy,
  onSettled: reloadBoughtPlan,
});
