import { Contract } from '@/models/contract';
import { dateText } from '@/models/dateText';
import type { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import type { ridePlanStoreInitState } from '@/stores/ridePlanStore';
import { Colors } from '@/styles/colors';

type Plans = Pick<
  typeof ridePlanStoreInitState,
  'activatedUserRidePlan' | 'runningUserContract' | 'nextRunUserContract'
>;

/** Which parts of the page a rider sees. */
export function planUsageOf({ activatedUserRidePlan: plan, runningUserContract, nextRunUserContract }: Plans) {
  const isMonthly = !!plan?.ridePlan.isMonthlyRidePlan;
  return {
    isSwitchOffered: !!plan?.ridePlan.isDeprecatedRidePlan && !nextRunUserContract,
    hasPlan: !!plan,
    /** Hourly passes are paid once, and a terminated contract is not charged again. */
    nextPayDate: isMonthly
      ? (runningUserContract?.isActive && runningUserContract.getNextPayDate()) || '尚未訂購'
      : null,
    isTerminable: !!plan && !runningUserContract?.contract.detailsObject.disableTerminate,
  };
}

export type PlanTag = { text: string; color: string };

export function runningPlanTag(plan: UserRidePlan, userContract: UserContract | null): PlanTag | undefined {
  if (userContract && plan.getIsGiftContract(userContract)) {
    return { text: `已解鎖 ${userContract.giftRidePlanChineseLength}優惠`, color: Colors.ORANGE };
  }
  if (!userContract?.isActive) return { text: '已解約', color: Colors.DARK_GREEN };
  return userContract.contract.isMaxPurchaseOnce ? { text: '限購一次', color: Colors.ORANGE } : undefined;
}

/** A terminated contract may be gone while its minutes last: then the plan has only its own name. */
export function runningPlanName({ ridePlan }: UserRidePlan, userContract: UserContract | null) {
  return Contract.getShowName(ridePlan, userContract?.contractInstallment, userContract?.contract.nickname);
}

/** An hourly pass ends on the day on which it begins. */
export function validHours({ startDate, endDate }: UserRidePlan) {
  return `${dateText(startDate, 'YMD')}  ${dateText(startDate, 'Hm')}-${dateText(endDate, 'Hm')}`;
}

export function nextPlanOf(next: NonNullable<Plans['nextRunUserContract']>) {
  const { detailsObject, activateDatas, contractInstallment } = new UserContract({ ...next, contract: next.contract });
  return {
    name: next.ridePlan
      ? Contract.getShowName(next.ridePlan, contractInstallment, detailsObject.descAttrs?.nickname)
      : (detailsObject.descAttrs?.nickname ?? ''),
    startDate: dateText(activateDatas[0]?.date, 'YMD'),
  };
}
