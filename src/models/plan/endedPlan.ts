/*
 * Keeps what a rider should still see of a plan that is being ended early, and turns it into a
 * group of checkout rows. Call `endedPlanOf` while the contract is still running and keep its
 * result; `endedPlanFields` needs nothing else later.
 */
import { DateClass } from '@/utils/date';
import type { CheckoutFieldGroup } from '../checkout/fieldGroup';
import { Contract } from '../contract';
import { instantOf } from '../period';
import type { UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';

/** A plan as it was before it ended: afterwards nobody has it any more. */
export type EndedPlan = { name: string; amount?: number; minutes: number; endDate: string | null };

export function endedPlanOf(running: UserContract | null, activated: UserRidePlan | null): EndedPlan | undefined {
  // Both halves are needed: the contract gives name and amount, the activated plan minutes and
  // end.
  if (!running || !activated) return undefined;
  const { installments, nickname } = running.contract;
  const { ridePlan, endDate } = activated;
  // The amount is that of the first activation and stays undefined if there is none; an unreadable
  // end date becomes null.
  return {
    name: Contract.getShowName(ridePlan, installments, nickname, { suffixText: '方案' }),
    amount: running.activateDatas[0]?.amount,
    minutes: ridePlan.planMinutes,
    endDate: Number.isNaN(instantOf(endDate)) ? null : new DateClass(endDate).YMDHms,
  };
}

/** What isn't known has no row. */
export function endedPlanFields(ended: EndedPlan | undefined): CheckoutFieldGroup[] {
  if (!ended) return [];
  const { name, amount, minutes, endDate } = ended;
  // Only undefined drops the amount row, and the plan's name with it; an amount of 0 is shown as
  // '$ 0'.
  return [
    {
      title: '提前終止方案',
      children: [
        ...(amount === undefined ? [] : [{ title: name, info: `$ ${amount}` }]),
        { title: '方案時數', info: `${minutes} 分` },
        ...(endDate === null ? [] : [{ title: '本期結束時間', info: endDate }]),
      ],
    },
  ];
}
