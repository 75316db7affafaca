/*
 * Finds the contract of a rider's next period. One on record is returned as it is; otherwise a
 * forecast is copied from the latest bought contract during a pause, or from the running one for a
 * renewal. Both kinds of copy pass through coverToNewUserContract, which sets the new start and
 * empties the logs. A pause or a change of plan also needs the catalogue to find what the contract
 * id stands for.
 */
import { DateClass } from '@/utils/date';
import { parseJsonText } from '@/utils/jsonText';
import type { Contract } from '../contract';
import { instantOf } from '../period';
import type { ContractRecord, PlanWithContracts, UserContractDetails } from '../records/contract';
import type { ResumeContractMeta } from '../records/meta';
import type { RidePlanRecord } from '../records/plan';
import type { UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';
import { getRidePlanContractByContractId } from './offeredPlans';

/** The contract of the next period in the service's form: on record already, or as it will be. */
export type NextRunUserContract = {
  id: number | null;
  contractId: number | null;
  isActive: boolean;
  createdAt: string | Date;
  /** JSON text of `UserContractDetails`. */
  details: string;
  /** JSON text of `ActivateLog[]`. */
  activateLogs: string;
  ridePlan: RidePlanRecord | null;
  contract: ContractRecord | Contract | undefined;
};
/**
 * A contract as bought, before `successor` attaches the plan and the catalogue's contract.
 */
type Bought = Omit<NextRunUserContract, 'ridePlan' | 'contract'>;

type Facts = {
  nextRunUserContract: NextRunUserContract | null;
  runningUserContract: UserContract | null;
  activatedUserRidePlan: UserRidePlan | null;
  /** Empty without a pause. */
  pausing: ResumeContractMeta;
  /**
   * The order counts: after a pause the last one serves as the source.
   */
  userContracts: Bought[];
  /** undefined: not loaded. */
  plans: PlanWithContracts[] | undefined;
};

/** A copy for the next period: other details, and nothing has happened to it yet. */
export function coverToNewUserContract<Source extends { details: string }>(
  userContract: Source,
  { detailsOpt }: { detailsOpt?: Partial<UserContractDetails> } = {},
) {
  // `detailsOpt` wins over the source. A `startTime` of undefined removes the old one, because
  // JSON.stringify leaves out undefined values: {"startTime":"a"} becomes {}.
  const details = { ...parseJsonText<UserContractDetails>(userContract.details, {}), ...detailsOpt };
  // Everything else is kept, the id included, so a forecast carries the id of the contract it was
  // copied from.
  return { ...userContract, details: JSON.stringify(details), activateLogs: '[]' };
}

/** null: the rider has none, or it can't be told yet. */
export function nextRunUserContractOf({
  nextRunUserContract,
  runningUserContract: running,
  activatedUserRidePlan,
  pausing,
  userContracts,
  plans,
}: Facts): NextRunUserContract | null {
  const isPausing = !!pausing.contractId;
  if (!running && !isPausing) return null;
  // Comes before the check for a cancelled renewal, so a contract on record counts even then.
  if (nextRunUserContract) return nextRunUserContract;
  // A pause resumes with a contract of its own, so a cancelled renewal doesn't rule out a next
  // period.
  if (running?.isAutoRenewCanceledOrTerminated && !isPausing) return null;
  if (!plans) return null;

  // Gives null when no plan in the catalogue sells the contract, rather than a forecast without a
  // plan.
  const successor = (source: Bought, contractId: number | undefined, startTime: string | undefined) => {
    const { ridePlan, contract } = getRidePlanContractByContractId({ ridePlanWithContracts: plans, contractId });
    if (!ridePlan || !contract) return null;
    return coverToNewUserContract({ ...source, ridePlan, contract }, { detailsOpt: { startTime } });
  };

  if (isPausing) {
    const latest = userContracts.at(-1);
    // An unreadable time leaves the start out and still gives a forecast.
    const resumesAt = Number.isNaN(instantOf(pausing.ts)) ? undefined : new DateClass(pausing.ts).YMD;
    return latest ? successor(latest, pausing.contractId, resumesAt) : null;
  }
  // Can't be true here, as a rider with neither a contract nor a pause has left above; it narrows
  // the type.
  if (!running) return null;

  // The next period starts where the current one ends: ['2024/03/01', '2024/04/01'] gives
  // '2024/04/01'.
  const startTime = running.getActivatedPeriod()[1] ?? undefined;
  const { autoRenewContractId } = running.detailsObject;
  if (autoRenewContractId) return successor({ ...running }, autoRenewContractId, startTime);
  if (!activatedUserRidePlan) return null;
  const { ridePlan } = activatedUserRidePlan;
  // The plan comes from the rider's allowance, so the same plan can renew even if the catalogue no
  // longer lists it.
  return coverToNewUserContract({ ...running, ridePlan }, { detailsOpt: { startTime } });
}
