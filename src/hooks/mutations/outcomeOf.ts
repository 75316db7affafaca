import { refusalCode } from '@/api/errorRecord';
import { holdSession } from '@/stores/heldSession';
import { turnsByName } from '@/utils/inTurn';
import { wait } from '@/utils/wait';
import { defineNotes, riderId } from '../notes';
import type { AssertSameRider } from './defineMutation';

/** For so long after the sending the service may still do what a broken connection has asked for. */
const MAY_STILL_BE_DONE_MS = 60_000;
/** For so long a rider is kept waiting for an answer that didn't come. */
export const LOOK_MS = 10_000;
const LOOK_AGAIN_MS = 1000;

/** Whether the service may still do what was sent then, and got no answer. */
export const mayStillCome = (sentAt: number) => Date.now() - sentAt < MAY_STILL_BE_DONE_MS;

/**
 * Nobody knows yet whether the service has done it, or will: the rider is told so, and the page asks on. The cause is
 * what became of the request.
 */
export class Unconfirmed extends Error {
  constructor(
    cause?: unknown,
    /** Whether it has an end by now: then another press goes on. */
    readonly isOver: () => Promise<boolean> = async () => false,
  ) {
    super('The service has not said yet what became of it.', { cause });
    this.name = 'Unconfirmed';
  }
}

/** What the service shows of a write's work, read afresh; null: nothing. It throws where that can't be read. */
export type Look<Found> = () => Promise<Found | null>;

export type End<Found> =
  | { kind: 'done'; found: Found }
  | { kind: 'notDone' }
  /** `isRead`: the service could be asked, and shows nothing yet. */
  | { kind: 'open'; isRead: boolean };

/** What became of a request that got no answer. "Nothing there" counts only once nothing can come any more. */
export async function endOf<Found>(look: Look<Found>, sentAt: number): Promise<End<Found>> {
  const askedAt = Date.now();
  try {
    const found = await look();
    if (found !== null) return { kind: 'done', found };
    return askedAt - sentAt >= MAY_STILL_BE_DONE_MS ? { kind: 'notDone' } : { kind: 'open', isRead: true };
  } catch {
    return { kind: 'open', isRead: false };
  }
}

type Options = {
  /** Throws once whoever waits has gone. */
  assertWanted: () => void;
  /** Asks once in any case. */
  until?: number;
};

/** Asks on until there is an end, or the rider has waited long enough. */
export async function waitForEnd<Found>(
  look: Look<Found>,
  sentAt: number,
  { assertWanted, until = Date.now() + LOOK_MS }: Options,
): Promise<End<Found>> {
  for (;;) {
    const found = await endOf(look, sentAt);
    assertWanted();
    if (found.kind !== 'open' || Date.now() >= until) return found;
    await wait(LOOK_AGAIN_MS);
    assertWanted();
  }
}

type Write<Reply> = {
  /** One that was refused throws. */
  send: () => Promise<Reply>;
  /** In the form of the reply. */
  look: Look<Reply>;
  assertSameRider: AssertSameRider;
  /** Whether the service also refuses so what it has done before. */
  mayBeDone?: (code: string) => boolean;
  /** How long to look for an answer that didn't come. 0, where whoever calls looks on himself. */
  patienceMs?: number;
};

/**
 * How a write ended that may be repeated: its reply, or what the service shows of its work. It throws the refusal, or
 * `Unconfirmed`.
 */
export async function outcomeOf<Reply>({
  send,
  look,
  assertSameRider,
  mayBeDone = () => false,
  patienceMs = LOOK_MS,
}: Write<Reply>): Promise<Reply> {
  const sentAt = Date.now();
  const isOver = async () => !mayStillCome(sentAt) || (await look()) !== null;
  try {
    return await send();
  } catch (error) {
    assertSameRider();
    const code = refusalCode(error);
    if (code !== null) {
      if (!mayBeDone(code)) throw error;
      const shown = await look().catch(() => {
        throw new Unconfirmed(error, isOver);
      });
      assertSameRider();
      if (shown === null) throw error;
      return shown;
    }
    const end = await waitForEnd(look, sentAt, { assertWanted: assertSameRider, until: Date.now() + patienceMs });
    if (end.kind === 'done') return end.found;
    throw end.kind === 'open' ? new Unconfirmed(error, isOver) : error;
  }
}

const LOOK_LATER_AFTER_MS = [5_000, 15_000, 30_000, 50_000];

/**
 * After `Unconfirmed`, for what the rider has to learn of on whatever page he is by then, such as a ride that he pays
 * for: looks until nothing can come any more.
 */
export function lookLater(look: () => void) {
  const { isSameRider } = holdSession();
  for (const delay of LOOK_LATER_AFTER_MS) setTimeout(() => isSameRider() && look(), delay);
}

const tries = defineNotes<{ id: string; sentAt: number }>('try');
const turnOf = turnsByName();

/**
 * How a write ended that does harm when it is done twice. `subject` names what is done, the same at each try. While
 * an earlier try is open nothing is sent, also after the app was closed: the call only looks.
 */
export function outcomeOfOnce<Reply>(subject: string, write: Write<Reply>): Promise<Reply> {
  return turnOf(subject)(async () => {
    const { look, assertSameRider, patienceMs = LOOK_MS } = write;
    assertSameRider();
    const accountId = riderId();
    const earlier = (await tries.find(accountId)).find(({ id }) => id === subject);
    assertSameRider();
    if (earlier) {
      const until = Date.now() + patienceMs;
      const end = await waitForEnd(look, earlier.sentAt, { assertWanted: assertSameRider, until });
      if (end.kind === 'open') throw new Unconfirmed();
      await tries.forget(subject, accountId);
      assertSameRider();
      if (end.kind === 'done') return end.found;
    }
    await tries.keep({ id: subject, sentAt: Date.now() }, accountId);
    assertSameRider();
    try {
      const reply = await outcomeOf(write);
      await tries.forget(subject, accountId);
      return reply;
    } catch (error) {
      if (refusalCode(error) !== null) await tries.forget(subject, accountId);
      throw error;
    }
  });
}

/** How the last try has ended, for pages that ask on by themselves: it sends nothing. */
export async function endOfTry<Reply>(subject: string, look: Look<Reply>, assertSameRider: AssertSameRider = () => {}) {
  const accountId = riderId();
  const last = (await tries.find(accountId)).find(({ id }) => id === subject);
  const end = await endOf(look, last?.sentAt ?? 0);
  assertSameRider();
  if (last && end.kind !== 'open') await tries.forget(subject, accountId);
  return end;
}

/** What may be under way at the service: the subjects that begin so. */
export const findTries = async (beginning: string) =>
  (await tries.find()).map(({ id }) => id).filter((id) => id.startsWith(beginning));
