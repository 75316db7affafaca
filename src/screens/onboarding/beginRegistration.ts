import { accountApi } from '@/api/accountApi';
import { USER_META_KEYS } from '@/constants/app';
import { inTurn } from '@/hooks/coreInfo/coreInfo';
import { FinishedRegisterProcess } from '@/hooks/coreInfo/registerProcess';
import { replyOf } from '@/hooks/mutations/replies';
import { rowsOf } from '@/hooks/queries/rowsOf';
import { changeMetaRow } from '@/hooks/queries/userMeta';
import type { CoreInfoMeta } from '@/models/records/meta';
import { Repeater } from '@/realtime/repeater';
import { getSessionNumber } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';

/**
 * Only where the service holds no record: it may have taken one whose answer was lost, and a second beginning would undo
 * the steps that are finished by now. Past the query cache, whose failures open dialogs: the rider is elsewhere.
 */
const beginMissingRecord = (session: number) =>
  inTurn(async () => {
    const rows = await rowsOf(accountApi.getUserMeta());
    const text = rows.find(({ metaKey }) => metaKey === USER_META_KEYS.CORE_INFO)?.metaValue;
    const coreInfo = parseJsonText<CoreInfoMeta>(text, {});
    if (coreInfo.REGISTER_PROCESS || session !== getSessionNumber()) return;
    const metaValue = JSON.stringify({ ...coreInfo, REGISTER_PROCESS: FinishedRegisterProcess.BEGUN });
    await replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.CORE_INFO, metaValue }));
    if (session === getSessionNumber()) changeMetaRow(USER_META_KEYS.CORE_INFO, metaValue);
  });

/**
 * Without its record the rider would count as done with the registration, and miss its last steps and the new rider's
 * coupon: it is written until the service has it. The answered promise is kept then.
 */
export function beginRegistration(process: FinishedRegisterProcess) {
  const session = getSessionNumber();
  return new Promise<void>((resolve) => {
    new Repeater(async (isRepeated) => {
      try {
        await (isRepeated ? beginMissingRecord(session) : process.initRegisterProcess());
      } catch {
        return false;
      }
      resolve();
      return true;
    }).start();
  });
}
