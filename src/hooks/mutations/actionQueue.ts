import { accountApi } from '@/api/accountApi';
import { isFinalRefusal, type RequestError } from '@/api/errorRecord';
import type { UserActionRecord } from '@/models/records/account';
import { getDeviceId } from '@/platform/device';
import { storage } from '@/platform/storage';
import { useUserStore } from '@/stores/userStore';
import { inTurn } from '@/utils/inTurn';
import { parseJsonText } from '@/utils/jsonText';
import { redact } from '@/utils/redact';

export type RecordedAction = Pick<UserActionRecord, 'type' | 'event' | 'payload'>;
export type QueuedAction = {
  /** Two actions can share a millisecond. What an earlier version of the app has left has none. */
  id?: string;
  data: RecordedAction;
  accountId?: number | null;
  ts: number;
};

const KEY = 'recordedUserAction';
/** What another account did waits for its return, this long. */
const FOREIGN_KEPT_MS = 30 * 86_400_000;
/** An hour offline leaves hundreds. */
const AT_ONCE = 4;

const takeTurn = inTurn();

/** Changes of the stored queue, one after the other: each reads what the one before has written. */
const serializeWrite = (change: (queue: QueuedAction[]) => QueuedAction[]) =>
  takeTurn(async () => {
    try {
      await storage.setItem(KEY, JSON.stringify(change(await getRecordUserActionFromLocalStore())));
    } catch (error) {
      // A full or locked storage loses this action; riding goes on.
      console.warn(error);
    }
  });

export const getRecordUserActionFromLocalStore = async () =>
  parseJsonText<QueuedAction[]>(await storage.getItem(KEY), []);

let lastId = 0;
export const storeRecordUserActionToLocalStore = (action: Omit<QueuedAction, 'id'>) =>
  serializeWrite((queue) => [...queue, { ...action, id: `${action.ts}-${++lastId}` }]);

export const removeRecordUserActionFromLocalStore = (isGone: (action: QueuedAction) => boolean) =>
  serializeWrite((queue) => queue.filter((action) => !isGone(action)));

const keyOf = ({ id, ts }: QueuedAction) => id ?? String(ts);

/** The service takes the account from the token of the moment, so an action goes out only under its own. */
function isForeign({ accountId }: QueuedAction) {
  return Boolean(accountId) && accountId !== useUserStore.getState().user.auth.accountId;
}

async function send({ accountId, data, ts }: QueuedAction) {
  if (accountId) await accountApi.recordUserActionWithAuth({ ...data, ts });
  // A rider whose session has just ended counts as a visitor, and what he did may still name him.
  else await accountApi.recordUserAction({ ...redact(data), ts, deviceImei: await getDeviceId() });
}

/**
 * Sends what may go now, and answers what need not go again: the service has it, or will never take it. The first sign of
 * a missing network ends it: the rest would only fail too.
 */
async function deliver(actions: QueuedAction[]) {
  const settled = new Set<string>();
  const waiting = [...actions];
  const worker = async () => {
    for (let action = waiting.shift(); action; action = waiting.shift()) {
      // Asked again for each: the rider may leave while the queue goes out.
      if (isForeign(action)) continue;
      try {
        await send(action);
        settled.add(keyOf(action));
      } catch (error) {
        if (isFinalRefusal(error)) settled.add(keyOf(action));
        else if ((error as RequestError).statusCode === undefined) waiting.length = 0;
      }
    }
  };
  await Promise.all(Array.from({ length: AT_ONCE }, worker));
  return settled;
}

let isFlushing = false;

/** One at a time. What is left goes with the next recorded action. */
export async function flushRecordedActions() {
  if (isFlushing) return;
  isFlushing = true;
  try {
    const settled = await deliver(await getRecordUserActionFromLocalStore());
    const oldest = Date.now() - FOREIGN_KEPT_MS;
    const isGone = (action: QueuedAction) => settled.has(keyOf(action)) || (isForeign(action) && action.ts < oldest);
    await removeRecordUserActionFromLocalStore(isGone);
  } catch (error) {
    console.warn(error);
  } finally {
    isFlushing = false;
  }
}
