/*
 * Turns records of a rider's rides, contracts, coupons, missions, survey, pass and position into
 * flat properties for analytics. The functions neither fetch nor send: the hook reads the records,
 * passes them in and identifies each value that comes back. Parameters default to empty, so a read
 * that failed gives zeros or null. In the results null is a value of its own and is sent, whereas
 * a missing or undefined key is skipped.
 */
import { AccountPassportApply } from '@/models/accountPassportApply';
import { instantOf, periodContains } from '@/models/period';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type { AccountApplyRecord } from '@/models/records/application';
import type { PlanWithContracts, UserContractRecord } from '@/models/records/contract';
import type { UserCouponRecord } from '@/models/records/coupon';
import type { CoreInfoMeta } from '@/models/records/meta';
import type { UserFlexibleMissionRecord } from '@/models/records/mission';
import type { LocationSettings } from '@/models/records/option';
import type { TransactionLogRecord } from '@/models/records/payment';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { RidePlan } from '@/models/ridePlan';
import { DateClass } from '@/utils/date';
import { type Coordinate, getNearestLocation } from '@/utils/geo';

/** What the business-event project knows of a rider, to tell groups of riders apart. */
export const AmplitudeUserPropertyKeys = {
  pushPermission: 'pushPermission',
  storeVersion: 'storeVersion',
  bundleVersion: 'bundleVersion',
  contractId: 'contractId',
  cohortDay: 'cohortDay',
  cohortWeek: 'cohortWeek',
  cohortMonth: 'cohortMonth',
  rentCount: 'rentCount',
  createdAt: 'createdAt',
  passportSchool: 'passportSchool',
  gpsSchool: 'gpsSchool',
  userType: 'userType',
  longtermContractCount: 'longtermContractCount',
  passContractCount: 'passContractCount',
  missionCount: 'missionCount',
  missionIds: 'missionIds',
  purchaseCouponCount: 'purchaseCouponCount',
  rentCouponUsageCount: 'rentCouponUsageCount',
  contractCouponUsageCount: 'contractCouponUsageCount',
} as const;

export type UserPropertyKey = keyof typeof AmplitudeUserPropertyKeys;
export type UserPropertyValue = string | number | null;
export type UserProperties = Partial<Record<UserPropertyKey, UserPropertyValue>>;

// One function for each group that is sent together. What could not be read counts as nothing there; what makes no
// sense throws, and the group is left out.

/** From the day of registration to the first ride. */
export function rideProperties(
  registrationDate: string | null,
  rides: Pick<RentalLogFields, 'lastRentalStartedAt'>[] = [],
): UserProperties {
  // Rides may come in any order, so the earliest is searched for. For an empty list this is
  // Infinity, which until never uses because it checks the length first.
  const firstStart = Math.min(...rides.map(({ lastRentalStartedAt }) => Number(lastRentalStartedAt)));
  // The sign is dropped, so the distance is the same whichever of the two dates is later.
  // Registered on May 1 with a first ride on May 11, a rider gets 10 days, 1 week and 0 months.
  const until = (unit: string) =>
    rides.length > 0 ? Math.abs(new DateClass(firstStart).diff(registrationDate, unit)) : 0;
  return {
    cohortDay: until('days'),
    cohortWeek: until('weeks'),
    cohortMonth: until('months'),
    rentCount: rides.length,
  };
}

/**
 * Counts the contracts by the kind of plan that sells them, ended ones and repeats included;
 * contractId is the first active one, or null.
 */
export function contractProperties(
  catalogue: PlanWithContracts[],
  userContracts: Pick<UserContractRecord, 'contractId' | 'isActive'>[] = [],
): UserProperties {
  const plans = userContracts.map(({ contractId }) => {
    const { ridePlan } = getRidePlanContractByContractId({ ridePlanWithContracts: catalogue, contractId });
    // A contract that can't be matched would make both counts too low, so the whole group fails
    // instead. That also happens when the catalogue could not be read but the rider has contracts.
    if (!ridePlan) throw new Error(`No plan sells contract ${contractId}.`);
    return new RidePlan(ridePlan);
  });
  return {
    longtermContractCount: plans.filter(({ isMonthlyRidePlan }) => isMonthlyRidePlan).length,
    passContractCount: plans.filter(({ isHourlyRidePlan }) => isHourlyRidePlan).length,
    contractId: userContracts.find(({ isActive }) => isActive)?.contractId ?? null,
  };
}

export function couponProperties(
  coupons: Omit<UserCouponRecord, 'id' | 'couponId'>[] = [],
  transactions: Pick<TransactionLogRecord, 'id' | 'cash'>[] = [],
): UserProperties {
  // Ids of the transactions that took cash. A coupon counts as purchased if its log is among them;
  // one without a log never matches, and the cast below only satisfies the type.
  const paid = new Set(transactions.filter(({ cash }) => cash > 0).map(({ id }) => id));
  // Needs all three to hold: applied, and the exact category and type.
  const usedFor = (category: string, type: string) =>
    coupons.filter(
      ({ isApplied, appliedCategory, appliedType }) =>
        isApplied && appliedCategory === category && appliedType === type,
    ).length;
  return {
    purchaseCouponCount: coupons.filter(({ transactionLogId }) => paid.has(transactionLogId as number)).length,
    rentCouponUsageCount: usedFor('SCOOTER', 'Ride'),
    contractCouponUsageCount: usedFor('CONTRACT', 'Purchase'),
  };
}

type MissionTimes = Pick<UserFlexibleMissionRecord, 'missionId' | 'startDate' | 'endDate'>;

export function missionProperties(missions: MissionTimes[] = [], now = new Date()): UserProperties {
  // Missions can repeat, so ids are made unique; a Set keeps them in the order they first
  // appeared.
  const idsOf = (some: MissionTimes[]) => [...new Set(some.map(({ missionId }) => missionId))];
  const missionCount = idsOf(missions).length;
  // With a date that can't be read, nobody knows which missions run.
  if (missions.some(({ startDate, endDate }) => Number.isNaN(instantOf(startDate) + instantOf(endDate)))) {
    // The count needs no dates and still holds. Leaving missionIds out, rather than null, means
    // nothing is sent for it.
    return { missionCount };
  }
  // On May 20, missions 3 (January to February) and 5 (May to June) give a count of 2 and the ids
  // '5'.
  const running = missions.filter(({ startDate, endDate }) => periodContains([startDate, endDate], now));
  return { missionCount, missionIds: idsOf(running).join(',') };
}

/**
 * Two answers share the name visitor. An answer not listed here ends up as null.
 */
const USER_TYPE_NAMES: Record<string, string | undefined> = {
  STUDENT_OR_STAFF: 'dailyUsage',
  TOURIST: 'visitor',
  SURROUNDING_RESIDENT: 'visitor',
};

export const surveyProperties = ({ REGISTER_PROCESS: process }: CoreInfoMeta = {}): UserProperties => ({
  userType: USER_TYPE_NAMES[process?.usageSurvey?.userType ?? ''] ?? null,
});

export function passportProperties(record?: Partial<AccountApplyRecord> | null): UserProperties {
  const { approved, selected, school } = new AccountPassportApply(record);
  // The chain yields false when the pass is not approved or not selected. False is no property
  // value, so || makes it null, as it does with an empty school.
  return { passportSchool: (approved && selected && school) || null };
}

/**
 * Without a position the locations are not searched at all. With a position but no locations the
 * answer is null too.
 */
export const positionProperties = (position?: Coordinate, locations: LocationSettings = {}): UserProperties => ({
  gpsSchool: position ? getNearestLocation(position, locations).locationKey : null,
});
