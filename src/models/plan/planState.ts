import type { UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';

/** What the rider rides on: nothing, a pause, minutes by the month, an hourly pass, or one of the old monthly rents. */
export type KnownPlanState =
  | { kind: 'NONE' | 'PAUSED' }
  | { kind: 'MONTHLY' | 'HOURLY' | 'OLD'; userContract: UserContract; userRidePlan: UserRidePlan };

/** A rider whose plan is not known may have one: nobody is offered a plan before it is. */
export type PlanState = KnownPlanState | { kind: 'UNKNOWN' } | { kind: 'FAILED'; reload: () => void };

export const isKnownPlan = (state: PlanState): state is KnownPlanState =>
  state.kind !== 'UNKNOWN' && state.kind !== 'FAILED';

type PlanFacts = {
  runningUserContract: UserContract | null;
  activatedUserRidePlan: UserRidePlan | null;
  isPausing: boolean;
};

/**
 * A plan runs when the rider has both its contract and its allowance. With only one of them there is nothing to ride
 * on, so it counts as none. A pause begins when the running period is over.
 */
export function planStateOf({ runningUserContract, activatedUserRidePlan, isPausing }: PlanFacts): KnownPlanState {
  if (!runningUserContract || !activatedUserRidePlan) return { kind: isPausing ? 'PAUSED' : 'NONE' };
  const { isHourlyRidePlan, isDeprecatedRidePlan } = activatedUserRidePlan.ridePlan;
  const plan = { userContract: runningUserContract, userRidePlan: activatedUserRidePlan };
  if (isHourlyRidePlan) return { kind: 'HOURLY', ...plan };
  return { kind: isDeprecatedRidePlan ? 'OLD' : 'MONTHLY', ...plan };
}
