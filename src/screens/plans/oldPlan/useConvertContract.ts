import { usePurchaseContract } from '@/hooks/mutations/machineContractMutationHooks';
import { readOldPlanBills } from '@/hooks/mutations/oldPlanBills';
import { paymentOf } from '@/hooks/mutations/payment';
import { useOldPlanEnd } from '@/hooks/plan/useOldPlanEnd';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { computeTotalAmount } from '@/models/checkout/contractFields';
import { instantOf } from '@/models/period';
import type { OldPlanBills } from '@/models/plan/oldPlanBills';
import type { PurchaseContractReply } from '@/models/records/contract';
import { planPurchase, withReceipt } from '@/screens/checkout/kinds/planActions';
import { usePaymentRun } from '@/screens/checkout/kit/usePaymentRun';
import type { Conversion } from './useConversion';

const totalOf = ({ unpaidRidePlans, unpaidRentalLogs }: OldPlanBills) =>
  computeTotalAmount([...unpaidRidePlans, ...unpaidRentalLogs]);

type Options = {
  conversion: Conversion;
  /** As the page shows them. */
  bills: OldPlanBills;
  userCouponId: number | undefined;
  /** For the press: "ask again" where the new plan's price has risen. */
  checkPrice: () => Promise<'ask again' | undefined>;
};

/** One press pays the old plan's bills, ends it, and buys the new one; or the last alone, where the old one has ended. */
export function useConvertContract({ conversion, bills, userCouponId, checkPrice }: Options) {
  const { ridePlan, contract } = conversion;
  const isOldPlanThere = conversion.kind === 'CONVERT';
  const periodEnd = isOldPlanThere ? conversion.activated.endDate : conversion.left.periodEnd;
  const oldPlan = useOldPlanEnd();
  const { mutateAsync: buy } = usePurchaseContract();
  const total = totalOf(bills);
  const opt = {
    userCouponId,
    startTimeMillis: (!isOldPlanThere && conversion.left.opt?.startTimeMillis) || instantOf(periodEnd),
  };

  const replacement = {
    endedUserContractId: isOldPlanThere ? conversion.running.id : conversion.left.endedUserContractId,
    contractId: contract.id,
    ridePlanId: ridePlan.id,
    periodEnd,
    opt,
    isConversion: true,
    bills,
  };

  const action = usePaymentRun<PurchaseContractReply>({
    ...planPurchase(contract.id),
    paidBy: 'card',
    check: async () => {
      oldPlan.look(replacement);
      const [now, price] = await Promise.all([isOldPlanThere ? readOldPlanBills() : bills, checkPrice()]);
      return totalOf(now) > total ? 'ask again' : price;
    },
    prepare: () => oldPlan.end(replacement),
    send: async () => {
      const converted = { ...opt, customStartTimeMillis: Date.now(), retriveLatestRemainingMinutes: true };
      return withReceipt(
        await paymentOf(buy({ contractId: contract.id, opt: converted })),
        ({ createdUserContract }) => createdUserContract,
      );
    },
    // Also of a purchase that went through without an answer.
    afterwards: forgetPlanLeftToBuy,
  });
  return {
    action,
    /** Nobody knows yet whether the old plan has ended. */
    isUnconfirmed: oldPlan.isUnconfirmed,
    periodEnd,
    /** What is to pay of the old plan. */
    total,
  };
}
