import type { FinishedRegisterProcess } from '@/hooks/coreInfo/registerProcess';
import { defineNotes, riderId } from '@/hooks/notes';
import { inTurn } from '@/utils/inTurn';

/** There until the service has the record of the registration: the line may break before, or the app be closed. */
const begun = defineNotes<{ id: string }>('registration');
const ID = 'record';
const takeTurn = inTurn();

/** For the check of the device, which every start passes: it gives whoever has begun in vain his record. */
export const finishBeginning = (process: FinishedRegisterProcess) =>
  takeTurn(async () => {
    const accountId = riderId();
    if ((await begun.find(accountId)).length === 0) return;
    await process.initRegisterProcess();
    await begun.forget(ID, accountId);
  });

/**
 * Without its record the rider would count as done with the registration, and miss its last steps and the new rider's
 * coupon.
 */
export async function beginRegistration(process: FinishedRegisterProcess) {
  await begun.keep({ id: ID });
  await finishBeginning(process);
}
