/** What a rider who leaves has asked for: exactly one is true. It travels through all screens on the way out. */
export type LeavingRequest = {
  terminationUserContract?: boolean;
  refundUserContract?: boolean;
  cancelUserContractAutoRenew?: boolean;
};

/** The survey's answers that an offer follows. */
export const TERMINATION_SURVEY_QUESTION_KEY = {
  WANT_TO_PAUSE: 'wantToPause',
  INSUFFICIENT_QUANTITY_OF_SCOOTERS_OR_STATIONS: 'insufficientQuantityOfScootersOrStations',
  THERE_HAVE_OTHER_ALTERNATIVES: 'thereHaveOtherAlternatives',
  THERE_IS_A_PROBLEM_WITH_RIDING: 'thereIsAProblemWithRiding',
  RIDE_PLAN_MINUTES_IS_NOT_SUITABLE_FOR_ME: 'ridePlanMinutesIsNotSuitableForMe',
} as const;

export type LeavingStep =
  /** The period is the last one: neither its renewal nor a pause stays. */
  | 'END_NEXT_PERIOD'
  | 'ASK_FOR_REFUND'
  /** The rider is told what leaving early costs, and pays it. */
  | 'PAY_DAMAGES'
  | 'TERMINATE'
  | 'OFFER_PAUSE'
  | 'OFFER_OTHER_PLAN'
  | 'SHOW_SAVED_TIME';

type Facts = {
  request: LeavingRequest;
  /** By the survey's keys. */
  answers: Record<string, boolean>;
  /** The rider has declined to stay. */
  isDecided: boolean;
  isPausing: boolean;
  /** One of the old monthly rents. */
  isOldPlan: boolean;
  /** What leaving early costs. */
  damages: number;
  /** False only where it is known that the rider could change to no other plan. */
  hasOtherPlans: boolean;
};

const KEY = TERMINATION_SURVEY_QUESTION_KEY;

/** What follows for the rider. Null: nothing. */
export function leavingStep({
  request,
  answers,
  isDecided,
  isPausing,
  isOldPlan,
  damages,
  hasOtherPlans,
}: Facts): LeavingStep | null {
  // Before the pause: ending that would give no money back.
  if (request.refundUserContract) return 'ASK_FOR_REFUND';
  if (isPausing) return 'END_NEXT_PERIOD';
  if (isOldPlan) {
    if (request.cancelUserContractAutoRenew) return 'END_NEXT_PERIOD';
    if (request.terminationUserContract) return damages > 0 ? 'PAY_DAMAGES' : 'TERMINATE';
    return null;
  }
  if (!request.terminationUserContract) return null;
  if (isDecided) return 'END_NEXT_PERIOD';

  if (answers[KEY.WANT_TO_PAUSE]) return 'OFFER_PAUSE';
  if (answers[KEY.RIDE_PLAN_MINUTES_IS_NOT_SUITABLE_FOR_ME])
    return hasOtherPlans ? 'OFFER_OTHER_PLAN' : 'END_NEXT_PERIOD';
  const isDissatisfied = [
    KEY.INSUFFICIENT_QUANTITY_OF_SCOOTERS_OR_STATIONS,
    KEY.THERE_IS_A_PROBLEM_WITH_RIDING,
    KEY.THERE_HAVE_OTHER_ALTERNATIVES,
  ].some((key) => answers[key]);
  return isDissatisfied ? 'SHOW_SAVED_TIME' : null;
}

/** Leaving for a larger plan costs the same as leaving for none; with another one booked it is free. */
export const mayCostDamages = ({
  nextRunUserContract,
  isExistNextUpgradeUserContract,
}: {
  nextRunUserContract: object | null;
  isExistNextUpgradeUserContract: boolean;
}) => !nextRunUserContract || isExistNextUpgradeUserContract;
