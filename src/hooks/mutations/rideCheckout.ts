import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { cancelEntries, type EntryKey, readEntry, writeEntry } from '@/api/queryClient';
import { useUserProfile } from '@/hooks/queries/account';
import { LAST_RENTAL_LOG, RENTAL_LOGS } from '@/hooks/queries/rideStations';
import type { Machine } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import { defineMutation, reload } from './defineMutation';
import { openLinePayTrade } from './linePay';

/** The machine whose return the rider is going through, up to the payment. */
export const RETURNING_MACHINE: EntryKey<Machine | null> = ['machine', 'return'];

/** After a ride has begun, ended or been paid. */
export const reloadRides = () => reload(RENTAL_LOGS, LAST_RENTAL_LOG);

type Checkout = { type: MachineType; payload: CheckoutRequest };

const REFUSED: CheckoutReply = { success: false };

/**
 * A payment that ended without a word (a time-out, a crash, an unknown reply) may still have gone through. The cause
 * tells it from a refusal, and the rental logs, loaded again below, tell what is really paid.
 */
async function settled(request: Promise<{ data: CheckoutReply } | undefined>): Promise<CheckoutReply> {
  const unhandled = (cause: unknown) => new ErrorRecord({ error: UNHANDLED }, { cause });
  const response = await request.catch((failure) => {
    throw unhandled(failure);
  });
  // Without a response nothing was sent: this machine can't be paid that way.
  const reply = response ? response.data : REFUSED;
  if (reply?.success) return reply;
  throw reply?.result ? new ErrorRecord(reply.result) : unhandled(new ErrorRecord(reply));
}

const checkoutSteps = {
  onMutate: async () => {
    // A load under way would bring the ride back as unpaid.
    await cancelEntries(RENTAL_LOGS);
    return { returningMachine: readEntry(RETURNING_MACHINE) };
  },
  onError: (_error: unknown, _checkout: Checkout, context?: { returningMachine?: Machine | null }) =>
    writeEntry(RETURNING_MACHINE, context?.returningMachine ?? null),
  // A ride is paid with coins first.
  onSettled: () => {
    reloadRides();
    reload(useUserProfile.key());
  },
};

export const useCheckout = defineMutation({
  ...checkoutSteps,
  call: ({ type, payload }: Checkout) => settled(machineApi[type].checkout(payload)),
});

export const useCheckoutByLinePay = defineMutation({
  ...checkoutSteps,
  call: async ({ type, payload }: Checkout) => {
    const reply = await settled(machineApi[type].checkoutByLinePay(payload));
    return { ...reply, ...(await openLinePayTrade(reply.result)) };
  },
});
