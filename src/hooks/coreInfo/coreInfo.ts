import type { CoreInfoMeta } from '@/models/records/meta';
import { holdSession } from '@/stores/heldSession';
import { inTurn } from '@/utils/inTurn';

type CoreInfoKey = keyof CoreInfoMeta;

/** The value under a key, read from the service just now. */
export type CoreInfoReader = <Key extends CoreInfoKey>(key: Key) => Promise<CoreInfoMeta[Key]>;
/** Saves the core info as it was last read, with this change, and what else goes with it: always read before. */
export type CoreInfoWriter = <Key extends CoreInfoKey>(
  key: Key,
  value: CoreInfoMeta[Key],
  besides?: Partial<CoreInfoMeta>,
) => Promise<void>;

const takeTurn = inTurn();

/**
 * The service only takes the core info whole, so two changes at once would undo each other. Each waits for the one
 * before, and so does whoever reads what is being written. One whose rider leaves is given up, and so is what its caller
 * would do next: the records would be those of the next rider.
 */
export function changeInTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const { assertSameRider } = holdSession();
  return takeTurn(async () => {
    assertSameRider();
    const result = await work();
    assertSameRider();
    return result;
  });
}
