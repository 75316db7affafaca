import type { AuthReply } from '@/models/records/account';
import { getSessionNumber } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { growingWait } from '@/utils/growingWait';
import { wait } from '@/utils/wait';
import { AccessTokenManager, tokenChanges } from './accessToken';
import { accountApi } from './accountApi';
import { ErrorRecord, isUnauthorized, refusalCode, UNHANDLED } from './errorRecord';

const DEAD_TOKEN = 'INVALID_TOKEN';

/**
 * The service has said that the token is nobody's any more. Nothing else ends a session that the rider hasn't left: not
 * silence, not a refused question, not any other code, which may be that of a service in trouble.
 */
export class DeadToken extends ErrorRecord {
  constructor() {
    super(DEAD_TOKEN);
  }
}

export const isTokenDeadBy = (reply: unknown) => refusalCode(new ErrorRecord(reply)) === DEAD_TOKEN;

/** Whose the token is; null: nobody's any more. Throws as long as that isn't known. */
export async function ownerOf(token: string): Promise<number | null> {
  const reply: AuthReply | null = (await accountApi.getAuthData(token)).data;
  if (reply?.userId) return reply.userId;
  if (isTokenDeadBy(reply)) return null;
  throw new ErrorRecord(UNHANDLED);
}

type Verdict = 'GOOD' | 'DEAD' | 'UNKNOWN';

/** What the service says of the stored token. */
export async function judgeToken(): Promise<Verdict> {
  const tokens = new AccessTokenManager();
  try {
    const token = await tokens.get();
    if (!token) return 'DEAD';
    if (await ownerOf(token)) return 'GOOD';
    return (await tokens.get()) === token ? 'DEAD' : 'UNKNOWN';
  } catch {
    return 'UNKNOWN';
  }
}

/** A load that was refused, and can be made once more. */
export type RefusedRead = { fetch: () => Promise<unknown> };

const refusedReads = new Set<RefusedRead>();
/** These came though the token was good: they are no reason to ask again. */
const answered = new WeakSet<object>();

let endSession = async () => {};
/** Sessions end above this rank: what is to happen once the service has ended one. */
export function setSessionEnder(end: () => Promise<void>) {
  endSession = end;
}

let check: { session: number; first: Promise<Verdict> } | null = null;

/** One check for all who are refused meanwhile. Without an answer it goes on in the background. */
function proveSession(): Promise<Verdict> {
  const session = getSessionNumber();
  if (check?.session === session) return check.first;

  const look = async (): Promise<Verdict> => {
    await tokenChanges();
    const verdict = await judgeToken();
    if (session !== getSessionNumber()) return 'UNKNOWN';
    if (verdict === 'DEAD') await endSession();
    return verdict;
  };
  const own = { session, first: look() };
  check = own;
  const goOn = async () => {
    let verdict = await own.first;
    for (let tries = 0; verdict === 'UNKNOWN' && session === getSessionNumber(); tries++) {
      await wait(growingWait(tries));
      verdict = await look();
    }
    if (check !== own) return;
    check = null;
    const reads = [...refusedReads];
    refusedReads.clear();
    if (verdict === 'GOOD') await Promise.allSettled(reads.map((read) => read.fetch()));
  };
  void goOn();
  return own.first;
}

const isMember = () => Boolean(useUserStore.getState().user.auth.accountId);

/**
 * A member was refused with "Unauthorized": that can be one answer gone wrong. Nothing changes for him before the
 * service has been asked about the token. A read is made once more afterwards; a write is never repeated.
 */
export function doubtSession(error: object, read?: RefusedRead) {
  if (answered.has(error) || !isMember()) return;
  if (read) refusedReads.add(read);
  void proveSession();
}

/** Makes a read once more that a good token was refused for. */
export async function readWithProof<Data>(read: () => Promise<Data>): Promise<Data> {
  try {
    return await read();
  } catch (error) {
    if (!isUnauthorized(error) || !isMember() || (await proveSession()) !== 'GOOD') throw error;
  }
  try {
    return await read();
  } catch (error) {
    if (isUnauthorized(error)) answered.add(error as object);
    throw error;
  }
}
