import type { DateInput } from '@/utils/date';
import { instantOf } from './period';
import type { RentalLog } from './rentalLog';
import type { UserRidePlan } from './ridePlan';
import type { User } from './user';
import type { UserContract } from './userContract';
import type { UserUnCheckoutChecker } from './userUnCheckoutChecker';

export const RENTAL_LOG_PAY_STATUS = { UNPAID: 'UNPAID', PAID: 'PAID' } as const;
type PayStatus = keyof typeof RENTAL_LOG_PAY_STATUS;

const { UNPAID, PAID } = RENTAL_LOG_PAY_STATUS;

/** Whether a ride counts as paid: as the service marks it. */
export class RentalLogPayStatus {
  constructor(
    readonly rentalLog: RentalLog,
    readonly user: User | null | undefined,
    readonly userUnCheckoutChecker: UserUnCheckoutChecker,
  ) {}

  get payStatus(): PayStatus {
    return this.rentalLog.isPaid ? PAID : UNPAID;
  }

  get value() {
    return this.payStatus;
  }

  get isPaid() {
    return this.value !== UNPAID;
  }
}

/** Under an old plan the plan's own bill charges the ride: for the rider it is done with its checkout. */
export class RunningContractRentalLogPayStatus extends RentalLogPayStatus {
  override get payStatus() {
    return this.rentalLog.isUnCheckout ? UNPAID : PAID;
  }
}

/** While a returned machine waits for its payment, the latest ride is the one to pay. */
export class UnCheckoutRentalLogPayStatus extends RentalLogPayStatus {
  override get payStatus() {
    const latest = this.user?.latestRentalLog;
    const isLatest = latest?.id === this.rentalLog.id && latest.machineType === this.rentalLog.machineType;
    return isLatest ? UNPAID : super.payStatus;
  }
}

export function rentalLogPayStatusFactory(
  rentalLog: RentalLog,
  user: User | null | undefined,
  userUnCheckoutChecker: UserUnCheckoutChecker,
  runningUserContract: UserContract | null | undefined,
  activatedUserRidePlan: UserRidePlan | null | undefined,
): RentalLogPayStatus {
  const isUnderOldPlan =
    !!activatedUserRidePlan?.ridePlan.isDeprecatedRidePlan &&
    rentalLog.isBetweenRunningUserContract(runningUserContract);
  if (isUnderOldPlan) return new RunningContractRentalLogPayStatus(rentalLog, user, userUnCheckoutChecker);
  const Status = userUnCheckoutChecker.isValid ? RentalLogPayStatus : UnCheckoutRentalLogPayStatus;
  return new Status(rentalLog, user, userUnCheckoutChecker);
}

/** It went through its checkout and is still not paid: an old plan's bill charges it. To pay it here is to pay twice. */
export const isChargedByPlan = ({ isPaid, billObject }: RentalLog) => !isPaid && !!billObject?.checkoutParams;

export type RideEntry = { originRentalLog: RentalLog; payStatus: { isPaid: boolean } };
type FineEntry = { isPaid?: boolean; createdAt?: DateInput };

/** Unpaid entries first, then by their creation, newest first. */
export function sortByPayStatus<Entry extends RideEntry | FineEntry>(entries: readonly Entry[]): Entry[] {
  return entries
    .map((entry) => {
      const { isPaid, createdAt } =
        'payStatus' in entry
          ? { isPaid: entry.payStatus.isPaid, createdAt: entry.originRentalLog.createdAt }
          : (entry as FineEntry);
      return { entry, isUnpaid: isPaid === false, at: instantOf(createdAt) || 0 };
    })
    .sort((a, b) => Number(b.isUnpaid) - Number(a.isUnpaid) || b.at - a.at)
    .map(({ entry }) => entry);
}
