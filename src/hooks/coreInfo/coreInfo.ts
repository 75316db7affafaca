import { RiderLeft } from '@/api/errorRecord';
import type { CoreInfoMeta } from '@/models/records/meta';
import { getSessionNumber } from '@/stores/userStore';

type CoreInfoKey = keyof CoreInfoMeta;

/** The value under a key, read from the service just now. */
export type CoreInfoReader = <Key extends CoreInfoKey>(key: Key) => Promise<CoreInfoMeta[Key]>;
/** Saves the core info as it was last read, with this one change: always read before. */
export type CoreInfoWriter = <Key extends CoreInfoKey>(key: Key, value: CoreInfoMeta[Key]) => Promise<void>;

/** Answers a check that throws once the rider has left in whose session it was taken. */
export function holdSession() {
  const session = getSessionNumber();
  return () => {
    if (session !== getSessionNumber()) throw new RiderLeft();
  };
}

let last: Promise<unknown> = Promise.resolve();

/**
 * The service only takes the core info whole, so two changes at once would undo each other. Each waits for the one
 * before, and so does whoever reads what is being written. One whose rider leaves is given up, and so is what its caller
 * would do next: the records would be those of the next rider.
 */
export function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const assertSameRider = holdSession();
  const mine = last.then(async () => {
    assertSameRider();
    const result = await work();
    assertSameRider();
    return result;
  });
  // The next one's turn comes whether or not this one fails.
  last = mine.catch(() => {});
  return mine;
}
