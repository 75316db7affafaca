/*
 * Works out which kinds of plan to list and which of them the rider is on. Both functions use the
 * same keys, so the list can mark a block by comparing the two results.
 */
import type { PlanWithContracts } from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import type { RIDE_PLAN_TYPE } from '@/models/ridePlanBilling';

type PlanType = keyof typeof RIDE_PLAN_TYPE;
export type RidePlanBlock = { label: string; caption?: string; disabled: boolean };

/** The kinds of plan that are sold here, and riding without any. */
export function getRidePlanBlocks(plans: readonly Pick<PlanWithContracts, 'details'>[]) {
  // Riding without a plan is listed even when nothing is sold, and can't be pressed. The order in
  // which keys are added is the order of the cards.
  const blocks: Partial<Record<PlanType, RidePlanBlock>> = { NO_RIDE_PLAN: { label: '散租用戶', disabled: true } };
  if (plans.some(({ details }) => !details.isHourly)) {
    blocks.MONTHLY = {
      label: '月用量方案',
      caption: '適合無論是每日上課通勤、食衣住行，每週無論多近都會騎上一次的免起步價用量方案。',
      disabled: false,
    };
  }
  if (plans.some(({ details }) => details.isHourly)) {
    blocks.HOURLY = {
      label: '單日悠遊券',
      caption: '適合無論跑營隊、跑大地需要一段時間隨心所欲騎乘的幾小時內自由借還方案。',
      disabled: false,
    };
  }
  return blocks;
}

/** Which of them the rider is on. */
export function appliedRidePlanType(activated: UserRidePlan | null): PlanType {
  // `null` means having no plan, so callers must first make sure the plan has been read.
  if (!activated) return 'NO_RIDE_PLAN';
  return activated.ridePlan.isHourlyRidePlan ? 'HOURLY' : 'MONTHLY';
}
