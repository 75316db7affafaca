import { useEffectContract } from '@/hooks/queries/effectContract';
import { useRidePlanStoreWithEffectContract } from '@/hooks/queries/ridePlanStore';
import { useUserMetas, useUserResumeContractMeta } from '@/hooks/queries/userMeta';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { useUserStore } from '@/stores/userStore';

/** What the rider rides on: nothing, a pause, minutes by the month, an hourly pass, or one of the old monthly rents. */
export type PlanState =
  | { kind: 'NONE' | 'PAUSED' }
  | { kind: 'MONTHLY' | 'HOURLY' | 'OLD'; userContract: UserContract; userRidePlan: UserRidePlan };

type PlanFacts = {
  runningUserContract: UserContract | null;
  activatedUserRidePlan: UserRidePlan | null;
  isPausing: boolean;
};

/**
 * A plan runs when the rider has both its contract and its allowance. With only one of them there is nothing to ride
 * on, so it counts as none. A pause begins when the running period is over.
 */
export function planStateOf({ runningUserContract, activatedUserRidePlan, isPausing }: PlanFacts): PlanState {
  if (!runningUserContract || !activatedUserRidePlan) return { kind: isPausing ? 'PAUSED' : 'NONE' };
  const { isHourlyRidePlan, isDeprecatedRidePlan } = activatedUserRidePlan.ridePlan;
  const plan = { userContract: runningUserContract, userRidePlan: activatedUserRidePlan };
  if (isHourlyRidePlan) return { kind: 'HOURLY', ...plan };
  return { kind: isDeprecatedRidePlan ? 'OLD' : 'MONTHLY', ...plan };
}

/** The pause that the rider has asked for: which contract goes on afterwards, from when, with which coupon. */
export function usePausingUserContract() {
  const { data: pausingUserContract, refetch } = useUserResumeContractMeta(useUserStore(({ user }) => user.id));
  return { isPausingUserContract: !!pausingUserContract.contractId, pausingUserContract, refetch };
}

export function usePlanState(): PlanState {
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const runningUserContract = useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
  const activatedUserRidePlan = useRidePlanStoreWithEffectContract((state) => state.activatedUserRidePlan);
  return planStateOf({ runningUserContract, activatedUserRidePlan, isPausing });
}

/** Whether the plan state can be told yet: before that, `usePlanState` answers as if the rider had no plan. */
export function usePlanReading() {
  const accountId = useUserStore(({ user }) => user.id);
  const contracts = useEffectContract(accountId);
  const settings = useUserMetas(accountId);
  const isTaken = useRidePlanStoreWithEffectContract((state) => state.isAlreadyTakenRidePlanInfo);
  const isKnown = isTaken && settings.data !== undefined;
  return {
    isKnown,
    isLoading: !isKnown && (contracts.isLoading || settings.isLoading),
    isFailed: !isKnown && (contracts.isError || settings.isError),
    reload: () => {
      contracts.refetch();
      settings.refetch();
    },
  };
}
