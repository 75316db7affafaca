/*
 * Works out how many billed minutes were ridden in the last seven days, and which monthly plan
 * comes closest. Rental logs become pairs of start and minutes, these are summed for a given
 * moment, and the sum is what the plans are measured against.
 */
import { instantOf } from '@/models/period';
import { filterRidePlanAndContractByRidePlanType, filterVisibleRidePlanAndContract } from '@/models/plan/offeredPlans';
import type { RentalLog } from '@/models/rentalLog';
import { RentalLogs } from '@/models/rentalLogs';

const WEEK_MS = 7 * 86_400_000;

type BilledRide = { startedAt: number; minutes: number };

/** Read once: a clock that ticks must not parse every bill again. */
export const billedRidesOf = (rentalLogs: RentalLog[]): BilledRide[] =>
  new RentalLogs(rentalLogs).rentalLogsExistBill.value.map((log) => ({
    startedAt: instantOf(log.lastRentalStartedAt),
    minutes: new RentalLogs([log]).totalCeilMin,
  }));

/**
 * Both bounds are strict: a ride begun exactly seven days ago is out. A start that is NaN fails
 * both comparisons and is left out too.
 */
export const minutesOfLastWeek = (rides: readonly BilledRide[], now: number) =>
  rides
    .filter(({ startedAt }) => startedAt > now - WEEK_MS && startedAt < now)
    .reduce((sum, { minutes }) => sum + minutes, 0);

/** The monthly plan whose minutes are nearest; of two as near, the larger one. */
export function recommendedPlan(plans: Parameters<typeof filterVisibleRidePlanAndContract>[0], minutes: number) {
  const monthly = filterRidePlanAndContractByRidePlanType(filterVisibleRidePlanAndContract(plans), 'MONTHLY');
  // A plan without minutes is measured as 0.
  const minutesOf = ({ planMinutes }: (typeof monthly)[number]) => planMinutes ?? 0;
  const distanceOf = (plan: (typeof monthly)[number]) => Math.abs(minutesOf(plan) - minutes);
  // Gives undefined when no plan passes the filters. For 90 minutes, 60 and 120 tie at 30, and the
  // second line picks 120.
  return monthly.reduce<(typeof monthly)[number] | undefined>((best, plan) => {
    if (!best || distanceOf(plan) < distanceOf(best)) return plan;
    return distanceOf(plan) === distanceOf(best) && minutesOf(plan) > minutesOf(best) ? plan : best;
  }, undefined);
}
