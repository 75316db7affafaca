import type { CatalogueContract } from '@/models/records/contract';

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
