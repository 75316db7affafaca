import { writeEntry } from '@/api/queryClient';
import { instantOf } from '@/models/period';
import type { PurchaseOptions } from '@/models/records/contract';
import { defineNotes, riderId } from '../notes';
import { defineQuery } from './defineQuery';
import { hasEnded } from './plans';

/**
 * An old plan was ended for a new one, and the new one is not bought yet: the card was refused, say. The device
 * remembers, since by then the service knows of nothing to replace.
 */
export type PlanLeftToBuy = {
  endedUserContractId: number;
  ridePlanId: number;
  contractId: number;
  /** As the purchase was sent: its coupon, and when the new plan starts. */
  opt?: PurchaseOptions;
  /** The end of the old period; after it the rider simply has no plan. */
  periodEnd: string | null;
  /** Converted from the old plan, not chosen for the next period. */
  isConversion?: boolean;
};

/** One at a time. */
const ID = 'plan';
const notes = defineNotes<PlanLeftToBuy & { id: string }>(
  'planLeftToBuy',
  ({ periodEnd }) => periodEnd !== null && instantOf(periodEnd) < Date.now(),
);

/** Null: nothing is left to buy. Whether the old plan has ended, the service tells: nobody may guess. */
export const usePlanLeftToBuy = defineQuery({
  key: ['plan', 'leftToBuy'],
  read: async (): Promise<PlanLeftToBuy | null> => {
    const [note] = await notes.find();
    return note && (await hasEnded(note.endedUserContractId)) ? note : null;
  },
  // The contracts have been asked for often enough by then.
  retry: () => false,
  // Before the rider is recognised it would seem to be somebody else's.
  when: () => riderId(),
});

/** Before the old plan is ended: the answer, or the app itself, may be lost on the way. */
export async function notePlanToBuy(left: PlanLeftToBuy) {
  const [earlier] = await notes.find();
  const { periodEnd, isConversion } = earlier?.endedUserContractId === left.endedUserContractId ? earlier : left;
  await notes.keep({ ...left, periodEnd, isConversion, id: ID });
}

/** The old plan has ended: nobody needs to ask the service for it. */
export async function showPlanLeftToBuy(left: PlanLeftToBuy) {
  await notePlanToBuy(left);
  const [noted = null] = await notes.find();
  writeEntry(usePlanLeftToBuy.key(), noted);
}

/** Once it, or any other plan, is bought, or the old plan stands. */
export async function forgetPlanLeftToBuy() {
  writeEntry(usePlanLeftToBuy.key(), null);
  await notes.forget(ID);
}
