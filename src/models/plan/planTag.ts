import type { OfferedPlan } from './offeredPlans';

/** Plans that a rider has already. */
export type OwnPlans = {
  activatedId: number | null | undefined;
  nextId: number | null | undefined;
  /** Empty without a pause. */
  pausedContractId: number | undefined;
};

/** What an offered plan is to the rider already. The next one can't be chosen again, unless a pause comes before it. */
export function planTag(
  { id, contractToBuy }: Pick<OfferedPlan, 'id' | 'contractToBuy'>,
  { activatedId, nextId, pausedContractId }: OwnPlans,
) {
  if (!pausedContractId && nextId === id) return '下期方案';
  if (pausedContractId && contractToBuy.id === pausedContractId) return '暫停方案';
  return activatedId === id ? '目前套用' : null;
}
