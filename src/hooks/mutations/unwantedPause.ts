import { refusalCode } from '@/api/errorRecord';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { readPauseQuietly, USER_META } from '@/hooks/queries/userMeta';
import { inTurn } from '@/utils/inTurn';
import { defineNotes, riderId } from '../notes';
import { type AssertSameRider, reload } from './defineMutation';
import { mayStillCome } from './outcomeOf';
import { deletePause, persistently } from './persistently';

/** A pause that was sent and not answered: the service may still save it. `isUnwanted`: the rider has left since. */
type SentPause = { id: string; sentAt: number; isUnwanted: boolean };

// One that has been saved by then ends like any other.
const sentPauses = defineNotes<SentPause>('pause', ({ sentAt, isUnwanted }) => !isUnwanted && !mayStillCome(sentAt));

const ASK_AGAIN_MS = 5000;

const hasPause = async () => !!(await readPauseQuietly()).contractId;

async function markSent(isUnwanted: boolean, accountId: number | null) {
  const sent = await sentPauses.find(accountId);
  for (const pause of sent) await sentPauses.keep({ ...pause, isUnwanted }, accountId);
  return sent;
}

/** Part of pausing: the request that saves the pause. */
export async function noteSentPause<Reply>(send: () => Promise<Reply>): Promise<Reply> {
  const accountId = riderId();
  const sentAt = Date.now();
  const id = String(sentAt);
  // Whoever had left and pauses again wants it after all.
  await markSent(false, accountId);
  await sentPauses.keep({ id, sentAt, isUnwanted: false }, accountId);
  try {
    const reply = await send();
    await sentPauses.forget(id, accountId);
    return reply;
  } catch (error) {
    if (refusalCode(error) !== null) await sentPauses.forget(id, accountId);
    throw error;
  }
}

const takeTurn = inTurn();

/** Ends what was saved only after the rider had left, also when the app was closed since. */
export const endLatePauses = (assertSameRider: AssertSameRider) =>
  takeTurn(async () => {
    const accountId = riderId();
    const findUnwanted = async () => {
      const sent = await sentPauses.find(accountId);
      assertSameRider();
      return sent.filter(({ isUnwanted }) => isUnwanted);
    };
    for (let unwanted = await findUnwanted(); unwanted.length > 0; unwanted = await findUnwanted()) {
      const canCome = unwanted.some(({ sentAt }) => mayStillCome(sentAt));
      const isThere = await hasPause().catch(() => null);
      // The rider may have paused anew while the service was asked.
      if (isThere && (await findUnwanted()).length > 0) {
        await deletePause(assertSameRider);
        reload(USER_META);
      }
      if (!canCome) {
        // What could not be asked for, the next start asks for.
        if (isThere !== null) for (const { id } of unwanted) await sentPauses.forget(id, accountId);
        return;
      }
      await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN_MS));
    }
  });

/** Part of leaving: neither a pause that stands nor one that the service has yet to save outlives it. */
export async function endPause(assertSameRider: AssertSameRider) {
  const sent = await markSent(true, riderId());
  assertSameRider();
  await notePauseLeft(null);
  assertSameRider();
  await persistently(async () => {
    if (await hasPause()) await deletePause(assertSameRider);
  }, assertSameRider);
  // In its own time: the rider needn't wait for it, and the next start goes on with it.
  if (sent.length > 0) void endLatePauses(assertSameRider).catch(() => {});
}
