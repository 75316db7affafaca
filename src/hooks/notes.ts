import { storage } from '@/platform/storage';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { inTurn } from '@/utils/inTurn';
import { parseJsonText } from '@/utils/jsonText';

type Stored = { kind: string; accountId: number | null; note: unknown };

const KEY = 'NOTES';

/** Whose notes these are. A write asks once, as it begins: another rider may be here when it ends. */
export const riderId = () => useUserStore.getState().user.auth.accountId;

/** As stored; where the device is full, the app remembers as long as it runs. */
let known: Stored[] | null = null;
const takeTurn = inTurn();

async function readNotes() {
  known ??= parseJsonText<Stored[]>(await storage.getItem(KEY).catch(() => null), []);
  return known;
}

const changeNotes = (change: (notes: Stored[]) => Stored[]) =>
  takeTurn(async () => {
    const before = await readNotes();
    known = change(before);
    if (known === before) return;
    await storage.setItem(KEY, JSON.stringify(known)).catch(() => {});
  });

StoreCleanerInvoker.addStores(() => {
  known = null;
});

/**
 * What the phone still has to ask the service, kept on the device for each account: it outlasts a closed app and a
 * sign-out. A note is written before the request that it is about, says what to ask and never what has happened, and
 * goes once the rider has seen the end, or nothing was done.
 */
export function defineNotes<Note extends { /** A note takes the place of the one with its id. */ id: string }>(
  kind: string,
  isOver: (note: Note) => boolean = () => false,
) {
  const isOwn = (stored: Stored, accountId: number | null) => stored.kind === kind && stored.accountId === accountId;
  const noteOf = (stored: Stored) => stored.note as Note;
  /** In one step, whoever else writes at the moment. It stays in its place; null: it goes. */
  const change = (id: string, update: (known: Note | undefined) => Note | null, accountId = riderId()) =>
    changeNotes((notes) => {
      const at = notes.findIndex((stored) => isOwn(stored, accountId) && noteOf(stored).id === id);
      const known = notes[at] && noteOf(notes[at]);
      const note = update(known && !isOver(known) ? known : undefined);
      if (at < 0 && !note) return notes;
      const own = note ? [{ kind, accountId, note }] : [];
      return at < 0 ? [...notes, ...own] : [...notes.slice(0, at), ...own, ...notes.slice(at + 1)];
    });
  return {
    find: (accountId = riderId()): Promise<Note[]> =>
      takeTurn(async () =>
        (await readNotes())
          .filter((stored) => isOwn(stored, accountId))
          .map(noteOf)
          .filter((note) => !isOver(note)),
      ),
    keep: (note: Note, accountId = riderId()) => change(note.id, () => note, accountId),
    forget: (id: string, accountId = riderId()) => change(id, () => null, accountId),
    change,
  };
}
