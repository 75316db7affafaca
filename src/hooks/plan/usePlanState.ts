import { type PlanState, planStateOf } from '@/models/plan/planState';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';
import { useEffectContract } from '../queries/effectContract';
import { useUserMetas } from '../queries/userMeta';
import { usePausingUserContract } from './usePausingUserContract';

/** What the rider rides on. It takes both the contracts and the settings, where a pause is noted. */
export function usePlanState(): PlanState {
  const accountId = useUserStore(({ user }) => user.id);
  const contracts = useEffectContract(accountId);
  const settings = useUserMetas(accountId);
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const isTaken = useRidePlanStore((state) => state.isAlreadyTakenRidePlanInfo);
  const runningUserContract = useRidePlanStore((state) => state.runningUserContract);
  const activatedUserRidePlan = useRidePlanStore((state) => state.activatedUserRidePlan);

  if (isTaken && settings.data) return planStateOf({ runningUserContract, activatedUserRidePlan, isPausing });
  if (!contracts.isError && !settings.isError) return { kind: 'UNKNOWN' };
  const reload = () => {
    contracts.refetch();
    settings.refetch();
  };
  return { kind: 'FAILED', reload };
}
