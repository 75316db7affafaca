/*
 * Holds what is known of the rider's plan and contracts, and derives two answers from it. The
 * store starts from the initial state and returns to it at logout. The selectors are plain
 * functions of that state and keep nothing themselves.
 */
import { instantOf } from '@/models/period';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { UserContractRecord } from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { createStore } from './createStore';

export const userContractStatusType = {
  HAS_NEXT_CONTRACT: 'HAS_NEXT_CONTRACT',
  ONLY_RUNNING_CONTRACT: 'ONLY_RUNNING_CONTRACT',
  NO_PLAN: 'NO_PLAN',
} as const;

export const ridePlanStoreInitState = {
  /** The allowance that is in force now. */
  activatedUserRidePlan: null as UserRidePlan | null,
  activeUserContracts: [] as UserContractRecord[],
  runningUserContract: null as UserContract | null,
  nextRunUserContract: null as NextRunUserContract | null,
  isAlreadyTakenRidePlanInfo: false,
  isExistNextUpgradeUserContract: false,
  status: userContractStatusType.NO_PLAN as keyof typeof userContractStatusType,
};

type RidePlanFields = typeof ridePlanStoreInitState;

export const useRidePlanStore = createStore(ridePlanStoreInitState, undefined, { clearedAtLogout: true });

export const selector = {
  // Without an active contract nothing can be expired, so the answer is false. The clock is read
  // at each call: time passing changes the answer, but wakes no reader.
  isUserRidePlanExpired: ({ activeUserContracts, activatedUserRidePlan }: RidePlanFields) =>
    activeUserContracts.length > 0 && (!activatedUserRidePlan || Date.now() > instantOf(activatedUserRidePlan.endDate)),
  // A running contract that isn't active gives way to the next one; with neither, undefined.
  activatedUserContractId: ({ runningUserContract, nextRunUserContract }: RidePlanFields) =>
    runningUserContract?.isActive ? runningUserContract.id : nextRunUserContract?.id,
};
