import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { findRentingMachine, useInitialMachines } from '@/hooks/queries/machines';
import {
  useEffectContract,
  useUserIsSuspended,
  useUserProfile,
  useUserUnpaidBill,
} from '@/hooks/queries/userQueryHooks';
import { User } from '@/models/user';
import { UserPermissionHandler } from '@/models/userPermissionHandler';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { deletionObstacle } from './deletionGuards';

/** Reads afresh all that stands against a deletion. Throws when any of it can't be read: nobody may slip through. */
export function useDeletionCheck() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const profile = useUserProfile(null);
  const bills = useUserUnpaidBill();
  const suspension = useUserIsSuspended();
  const reservation = useUserCurrentReservation();
  const contracts = useEffectContract(accountId);
  const machines = useInitialMachines();

  return async () => {
    const [me, debts, suspended, reserved, running, fleet] = await Promise.all([
      profile.refetch(),
      bills.refetch(),
      suspension.refetch(),
      reservation.refetch(),
      contracts.refetch(),
      // Sockets keep the machines up to date once they are there.
      useMachinesStore.getState().isAlreadyTakenMachines ? null : machines.refetch(),
    ]);
    const failed = [me, debts, suspended, reserved, running, fleet].find((read) => read?.isError);
    if (failed) throw failed.error;

    // From the replies themselves: in the store one of them may have been overtaken by another.
    const user = new User({
      ...me.data,
      ...debts.data,
      allAccountSuspendStatus: suspended.data,
      reservation: reserved.data,
    });
    return deletionObstacle({
      rider: new UserPermissionHandler(user),
      isRenting: findRentingMachine(useMachinesStore.getState(), accountId) !== null,
      hasRunningContract: !!running.data?.runningUserContract.length,
    });
  };
}
