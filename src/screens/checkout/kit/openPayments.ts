import { storage } from '@/platform/storage';
import { useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';

/**
 * A payment that was sent and whose end the rider hasn't seen. It stays on the device, so that whoever opens the
 * checkout again, also after the app was closed, learns of it before paying again.
 */
export type OpenPayment = {
  subject: string;
  /** What the service had booked for the subject before. */
  bookedBefore: string | number | null;
  /** With LINE Pay. */
  tradeId?: string;
  /** When it was sent. */
  at?: number;
};
type Note = OpenPayment & { accountId: number | null; at: number };

const KEY = 'OPEN_PAYMENTS';
/** By then the history has told long ago. */
const FORGOTTEN_AFTER_MS = 7 * 86_400_000;

const readNotes = async () => parseJsonText<Note[]>(await storage.getItem(KEY), []);
/** Whose payments these are. A payment asks once, as it begins: another rider may be here when it ends. */
export const riderId = () => useUserStore.getState().user.auth.accountId;
const isOwn = (subject: string, accountId: number | null) => (note: Note) =>
  note.subject === subject && note.accountId === accountId;

let changes: Promise<void> = Promise.resolve();

/** One after the other: each replaces the whole list. */
function changeNotes(change: (notes: Note[]) => Note[]) {
  changes = changes.then(async () => {
    try {
      const current = (await readNotes()).filter(({ at }) => Date.now() - at < FORGOTTEN_AFTER_MS);
      await storage.setItem(KEY, JSON.stringify(change(current)));
    } catch {
      // A full device keeps nobody from paying; the checkout then remembers as long as it is open.
    }
  });
  return changes;
}

export function keepOpenPayment(payment: OpenPayment, accountId = riderId()) {
  const note = { at: Date.now(), ...payment, accountId };
  const isSame = isOwn(payment.subject, accountId);
  return changeNotes((notes) => [...notes.filter((other) => !isSame(other)), note]);
}

export async function findOpenPayment(subject: string, accountId = riderId()): Promise<OpenPayment | undefined> {
  await changes;
  return (await readNotes().catch(() => [])).find(isOwn(subject, accountId));
}

/** Once its end is known: refused, or the success is shown. */
export function forgetOpenPayment(subject: string, accountId = riderId()) {
  const isSame = isOwn(subject, accountId);
  return changeNotes((notes) => notes.filter((note) => !isSame(note)));
}

/** The same for whoever only knows the trade. */
export const forgetOpenTrade = (tradeId: string) =>
  changeNotes((notes) => notes.filter((note) => note.tradeId !== tradeId));
