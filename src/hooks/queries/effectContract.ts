import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { ContractUpgradeChecker } from '@/models/contractCheckers';
import { instantOf } from '@/models/period';
import type { ContractDetails, ContractRecord, UserContractRecord } from '@/models/records/contract';
import type { RidePlanRecord, UserRidePlanRecord } from '@/models/records/plan';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { useRidePlanStore, userContractStatusType } from '@/stores/ridePlanStore';
import { parseJsonText } from '@/utils/jsonText';
import { defineQuery } from './defineQuery';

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
  const details = typeof next.details === 'object' ? next.details : parseJsonText<ContractDetails>(next.details, {});
  return new ContractUpgradeChecker(
    { details: running.contract.detailsObject },
    activated.ridePlan,
    { details },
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
  const contractOf = ({ contractId }: UserContractRecord) => contracts.find(({ id }) => id === contractId);
  const activatedUserRidePlan = activatedRecord && new UserRidePlan(activatedRecord);
  const common = { activeUserContracts: activeUserContract, activatedUserRidePlan, isAlreadyTakenRidePlanInfo: true };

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
  const next = activeUserContract.find((record) => {
    const candidate = new UserContract(record);
    return candidate.id !== running.id && instantOf(candidate.startTime) > instantOf(running.startTime);
  });
  const nextContract = next && contractOf(next);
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
    const { data: effect } = await accountApi.getUserEffectContract();
    const { data: contracts } = await nestApi.getContracts();
    return {
      contracts,
      activeUserContract: effect.activeUserContract ?? [],
      runningUserContract: effect.runningUserContract ?? [],
      activatedUserRidePlan: effect.activatedUserRidePlan ?? null,
      nextActivateRidePlan: effect.nextActivateRidePlan ?? null,
    };
  },
  when: (enabled?: unknown) => enabled,
  patch: updateUseRidePlanStore,
});
