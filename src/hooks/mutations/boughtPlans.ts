import { subjectOf } from '@/models/checkout/subject';
import { instantOf, newestFirst, periodContains } from '@/models/period';
import type { PurchaseContractReply, UserContractRecord } from '@/models/records/contract';
import { UserContract } from '@/models/userContract';
import { reloadContracts } from '../queries/effectContract';
import { useUserContracts } from '../queries/plans';
import { USER_META, usePausedAt } from '../queries/userMeta';
import { defineMutation, reload } from './defineMutation';
import { endPause } from './nextPeriod';

/** No other plan is sold while one of them may have been bought. */
export const PLANS = 'plans';

/** The newest contract of this kind in the rider's hands. Quietly: whoever waits for a purchase asks again and again. */
export async function findBoughtPlan(subject: string) {
  const owned = await useUserContracts.fetchAfreshQuietly();
  const [createdUserContract] = newestFirst(
    owned.filter(({ contractId }) => subjectOf.contract(contractId) === subject),
  );
  if (!createdUserContract) return null;
  const receipt: PurchaseContractReply = { success: true, createdUserContract };
  return { id: createdUserContract.id, receipt };
}

/** Whether it runs now, and another period follows. */
function isRenewing(record: UserContractRecord) {
  const { isActive, isAutoRenewCanceledOrTerminated, startTime = null, endTime = null } = new UserContract(record);
  return isActive && !isAutoRenewCanceledOrTerminated && periodContains([startTime, endTime], new Date());
}

/**
 * A purchase or a chosen renewal ends a pause, or the paused plan would resume, and be charged, beside it. Where it could
 * not, since its answer was lost or the app closed, this does: a plan that is newer than the pause has taken its place, and
 * so has a renewal, which each pause cancels.
 */
export const useEndOvertakenPause = defineMutation<boolean>({
  isQuiet: true,
  call: async (_, assertSameRider) => {
    const [pausedAt, owned] = await Promise.all([
      usePausedAt.fetchAfreshQuietly(),
      useUserContracts.fetchAfreshQuietly(),
    ]);
    const [newest] = newestFirst(owned);
    const isOvertaken =
      pausedAt !== undefined && (owned.some(isRenewing) || instantOf(newest?.createdAt) > instantOf(pausedAt));
    assertSameRider();
    if (isOvertaken) await endPause(assertSameRider);
    return isOvertaken;
  },
  onSuccess: (isOvertaken) => {
    if (!isOvertaken) return;
    reloadContracts();
    reload(USER_META);
  },
});
