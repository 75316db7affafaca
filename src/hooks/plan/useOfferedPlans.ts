import { useMemo } from 'react';
import { type OfferedPlan, offeredPlans, plansOfArea } from '@/models/plan/offeredPlans';
import type { PlanWithContracts } from '@/models/records/contract';
import type { RIDE_PLAN_TYPE } from '@/models/ridePlanBilling';
import { isAwaited, useKnownPosition } from '../queries/locations';
import { useAreaContractMapping, useLocationSettings, useRavoOptions } from '../queries/options';
import { usePlanContracts } from '../queries/plans';

type Read<Plan> = {
  data: Plan[];
  /** Until then nobody can say that there are none. */
  isLoading: boolean;
  /** Given only while the plans could not be read. */
  onRetry?: () => void;
};

/** The plans that are sold where the rider is. */
export function useLocalPlanContracts(): Read<PlanWithContracts> {
  const catalogue = usePlanContracts();
  const options = useRavoOptions();
  const { data: mapping } = useAreaContractMapping();
  const { data: settings } = useLocationSettings();
  // Read, never started: nobody is asked for their position just to see plans.
  const { position, isAwaited: isPositionAwaited } = useKnownPosition();
  const coords = position?.coords;

  const { data: plans } = catalogue;
  const data = useMemo(
    () => plansOfArea(plans, { position: coords, settings, mapping }),
    [plans, coords, settings, mapping],
  );

  const isWaitingForOptions = isAwaited(options);
  // The operator's settings report no failure: there are always some, so none means that they could not be read.
  const hasNoOptions = !isWaitingForOptions && options.data.length === 0;
  const hasNoPlans = !plans && catalogue.isError;
  const onRetry = () => {
    if (hasNoOptions) void options.refetch();
    if (hasNoPlans) void catalogue.refetch();
  };
  return {
    data,
    isLoading: (catalogue.isLoading || isWaitingForOptions || isPositionAwaited) && !hasNoPlans,
    onRetry: hasNoPlans || hasNoOptions ? onRetry : undefined,
  };
}

/** What the rider may choose of one type, smallest first, each with the contract to buy. */
export function useOfferedPlans(ridePlanType: keyof typeof RIDE_PLAN_TYPE): Read<OfferedPlan> {
  const { data: plansHere, ...read } = useLocalPlanContracts();
  const data = useMemo(() => offeredPlans(plansHere, ridePlanType), [plansHere, ridePlanType]);
  return { ...read, data };
}
