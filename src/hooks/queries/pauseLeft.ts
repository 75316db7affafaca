import { writeEntry } from '@/api/queryClient';
import { defineNotes, riderId } from '../notes';
import { defineQuery } from './defineQuery';

const notes = defineNotes<{ id: string }>('pauseLeft');

/**
 * The contract whose pause was begun and not finished, if any. Its renewal may be cancelled by then, and without the
 * pause the plan simply ends: the contract tells.
 */
export const usePauseLeft = defineQuery({
  key: ['plan', 'pauseLeft'],
  read: async () => Number((await notes.find())[0]?.id) || null,
  // Before the rider is recognised it would seem to be somebody else's.
  when: () => riderId(),
});

/** One at a time. Null: the pause stands, or nobody wants it any more. */
export async function notePauseLeft(userContractId: number | null) {
  writeEntry(usePauseLeft.key(), userContractId);
  for (const { id } of await notes.find()) await notes.forget(id);
  if (userContractId !== null) await notes.keep({ id: String(userContractId) });
}
