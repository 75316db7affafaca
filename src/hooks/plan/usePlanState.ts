/*
 * Turns the rider's contracts, settings and pause into one plan state for screens: a plan, UNKNOWN
 * while reads are still out, or FAILED with a way to ask again. The contracts themselves come out
 * of the ride-plan store; the queries here set the loading going and tell how it went.
 */
import { type PlanState, planStateOf } from '@/models/plan/planState';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';
import { useUserProfile } from '../queries/account';
import { useEffectContract } from '../queries/effectContract';
import { useUserMetas } from '../queries/userMeta';
import { usePausingUserContract } from './usePausingUserContract';

/** What the rider rides on. It takes both the contracts and the settings, where a pause is noted. */
export function usePlanState(): PlanState {
  const accountId = useUserStore(({ user }) => user.id);
  const signedIn = useUserStore(({ user }) => user.auth.accountId);
  // Nothing else loads before the account's record is there.
  const profile = useUserProfile(accountId ? null : signedIn);
  const contracts = useEffectContract(accountId);
  const settings = useUserMetas(accountId);
  const { isPausingUserContract: isPausing } = usePausingUserContract();
  const isTaken = useRidePlanStore((state) => state.isAlreadyTakenRidePlanInfo);
  const runningUserContract = useRidePlanStore((state) => state.runningUserContract);
  const activatedUserRidePlan = useRidePlanStore((state) => state.activatedUserRidePlan);

  // Data wins over errors: a reload that fails later leaves a plan that is already known on the
  // screen.
  if (isTaken && settings.data) return planStateOf({ runningUserContract, activatedUserRidePlan, isPausing });
  const reads = accountId ? [contracts, settings] : [profile];
  if (!reads.some(({ isError }) => isError)) return { kind: 'UNKNOWN' };
  const reload = () => {
    // Both reads are asked again, also the one that went well.
    for (const { refetch } of reads) void refetch();
  };
  return { kind: 'FAILED', reload };
}
