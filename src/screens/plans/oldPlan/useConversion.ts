import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { type PlanLeftToBuy, usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { usePlanContracts } from '@/hooks/queries/queryHooks';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import { isKnownPlan } from '@/models/plan/planState';
import type { CatalogueContract, PlanWithContracts } from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { useRidePlanStore } from '@/stores/ridePlanStore';

type Target = { ridePlan: PlanWithContracts; contract: CatalogueContract };

/** An old plan and what it is converted into; or that alone, where the old one has ended for it already. */
export type Conversion =
  | (Target & { kind: 'CONVERT'; running: UserContract; activated: UserRidePlan })
  | (Target & { kind: 'BUY'; left: PlanLeftToBuy });

type Facts = {
  running: UserContract | null;
  activated: UserRidePlan | null;
  /** A contract that begins after this one: converted now, both would renew. */
  hasNext?: boolean;
  left: PlanLeftToBuy | null;
  plans: readonly PlanWithContracts[];
};

/** Whoever has another plan by now, bought on another phone, say, would pay for a second one. */
const isStillLeft = (left: PlanLeftToBuy, running: UserContract | null) =>
  !running || running.id === left.endedUserContractId;

/** Whether an old plan has ended for a conversion whose purchase is still to come. */
export function useIsConversionLeft() {
  const planState = usePlanState();
  const running = useRidePlanStore(({ runningUserContract }) => runningUserContract);
  const { data: left } = usePlanLeftToBuy();
  return isKnownPlan(planState) && !!left?.isConversion && isStillLeft(left, running);
}

/** Null: there is nothing to convert, or the plan for it is not there. */
export function conversionOf({ running, activated, hasNext = false, left, plans }: Facts): Conversion | null {
  const targetOf = (contractId: number | null): Target | null => {
    const { ridePlan, contract } = getRidePlanContractByContractId({ ridePlanWithContracts: [...plans], contractId });
    return ridePlan && contract ? { ridePlan, contract } : null;
  };
  if (left?.isConversion && isStillLeft(left, running)) {
    const target = targetOf(left.contractId);
    return target && { kind: 'BUY', left, ...target };
  }
  if (!running || !activated?.ridePlan.isDeprecatedRidePlan || hasNext) return null;
  const target = targetOf(running.contract.convertContractId);
  return target && { kind: 'CONVERT', running, activated, ...target };
}

/** Undefined until all of it is known. */
export function useConversion() {
  const planState = usePlanState();
  const {
    runningUserContract: running,
    activatedUserRidePlan: activated,
    nextRunUserContract: next,
  } = useRidePlanStoreWithEffectContract();
  const { data: left, isError: isLeftUnread, refetch: readLeft } = usePlanLeftToBuy();
  const { data: plans, isError, refetch } = usePlanContracts();
  const isPlanKnown = isKnownPlan(planState);
  const isCatalogueMissing = isError && !plans;
  const retry = () => {
    if (planState.kind === 'FAILED') planState.reload();
    if (isCatalogueMissing) void refetch();
    if (isLeftUnread) void readLeft();
  };
  return {
    conversion:
      isPlanKnown && left !== undefined && plans
        ? conversionOf({ running, activated, hasNext: !!next, left, plans })
        : undefined,
    onRetry: (planState.kind === 'FAILED' || isCatalogueMissing || (isLeftUnread && left === undefined)) && retry,
  };
}
