/*
 * Decides which offered plan is preselected, what happens once the rider chooses one, and which
 * dates or names the resulting hint shows. The three functions read the same `OwnPlan` and keep no
 * state between calls. A hint kind that `outcomeOfChoice` returns is meant to be passed on to
 * `hintValues` with the same plan; a kind without a branch there gets blank values.
 */
import { DateClass } from '@/utils/date';
import { getFirstPeriodEndDate } from '../checkout/planFields';
import { Contract } from '../contract';
import type { UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';
import { ContractUpgradeChecker } from './contractUpgradeChecker';
import type { OfferedPlan } from './offeredPlans';

/** Why a chosen plan isn't simply sold. */
export const PurchaseHintType = {
  UPGRADE_WITH_FINISH_CONTRACT: 'UPGRADE_WITH_FINISH_CONTRACT',
  UPGRADE_WITHOUT_FINISH_CONTRACT: 'UPGRADE_WITHOUT_FINISH_CONTRACT',
  DOWNGRADE: 'DOWNGRADE',
  HAS_NEXT_CONTRACT: 'HAS_NEXT_CONTRACT',
  EXIST_HOURLY_RIDE_PLAN: 'EXIST_HOURLY_RIDE_PLAN',
  EXIST_MONTHLY_RIDE_PLAN_AND_BUY_HOURLY: 'EXIST_MONTHLY_RIDE_PLAN_AND_BUY_HOURLY',
} as const;
export type PurchaseHintKind = keyof typeof PurchaseHintType;

/** Of the ride-plan store, once it is filled. */
export type OwnPlan = {
  status: 'NO_PLAN' | 'HAS_NEXT_CONTRACT' | 'ONLY_RUNNING_CONTRACT';
  runningUserContract: UserContract | null;
  activatedUserRidePlan: UserRidePlan | null;
};

type DefaultFacts = {
  own: OwnPlan;
  /** Smallest first. */
  plans: readonly Pick<OfferedPlan, 'id' | 'details'>[];
  /** Of the contract after the running one. */
  nextRidePlanId: number | null | undefined;
  /** What the rider was recommended. */
  wantedRidePlanId?: unknown;
};

/** Without a plan the recommended one, else the usual one; with a plan the next larger one. */
export function defaultRidePlanId({ own, plans, nextRidePlanId, wantedRidePlanId }: DefaultFacts): number | null {
  if (own.status === 'NO_PLAN') {
    // The comparison is strict, so a recommended "2" as text doesn't match id 2 and the first
    // default plan is taken.
    const wanted = plans.find(({ id }) => id === wantedRidePlanId) ?? plans.find(({ details }) => details.isDefault);
    return wanted?.id ?? null;
  }
  const activatedId = own.activatedUserRidePlan?.ridePlan.id;
  // A running plan that isn't on sale has no place in the order, and a missing allowance leaves
  // the id undefined; both end here. Otherwise the -1 of a failed search would lead to the first
  // plan.
  if (!plans.some(({ id }) => id === activatedId)) return null;
  const reference = plans.findIndex(({ id }) => id === (nextRidePlanId ?? activatedId));
  // The search starts from the booked plan if there is one. If that isn't on sale, the index is -1
  // and `plans[0]`, the smallest, is taken. The largest plan has no successor, so the one before
  // it is taken, and a single plan gives null.
  return (plans[reference + 1] ?? plans[reference - 1])?.id ?? null;
}

export type ChoiceOutcome =
  | { kind: 'RIDING' | 'LINE_PAY' }
  | { kind: 'HINT'; hint: PurchaseHintKind }
  /** Bought now. */
  | { kind: 'PURCHASE' }
  /** For the next period. */
  | { kind: 'CHANGE' }
  /** A contract without an allowance: nobody can say what a new plan would replace. */
  | { kind: 'UNCLEAR' };

type ChoiceFacts = { own: OwnPlan; selected: OfferedPlan; isRiding: boolean; isLinePay: boolean };

const hint = (kind: PurchaseHintKind): ChoiceOutcome => ({ kind: 'HINT', hint: kind });

/** How the rider gets the plan that they have chosen. */
export function outcomeOfChoice({ own, selected, isRiding, isLinePay }: ChoiceFacts): ChoiceOutcome {
  // The order of these checks is part of the result: a rider under way gets this answer even
  // without a plan, and a booked contract is reported before the running one is looked at.
  if (isRiding) return { kind: 'RIDING' };
  if (own.status === 'HAS_NEXT_CONTRACT') return hint('HAS_NEXT_CONTRACT');
  if (own.status === 'NO_PLAN') return { kind: 'PURCHASE' };

  const { runningUserContract: running, activatedUserRidePlan: activated } = own;
  if (!running || !activated) return { kind: 'UNCLEAR' };
  if (activated.ridePlan.isHourlyRidePlan) return hint('EXIST_HOURLY_RIDE_PLAN');
  // Asked before LINE Pay and before the comparison, so an hourly pass is never weighed against a
  // monthly plan.
  if (selected.details.isHourly) return hint('EXIST_MONTHLY_RIDE_PLAN_AND_BUY_HOURLY');
  if (isLinePay) return { kind: 'LINE_PAY' };

  const { isUpgrade } = new ContractUpgradeChecker(
    { details: running.contract.detailsObject },
    activated.ridePlan,
    selected.contractToBuy,
    selected,
  );
  if (isUpgrade) {
    return hint(running.isFinishPayContract ? 'UPGRADE_WITH_FINISH_CONTRACT' : 'UPGRADE_WITHOUT_FINISH_CONTRACT');
  }
  // Not an upgrade. A contract that has ended while its allowance is still there is changed
  // without a hint.
  return running.isActive ? hint('DOWNGRADE') : { kind: 'CHANGE' };
}

export type HintValues = {
  /** "YYYY/MM/DD" */
  nextPeriodStartDate: string;
  nextContractEndDate: string;
  currentContractName: string;
  currentBuyContractName: string;
};

/**
 * Returned as it is in several places, so callers must not write to it.
 */
const NO_VALUES: HintValues = {
  nextPeriodStartDate: '',
  nextContractEndDate: '',
  currentContractName: '',
  currentBuyContractName: '',
};

/** What a hint names: the dates of the new period for a change, both plans for a smaller one. */
export function hintValues(kind: PurchaseHintKind, own: OwnPlan, selected: OfferedPlan | undefined): HintValues {
  const { runningUserContract: running, activatedUserRidePlan: activated } = own;
  if (!running || !activated || !selected) return NO_VALUES;
  const { ridePlan } = activated;
  const { contractToBuy } = selected;

  switch (kind) {
    case 'UPGRADE_WITH_FINISH_CONTRACT':
    case 'UPGRADE_WITHOUT_FINISH_CONTRACT': {
      const start = running.getNextPayDate();
      if (!start) return NO_VALUES;
      // The length of the first period follows the running plan, not the chosen one. A start of
      // 2999/01/31 on a plan that isn't deprecated, with no instalments or gifts in the chosen
      // contract, ends on 2999/03/02.
      const end = Contract.getEndDate(ridePlan, contractToBuy, getFirstPeriodEndDate(ridePlan, start));
      return { ...NO_VALUES, nextPeriodStartDate: start, nextContractEndDate: new DateClass(end).YMD };
    }
    case 'DOWNGRADE': {
      // Gives both names the same suffix: the nickname 小資 becomes 小資方案.
      const nameOf = (...[plan, installments, nickname]: Parameters<typeof Contract.getShowName>) =>
        Contract.getShowName(plan, installments, nickname, { suffixText: '方案' });
      const { installments, descAttrs } = contractToBuy.details;
      return {
        ...NO_VALUES,
        currentContractName: nameOf(ridePlan, running.contractInstallment, running.contract.nickname),
        currentBuyContractName: nameOf(selected, installments, descAttrs?.nickname),
      };
    }
    // The booked contract and both hourly hints name no dates or plans.
    default:
      return NO_VALUES;
  }
}
