import { readEntry } from '@/api/queryClient';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { useBill } from '@/hooks/queries/queryHooks';
import { type RideKey, rideToPay } from '@/models/checkout/rideToPay';
import type { MachineType } from '@/models/records/machine';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useUserStore } from '@/stores/userStore';

/** A checkout that the ride history has opened names its ride. */
type Asked = { rentalLogId?: number; machineType?: MachineType };

type ReturnedMachine = { type: MachineType; imei?: string | null; ModemID?: string | null };

/**
 * The machine of the ride that the checkout is for. That of the last return is known only until the app is closed, and
 * the rider may pay another ride by then.
 */
export function returnedMachine(): ReturnedMachine | null {
  const checkout = useCheckoutContextStore.getState().currentCheckoutRouteContext;
  const { rentalLogId: id, machineType: type }: Asked = checkout?.params ?? {};
  const asked: RideKey | null = id && type ? { type, id } : null;
  const returned = readEntry(RETURNING_MACHINE) ?? null;
  const { rentalLogs: logs, latestRentalLog: latest } = useUserStore.getState().user;
  const ride = rideToPay({ asked, lastBill: readEntry(useBill.key()), returned, logs, latest });
  return ride?.machine ?? returned;
}
