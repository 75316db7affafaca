import { accountApi } from '@/api/accountApi';
import { USER_META_KEYS } from '@/constants/app';
import { changeInTurn } from '@/hooks/coreInfo/coreInfo';
import { FinishedRegisterProcess } from '@/hooks/coreInfo/registerProcess';
import { replyOf } from '@/hooks/mutations/replies';
import { rowsOf } from '@/hooks/queries/rowsOf';
import { changeMetaRow } from '@/hooks/queries/userMeta';
import type { CoreInfoMeta } from '@/models/records/meta';
import { Repeater } from '@/realtime/repeater';
import { holdSession } from '@/stores/heldSession';
import { parseJsonText } from '@/utils/jsonText';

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
        await (isRepeated ? beginMissingRecord(isSameRider) : process.initRegisterProcess());
      } catch {
        return false;
      }
      resolve();
      return true;
    }).start();
  });
}
