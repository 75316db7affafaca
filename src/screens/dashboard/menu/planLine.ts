import { instantOf } from '@/models/period';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';

const ENDS_SOON_MS = 259_200_000;

type Plan = {
  activatedUserRidePlan: Pick<UserRidePlan, 'ridePlan' | 'remainingMinutes'> | null;
  runningUserContract: Pick<UserContract, 'endTime' | 'isAutoRenewCanceled'> | null;
};

/** How things stand with the rider's plan, in one line. */
export function planLineOf({ activatedUserRidePlan, runningUserContract }: Plan, now: number) {
  if (!activatedUserRidePlan) return '加入 ravo plus 享各種優惠';
  if (activatedUserRidePlan.ridePlan.isHourlyRidePlan) return '悠遊券套用中';
  // Without a readable end the comparison is never true.
  if (runningUserContract && now > instantOf(runningUserContract.endTime) - ENDS_SOON_MS) {
    return runningUserContract.isAutoRenewCanceled === true ? '方案即將到期' : '方案即將續訂';
  }
  return activatedUserRidePlan.remainingMinutes <= 0 ? '抵免時數已超過金額' : 'ravo plus 方案套用中';
}
