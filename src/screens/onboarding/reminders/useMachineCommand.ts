import { tellRider } from '@/components/tellRider';
import { useLockMachine, useUnlockMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { machineIdsOf } from '@/screens/rental/machineIds';
import { useUserStore } from '@/stores/userStore';

/** Switches the ridden machine on or off. Nobody waits for it: the rider is on the map when the answer comes. */
export function useMachineCommand(command: 'LOCK' | 'UNLOCK') {
  const machine = useRentingMachine().data;
  const accountId = useUserStore(({ user }) => user.id);
  const lock = useLockMachine();
  const unlock = useUnlockMachine();
  return () => {
    if (!machine || accountId === null) return;
    const { mutateAsync: send } = command === 'LOCK' ? lock : unlock;
    send({ ...machineIdsOf(machine), accountId }).catch(tellRider);
  };
}
