import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';
import { useEffectContract } from '../queries/effectContract';

export { selector } from '@/stores/ridePlanStore';

type RidePlanState = ReturnType<typeof useRidePlanStore.getState>;

/** The ride-plan store for screens: each component that reads it has the rider's contracts loaded again when it mounts. */
export function useRidePlanStoreWithEffectContract(): RidePlanState;
export function useRidePlanStoreWithEffectContract<Part>(selector: (state: RidePlanState) => Part): Part;
export function useRidePlanStoreWithEffectContract(selector: (state: RidePlanState) => unknown = (state) => state) {
  useEffectContract(useUserStore(({ user }) => user.id));
  return useRidePlanStore(selector);
}
