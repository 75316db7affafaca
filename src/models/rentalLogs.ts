import type { DateInput } from '@/utils/date';
import { instantOf } from './period';
import type { MachineType } from './records/machine';
import type { RentalLog } from './rentalLog';

export type DateRange = readonly [from: DateInput, to: DateInput];

/** Questions about a set of rides. Each narrowing gives a new set, in the order of the old one. */
export class RentalLogs {
  readonly value: RentalLog[];

  constructor(rentalLogs?: RentalLog[] | null) {
    this.value = rentalLogs ?? [];
  }

  private narrowed(keeps: (log: RentalLog) => boolean) {
    return new RentalLogs(this.value.filter(keeps));
  }

  get rentalLogsExistBill() {
    return this.narrowed(({ billObject }) => !!billObject);
  }

  /** The minutes that were billed: each ride's last, begun one counts whole. */
  get totalCeilMin() {
    return this.value.reduce((sum, { billObject }) => sum + (billObject?.rentalDurationCeilMin ?? 0), 0);
  }

  get rentalLogsAppliedRidePlanMinutes() {
    return this.narrowed(({ billObject }) => (billObject?.remainingMinutesToBeAppliedToTotalTime ?? 0) > 0);
  }

  /** Without a machine type the first ride of that number. */
  getRentalLogById(id: number | null | undefined, machineType?: MachineType) {
    return this.value.find((log) => log.id === id && (!machineType || log.machineType === machineType));
  }

  /** The rides that began strictly between the two, whichever is the earlier one. */
  getFilteredByDuration([from, to]: DateRange) {
    const [one, other] = [instantOf(from), instantOf(to)];
    const [start, end] = [Math.min(one, other), Math.max(one, other)];
    return this.narrowed(({ lastRentalStartedAt }) => {
      const startedAt = instantOf(lastRentalStartedAt);
      return startedAt > start && startedAt < end;
    });
  }

  getFilteredByUserRidePlanId(userRidePlanId: number | null | undefined) {
    return this.narrowed(({ billObject }) => !!billObject && billObject.userRidePlanId === userRidePlanId);
  }
}
