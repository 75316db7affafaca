import * as Category from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { type WarningKind, WarningType } from '@/constants/warnings';
import type { UserPermissionHandler } from '@/models/userPermissionHandler';

type Situation = {
  rider: Pick<
    UserPermissionHandler,
    'alreadyPaidAllSelfUserContract' | 'alreadyPaidAllSelfRideBill' | 'isNotSelfSuspended' | 'isReservingMachine'
  >;
  isRenting: boolean;
  hasRunningContract: boolean;
};

const warning = (type: WarningKind): DialogEntry => ({ category: Category.WARNING_CONFIRM_MODAL, type });

/**
 * Why the account can't be deleted now: the first notice that applies, or null. Debts and suspensions of other accounts
 * on the same phone number are no obstacle.
 */
export function deletionObstacle({ rider, isRenting, hasRunningContract }: Situation): DialogEntry | null {
  if (!rider.alreadyPaidAllSelfUserContract) return { category: Category.UNPAID_USER_CONTRACT_MODAL };
  if (!rider.alreadyPaidAllSelfRideBill) return { category: Category.UNPAID_RIDE_BILL_MODAL };
  if (!rider.isNotSelfSuspended) return { category: Category.ACCOUNT_SUSPEND_MODAL };
  if (rider.isReservingMachine) return warning(WarningType.IS_RESERVING_WHEN_DELETE_ACCOUNT);
  if (isRenting) return warning(WarningType.IS_RENTING_WHEN_DELETE_ACCOUNT);
  if (hasRunningContract) return warning(WarningType.IS_RUNNING_USER_CONTRACT_WHEN_DELETE_ACCOUNT);
  return null;
}
