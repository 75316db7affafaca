import { useMemo } from 'react';
import { renewCatalogue } from '@/api/nestApi';
import { usePlanContracts } from '@/hooks/queries/queryHooks';
import { rowsOf } from '@/hooks/queries/rowsOf';
import { contractPaymentInfoFactory } from '@/models/plan/contractPaymentInfo';
import type { CatalogueContract, PlanWithContracts } from '@/models/records/contract';

export type PlanRoute = { ridePlanId: number; contractId: number };

type Catalogue = readonly PlanWithContracts[] | undefined;

/** A plan and the contract that sells it. Undefined: not loaded. Null: there is no such plan, or no such contract. */
export function findCataloguePlan(
  plans: Catalogue,
  { ridePlanId, contractId }: { ridePlanId: unknown; contractId: unknown },
): { ridePlan: PlanWithContracts; contract: CatalogueContract } | null | undefined {
  if (!plans) return undefined;
  const ridePlan = plans.find(({ id }) => id === ridePlanId);
  const contract = ridePlan?.contracts.find(({ id }) => id === contractId);
  return ridePlan && contract ? { ridePlan, contract } : null;
}

const billOf = (sold: NonNullable<ReturnType<typeof findCataloguePlan>>) =>
  contractPaymentInfoFactory(sold.contract, sold.ridePlan);

/** For the press: as the service has it now. */
export function renewedCatalogue() {
  const [contracts, plans] = renewCatalogue();
  return Promise.all([rowsOf(contracts), rowsOf(plans)]);
}

export async function readPlanBill(route: PlanRoute) {
  await renewedCatalogue();
  const sold = findCataloguePlan(await usePlanContracts.fetchAfresh(), route);
  return sold ? billOf(sold) : null;
}

/** What a checkout sells: the plan, its contract, and the bill of the two. */
export function useCataloguePlan({ ridePlanId, contractId }: { [Key in keyof PlanRoute]?: unknown }) {
  const { data: plans, isError, refetch } = usePlanContracts();
  const subject = useMemo(() => {
    const found = findCataloguePlan(plans, { ridePlanId, contractId });
    return found && { ...found, bill: billOf(found) };
  }, [plans, ridePlanId, contractId]);
  return { subject, plans: plans ?? [], onRetry: isError && (() => void refetch()) };
}

export type CataloguePlan = NonNullable<ReturnType<typeof useCataloguePlan>['subject']>;
