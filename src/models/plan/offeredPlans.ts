import { readJson } from '../jsonField';
import type { CatalogueContract, ContractDetails, ContractRecord, PlanWithContracts } from '../records/contract';
import type { RidePlanDetails, RidePlanRecord } from '../records/plan';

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
