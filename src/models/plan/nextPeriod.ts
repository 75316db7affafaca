import type { UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';

type Plan = { runningUserContract: UserContract | null; activatedUserRidePlan: UserRidePlan | null };

/**
 * How a rider gets another plan: the running one stays and the other follows; an old rent gives way to it; or the old
 * rent has been ended for it already, and it is only left to be bought.
 */
export type NextPeriod = Plan & { kind: 'RESERVE' | 'REPLACE' | 'BUY' };

/** `left`: what an earlier try has left to buy. Null: the rider has nothing that could be changed. */
export function nextPeriodOf({ left, ...plan }: Plan & { left: object | null }): NextPeriod | null {
  const { runningUserContract, activatedUserRidePlan: activated } = plan;
  if (activated && !activated.ridePlan.isDeprecatedRidePlan) {
    return runningUserContract && { kind: 'RESERVE', ...plan };
  }
  if (left) return { kind: 'BUY', ...plan };
  return activated && { kind: 'REPLACE', ...plan };
}
