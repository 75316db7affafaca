/*
 * Collects how the minutes of a plan moved. Gains are read from the activation logs of one
 * contract and uses from the bills of the rides under one plan id, so the two halves depend on
 * different ids. getMinuteRecords joins them into one shape, narrows them by kind and sorts them
 * by time.
 */
import { instantOf, periodContains } from '@/models/period';
import type { MachineType } from '@/models/records/machine';
import type { RentalLog } from '@/models/rentalLog';
import { RentalLogs } from '@/models/rentalLogs';
import { UserContract } from '@/models/userContract';
import type { DateInput } from '@/utils/date';

/**
 * `as const` keeps the literal values, from which the filter type below is derived.
 */
export const ridePlanMinutesRecordTypes = { ALL: 'all', USED: 'used', GOT: 'got', TOP_UP: 'top_up' } as const;
export type MinuteRecordFilter = (typeof ridePlanMinutesRecordTypes)[keyof typeof ridePlanMinutesRecordTypes];
/**
 * A record has one definite kind; "all" exists only as a filter.
 */
type Kind = Exclude<MinuteRecordFilter, 'all'>;

/**
 * The Record type demands a name for every filter, so a new kind won't compile without one.
 */
export const minuteRecordTypesNameMap: Record<MinuteRecordFilter, string> = {
  all: '所有紀錄',
  used: '騎乘折抵',
  got: '補償時數',
  top_up: '加值時數',
};

/**
 * `minutes` bears no sign; the direction shows in `kind` and in whether there is a `ride`.
 */
export type MinuteRecord = {
  key: string;
  kind: Kind;
  time: DateInput;
  minutes: number;
  /** That used them. */
  ride?: { rentalLogId: number; machineType: MachineType };
};

/**
 * Compared letter for letter, so the spelling is part of the match. Typed as unknown so that
 * `includes` also takes undefined.
 */
const TOP_UPS: unknown[] = ['topUp', 'Retrive Latest Remaining Minutes while Purchase'];

/**
 * null and undefined differ here: null means minutes that were given, while a missing description
 * matches nothing and drops the entry.
 */
function kindOf(description: string | null | undefined): Kind | undefined {
  if (description === null) return 'got';
  return TOP_UPS.includes(description) ? 'top_up' : undefined;
}

/** Minutes that came within the contract's first period. Those of other descriptions are the service's own affair. */
function getActivateLogsOfAddRemainingMinutes(userContract: UserContract): MinuteRecord[] {
  const period = userContract.activateDatas[0]?.ridePlanDuration ?? [];
  // Logs of other sorts lack this field and yield nothing. `place` counts them too, so keys stay
  // unique within the contract.
  return userContract.parsedActivateLogs.flatMap(({ addRemainingMinutes: added }, place) => {
    const kind = added && kindOf(added.description);
    // Minutes added at the very start of the period are left out too, as the tests hold.
    if (!kind || added.minutesAdded <= 0 || !periodContains(period, added.addedDate)) return [];
    return [{ key: `added ${place}`, kind, time: added.addedDate, minutes: added.minutesAdded }];
  });
}

/**
 * The machine type is part of the key, so rides of two types with the same id stay apart.
 */
const minutesUsedBy = (rentalLogs: readonly RentalLog[], userRidePlanId: number): MinuteRecord[] =>
  new RentalLogs([...rentalLogs])
    .getFilteredByUserRidePlanId(userRidePlanId)
    .rentalLogsAppliedRidePlanMinutes.value.map(({ id, machineType, lastRentalEndedAt, billObject }) => ({
      key: `${machineType} ${id}`,
      kind: 'used',
      time: lastRentalEndedAt,
      minutes: billObject?.remainingMinutesToBeAppliedToTotalTime ?? 0,
      ride: { rentalLogId: id, machineType },
    }));

type Known = {
  userContractId: number | null;
  userRidePlanId: number | null;
  userContracts: readonly UserContract[];
  rentalLogs: readonly RentalLog[];
};

/** How the minutes of a plan have moved, newest first. */
export function getMinuteRecords(
  { userContractId, userRidePlanId, userContracts, rentalLogs }: Known,
  filter: MinuteRecordFilter,
): MinuteRecord[] {
  if (userContractId === null || userRidePlanId === null) return [];
  // An unknown contract has no gains, but the rides are still listed, since they are found by the
  // plan's id.
  const userContract = userContracts.find(({ id }) => id === userContractId) ?? new UserContract();
  const added = getActivateLogsOfAddRemainingMinutes(userContract);
  const used = minutesUsedBy(rentalLogs, userRidePlanId);
  // The sort is stable, so records of the same instant keep this order: used, got, topped up.
  return [...used, ...added.filter(({ kind }) => kind === 'got'), ...added.filter(({ kind }) => kind === 'top_up')]
    .filter(({ kind }) => filter === 'all' || kind === filter)
    .map((record) => ({ record, at: instantOf(record.time) || 0 }))
    .sort((a, b) => b.at - a.at)
    .map(({ record }) => record);
}
