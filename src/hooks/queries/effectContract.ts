/*
 * Reads the rider's contracts in force and the catalogue of contracts as one cache entry and
 * mirrors it into the ride-plan store. Each change of the entry passes through
 * updateUseRidePlanStore, which joins user contracts to their catalogue records, picks the running
 * and the following one and derives the status. reloadContracts reads again after a change, while
 * forgetPlan first marks the store's plan as unknown, and the next update from the entry marks it
 * as known again.
 */
import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { invalidateEntries, quietly, refetchEntries } from '@/api/queryClient';
import { Contract } from '@/models/contract';
import { instantOf } from '@/models/period';
import { ContractUpgradeChecker } from '@/models/plan/contractUpgradeChecker';
import type { ContractRecord, UserContractRecord } from '@/models/records/contract';
import type { RidePlanRecord, UserRidePlanRecord } from '@/models/records/plan';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { useRidePlanStore, userContractStatusType } from '@/stores/ridePlanStore';
import { defineQuery } from './defineQuery';
import { USER_CONTRACTS, useUserContracts } from './plans';
import { recordOf } from './recordOf';
import { rowsOf } from './rowsOf';

export type EffectContract = {
  contracts: ContractRecord[];
  activeUserContract: UserContractRecord[];
  runningUserContract: UserContractRecord[];
  activatedUserRidePlan: UserRidePlanRecord | null;
  nextActivateRidePlan: RidePlanRecord | null;
};

function isUpgrade(
  running: UserContract,
  activated: UserRidePlan | null,
  next: ContractRecord | undefined,
  nextRidePlan: RidePlanRecord | null,
) {
  // Without one of them there is nothing to compare.
  if (!activated || !next || !nextRidePlan) return false;
  // The side that runs now goes first, the one that follows second. The next contract is still a
  // plain record, so it is wrapped in Contract to get its detailsObject.
  return new ContractUpgradeChecker(
    { details: running.contract.detailsObject },
    activated.ridePlan,
    { details: new Contract(next).detailsObject },
    nextRidePlan,
  ).isUpgrade;
}

/** Fills the ride-plan store with the contract that runs now and the one that follows it. */
export function updateUseRidePlanStore({
  contracts,
  activeUserContract,
  runningUserContract,
  activatedUserRidePlan: activatedRecord,
  nextActivateRidePlan,
}: EffectContract) {
  // Answers undefined for an id that the catalogue lacks; for the next contract this makes
  // isUpgrade answer false.
  const contractOf = ({ contractId }: UserContractRecord) => contracts.find(({ id }) => id === contractId);
  const activatedUserRidePlan = activatedRecord && new UserRidePlan(activatedRecord);
  const common = { activeUserContracts: activeUserContract, activatedUserRidePlan, isAlreadyTakenRidePlanInfo: true };

  // Only the first running record counts. An empty list means no plan, though the active contracts
  // are still stored.
  const [runningRecord] = runningUserContract;
  if (!runningRecord) {
    useRidePlanStore.setState({
      ...common,
      runningUserContract: null,
      nextRunUserContract: null,
      status: userContractStatusType.NO_PLAN,
    });
    return;
  }

  const running = new UserContract({ ...runningRecord, contract: contractOf(runningRecord) });
  // Takes the first record in the list's order that starts strictly later than the running one, so
  // with starts at 10:00 (running), 12:00 and 11:00 it is the one at 12:00.
  const next = activeUserContract.find((record) => {
    const candidate = new UserContract(record);
    return candidate.id !== running.id && instantOf(candidate.startTime) > instantOf(running.startTime);
  });
  const nextContract = next && contractOf(next);
  // A next contract alone isn't enough for HAS_NEXT_CONTRACT: without an activated plan the status
  // stays ONLY_RUNNING_CONTRACT, although nextRunUserContract is filled.
  useRidePlanStore.setState({
    ...common,
    runningUserContract: running,
    nextRunUserContract: next ? { ...next, ridePlan: nextActivateRidePlan, contract: nextContract } : null,
    isExistNextUpgradeUserContract:
      !!next && isUpgrade(running, activatedUserRidePlan, nextContract, nextActivateRidePlan),
    status:
      next && activatedUserRidePlan
        ? userContractStatusType.HAS_NEXT_CONTRACT
        : userContractStatusType.ONLY_RUNNING_CONTRACT,
  });
}

export const useEffectContract = defineQuery({
  key: ['plan', 'userContracts'],
  read: async (): Promise<EffectContract> => {
    // Both reads run side by side, and if either fails the whole load fails, so the store never
    // gets contracts without their catalogue.
    const [effect, contracts] = await Promise.all([
      recordOf(accountApi.getUserEffectContract()),
      rowsOf(nestApi.getContracts()),
    ]);
    return {
      contracts,
      activeUserContract: effect.activeUserContract ?? [],
      runningUserContract: effect.runningUserContract ?? [],
      activatedUserRidePlan: effect.activatedUserRidePlan ?? null,
      nextActivateRidePlan: effect.nextActivateRidePlan ?? null,
    };
  },
  // The key is fixed, so readers share one entry whatever they pass. A reader that passes nothing
  // sees the entry but doesn't load it by mounting.
  when: (enabled?: unknown) => enabled,
  patch: updateUseRidePlanStore,
});

/**
 * The list of the rider's contracts, and what of them is in force. Quietly: pages that show them offer to load them
 * again, and a dialog over the receipt would doubt what is done.
 */
export function reloadContracts() {
  void quietly(useUserContracts.key(), () => refetchEntries(USER_CONTRACTS));
  void quietly(useEffectContract.key(), () => refetchEntries(useEffectContract.key()));
}

/** After a purchase: until the plan has been read anew nobody knows it, and no second one is sold. */
export function forgetPlan() {
  useRidePlanStore.setState({ isAlreadyTakenRidePlanInfo: false });
  void invalidateEntries(useEffectContract.key());
}
