import { ErrorRecord, refusalCode, UNHANDLED } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { hasEnded } from '@/hooks/queries/plans';
import type { TerminationOptions } from '@/models/records/contract';
import type { AssertSameRider } from './defineMutation';
import { endOfTry, findTries, outcomeOfOnce, Unconfirmed } from './outcomeOf';

/** Why a chain went no further than its first contract: that surely stands. `UNHANDLED`: nobody has refused it. */
export type ContractKept = { error: string; isContractKept: true };

export const isContractKept = (reason: unknown): reason is ContractKept =>
  (reason as Partial<ContractKept> | null | undefined)?.isContractKept === true;

const kept = (error: string) => new ErrorRecord({ error, isContractKept: true } satisfies ContractKept);

const ENDING = 'ending/';
const lookFor = (userContractId: number) => async () => (await hasEnded(userContractId)) || null;

/**
 * Ends a contract, once. It throws a `ContractKept` as the error's `data` where the contract surely stands, and
 * `Unconfirmed` while nobody knows: called again, it only looks for as long as the ending may still come.
 */
export async function endContract(
  userContractId: number,
  options: TerminationOptions,
  assertSameRider: AssertSameRider,
): Promise<void> {
  await outcomeOfOnce(`${ENDING}${userContractId}`, {
    assertSameRider,
    send: async () => {
      try {
        const { data: reply } = await nestApi.terminationUserContract(userContractId, options);
        if (!reply?.terminatedUserContract) throw new ErrorRecord(reply);
        return true;
      } catch (error) {
        const code = refusalCode(error);
        throw code === null ? error : kept(code);
      }
    },
    look: lookFor(userContractId),
    // An ended contract answers a second ending with an error of any kind.
    mayBeDone: () => true,
  });
}

/** How the last try to end it has ended. It throws as `endContract` does, and sends nothing. */
export async function followEnding(userContractId: number, assertSameRider: AssertSameRider): Promise<void> {
  const end = await endOfTry(`${ENDING}${userContractId}`, lookFor(userContractId), assertSameRider);
  if (end.kind === 'open') throw new Unconfirmed();
  if (end.kind === 'notDone') throw kept(UNHANDLED);
}

/** What has become of the endings without an answer, whichever page has sent them. */
export async function followEndings() {
  const subjects = await findTries(ENDING);
  const ends = await Promise.all(
    subjects.map((subject) => endOfTry(subject, lookFor(Number(subject.slice(ENDING.length))))),
  );
  return { hasEnded: ends.some(({ kind }) => kind === 'done'), isOpen: ends.some(({ kind }) => kind === 'open') };
}

/** Part of a purchase: while a contract may be ending, no other is sold beside it. It throws `Unconfirmed` then. */
export async function assertNothingEnds() {
  if ((await followEndings()).isOpen) throw new Unconfirmed();
}
