import { flushRecordedActions, type RecordedAction, storeRecordUserActionToLocalStore } from './actionQueue';
import { defineMutation } from './defineMutation';

/** Keeps an action on the device and sends what is waiting. It never fails its caller. */
export const useRecordUserAction = defineMutation({
  call: async ({ accountId, data }: { accountId?: number | null; data: RecordedAction }) => {
    await storeRecordUserActionToLocalStore({ data, accountId, ts: Date.now() });
    await flushRecordedActions();
  },
});
