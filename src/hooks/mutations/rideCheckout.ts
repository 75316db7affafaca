import { ErrorRecord } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { cancelEntries, readEntry, writeEntry } from '@/api/queryClient';
import { RENTAL_LOGS } from '@/hooks/queries/rideStations';
import type { MachineType } from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import { defineMutation, reloadAfresh } from './defineMutation';
import { openLinePayTrade } from './linePay';

/** The machine whose return the rider is going through, up to the payment. */
export const RETURNING_MACHINE = ['machine', 'return'];

type Checkout = { type: MachineType; payload: CheckoutRequest };

/**
 * A payment that ended without a word (a time-out, a crash, an unknown reply) may still have gone through. All of
 * these look alike to the screens, and the rental logs, loaded again below, tell what is really paid.
 */
async function settled(request: Promise<{ data: CheckoutReply } | undefined>): Promise<CheckoutReply> {
  const reply = await request.then(
    (response) => response?.data,
    () => undefined,
  );
  if (reply?.success) return reply;
  throw new ErrorRecord(reply?.result || { error: 'Unhandled exception' });
}

const checkoutSteps = {
  onMutate: async () => {
    // A load under way would bring the ride back as unpaid.
    await cancelEntries(RENTAL_LOGS);
    return { returningMachine: readEntry(RETURNING_MACHINE) };
  },
  onError: (_error: unknown, _checkout: Checkout, context?: { returningMachine: unknown }) =>
    writeEntry(RETURNING_MACHINE, context?.returningMachine ?? null),
  onSettled: () => reloadAfresh(RENTAL_LOGS),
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
