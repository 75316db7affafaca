import { type Coordinate, getNearestLocation } from '@/utils/geo';
import { readJson } from '../jsonField';
import type { CatalogueContract, ContractDetails, ContractRecord, PlanWithContracts } from '../records/contract';
import type { AreaContractMapping, LocationSettings } from '../records/option';
import type { RidePlanDetails, RidePlanRecord } from '../records/plan';
import { RIDE_PLAN_TYPE } from '../ridePlanBilling';

/** The plans that contracts sell, in the order in which the catalogue first names them. */
export function getPlansWithinContracts({
  plans,
  contracts,
}: {
  plans: RidePlanRecord[];
  contracts: ContractRecord[];
}): PlanWithContracts[] {
  const planIds = [...new Set(contracts.map(({ itemId }) => itemId))];
  return planIds.map((planId) => {
    const plan = plans.find(({ id }) => id === planId);
    if (!plan) throw new Error(`A contract sells plan ${planId}, which does not exist.`);
    const selling = contracts.filter(({ itemId }) => itemId === planId);
    return {
      ...plan,
      id: planId,
      series: selling[0]?.series,
      details: readJson<RidePlanDetails>(plan.details, {}),
      description: readJson<Record<string, unknown>>(plan.description, {}),
      contracts: selling.map((contract) => ({ ...contract, details: readJson<ContractDetails>(contract.details, {}) })),
    };
  });
}

/** The plan that sells a contract, and the contract; both absent when no plan does. */
export function getRidePlanContractByContractId<Plan extends { contracts: Pick<CatalogueContract, 'id'>[] }>({
  ridePlanWithContracts,
  contractId,
}: {
  ridePlanWithContracts: Plan[];
  contractId: number | null | undefined;
}): { ridePlan?: Plan; contract?: Plan['contracts'][number] } {
  for (const ridePlan of ridePlanWithContracts) {
    const contract = ridePlan.contracts.find(({ id }) => id === contractId);
    if (contract) return { ridePlan, contract };
  }
  return {};
}

/** Those on sale, each with the contracts that are offered. */
export function filterVisibleRidePlanAndContract(plans: readonly PlanWithContracts[] | undefined): PlanWithContracts[] {
  return (plans ?? []).flatMap((plan) => {
    if (!plan.isActive || !plan.isVisible) return [];
    const contracts = plan.contracts.filter(({ details }) => !details.descAttrs?.hidden && !details.disabled);
    return contracts.length > 0 ? [{ ...plan, contracts }] : [];
  });
}

/** Old monthly rents count as monthly. */
export function filterRidePlanAndContractByRidePlanType<Plan extends Pick<PlanWithContracts, 'details'>>(
  plans: readonly Plan[] | undefined,
  ridePlanType: unknown,
): Plan[] {
  if (ridePlanType !== RIDE_PLAN_TYPE.HOURLY && ridePlanType !== RIDE_PLAN_TYPE.MONTHLY) return [];
  const isHourly = ridePlanType === RIDE_PLAN_TYPE.HOURLY;
  return (plans ?? []).filter(({ details }) => !!details.isHourly === isHourly);
}

type Place = {
  /** Null: the rider can't be located. */
  position: Coordinate | null | undefined;
  settings: LocationSettings;
  mapping: AreaContractMapping;
};

/** What is sold where the rider is: there each location has contracts of its own, everywhere else the default ones. */
export function plansOfArea(
  plans: readonly PlanWithContracts[] | undefined,
  { position, settings, mapping }: Place,
): PlanWithContracts[] {
  const locations = Object.entries(settings).map(([key, { lat, lng, localRidePlanEffectiveRadius }]) => [
    key,
    { lat, lng, effectiveRadius: localRidePlanEffectiveRadius },
  ]);
  const key =
    position && getNearestLocation(position, Object.fromEntries(locations), { inEffectiveRadius: true }).locationKey;
  const sold = (key && Object.hasOwn(mapping, key) ? mapping[key] : mapping.default) ?? [];
  return (plans ?? []).flatMap((plan) => {
    const contracts = plan.contracts.filter(({ id }) => sold.includes(id));
    return contracts.length > 0 ? [{ ...plan, contracts }] : [];
  });
}

/** A plan that the rider may choose, and the contract that sells it. */
export type OfferedPlan = PlanWithContracts & { contractToBuy: CatalogueContract };

/** The plans of one type that are on sale, smallest first. */
export function offeredPlans(plansHere: readonly PlanWithContracts[] | undefined, ridePlanType: unknown) {
  return filterRidePlanAndContractByRidePlanType(filterVisibleRidePlanAndContract(plansHere), ridePlanType)
    .flatMap((plan): OfferedPlan[] => (plan.contracts[0] ? [{ ...plan, contractToBuy: plan.contracts[0] }] : []))
    .sort((a, b) => (a.planMinutes ?? 0) - (b.planMinutes ?? 0));
}
