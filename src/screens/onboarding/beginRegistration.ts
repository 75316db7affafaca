import { accountApi } from '@/api/accountApi';
import { USER_META_KEYS } from '@/constants/app';
import { changeInTurn } from '@/hooks/coreInfo/coreInfo';
import { FinishedRegisterProcess } from '@/hooks/coreInfo/registerProcess';
import { replyOf } from '@/hooks/mutations/replies';
import { defineNotes } from '@/hooks/notes';
import { rowsOf } from '@/hooks/queries/rowsOf';
import { changeMetaRow } from '@/hooks/queries/userMeta';
import type { CoreInfoMeta } from '@/models/records/meta';
import { Repeater } from '@/realtime/repeater';
import { holdSession } from '@/stores/heldSession';
import { parseJsonText } from '@/utils/jsonText';

/** There until the service has the record: the app may be closed before. */
const begun = defineNotes<{ id: string }>('registration');
const ID = 'record';

/**
 * Only where the service holds no record: it may have taken one whose answer was lost, and a second beginning would undo
 * the steps that are finished by now. Past the query cache, whose failures open dialogs: the rider is elsewhere.
 */
const beginMissingRecord = (isSameRider: () => boolean) =>
  changeInTurn(async () => {
    const rows = await rowsOf(accountApi.getUserMeta());
    const text = rows.find(({ metaKey }) => metaKey === USER_META_KEYS.CORE_INFO)?.metaValue;
    const coreInfo = parseJsonText<CoreInfoMeta>(text, {});
    if (coreInfo.REGISTER_PROCESS || !isSameRider()) return;
    const metaValue = JSON.stringify({ ...coreInfo, REGISTER_PROCESS: FinishedRegisterProcess.BEGUN });
    await replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.CORE_INFO, metaValue }));
    if (isSameRider()) changeMetaRow(USER_META_KEYS.CORE_INFO, metaValue);
  });

/**
 * Without its record the rider would count as done with the registration, and miss its last steps and the new rider's
 * coupon: it is written until the service has it. The answered promise is kept then.
 */
export function beginRegistration(process: FinishedRegisterProcess) {
  const { isSameRider } = holdSession();
  return new Promise<void>((resolve) => {
    new Repeater(async (isRepeated) => {
      try {
        await begun.keep({ id: ID });
        await (isRepeated ? beginMissingRecord(isSameRider) : process.initRegisterProcess());
      } catch {
        return false;
      }
      if (isSameRider()) await begun.forget(ID);
      resolve();
      return true;
    }).start();
  });
}

/** Whoever has closed the app before that gets the record at the next start. */
export async function finishBeginning() {
  if ((await begun.find()).length === 0) return;
  await beginMissingRecord(holdSession().isSameRider);
  await begun.forget(ID);
}
