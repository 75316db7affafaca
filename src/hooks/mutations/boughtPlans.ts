import { isRenewal, subjectOf } from '@/models/checkout/subject';
import { newestFirst } from '@/models/period';
import type { PurchaseContractReply } from '@/models/records/contract';
import { UserContract } from '@/models/userContract';
import { inTurn } from '@/utils/inTurn';
import { riderId } from '../notes';
import { reloadContracts, useEffectContract } from '../queries/effectContract';
import { useUserContracts } from '../queries/plans';
import { USER_META } from '../queries/userMeta';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { endPauseThatStood, findPause } from './nextPeriod';
import { mayStillCome } from './outcomeOf';
import { findUnsettled, isPayable, type PaymentTry, paymentTries, settle } from './paymentTries';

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

/** Whether the plan renews, with this contract. */
async function isRenewing(subject: string) {
  const [running] = (await useEffectContract.fetchAfresh(true)).runningUserContract;
  const { autoRenewCanceled, autoRenewContractId = 0 } = new UserContract(running).detailsObject;
  return !autoRenewCanceled && subject === subjectOf.renewal(autoRenewContractId);
}

/** Before the plan is to renew with this contract: the pause that stands ends with that, on whichever page the rider is. */
export async function notePauseToEnd(contractId: number) {
  const accountId = riderId();
  const ends = await findPause();
  if (!ends) return;
  const subject = subjectOf.renewal(contractId);
  const about = { id: subject, subject, group: subject, visit: '', bookedBefore: null };
  await paymentTries.keep({ ...about, sentAt: Date.now(), ends, isSeen: true }, accountId);
}

const takeTurn = inTurn();

async function isBought({ subject, group, bookedBefore }: PaymentTry) {
  const bought = group === PLANS ? await findBoughtPlan(subject) : null;
  return bought ? bought.id !== bookedBefore : isRenewal(subject) && (await isRenewing(subject));
}

async function finishBoughtPlans(assertSameRider: AssertSameRider) {
  const accountId = riderId();
  const left = await findUnsettled(accountId);
  const found = { isBought: false, isOpen: false };
  for (const one of left) {
    const canCome = mayStillCome(one.sentAt);
    const isDone = await isBought(one);
    assertSameRider();
    if (isDone) {
      found.isBought = true;
      await endPauseThatStood(one.ends ?? null, assertSameRider);
    }
    if (canCome && !isDone) found.isOpen = true;
    else if (isDone || !isPayable(one)) await settle(one, accountId);
  }
  return found;
}

/**
 * Does what is left of purchases and renewals whose answer never came, also when the app was closed since: a plan that
 * paused would resume, and be charged, beside the new one.
 */
export const useFinishBoughtPlans = defineMutation<{
  isBought: boolean;
  /** The service may still carry one out. */
  isOpen: boolean;
}>({
  isQuiet: true,
  call: (_, assertSameRider) => takeTurn(() => finishBoughtPlans(assertSameRider)),
  onSuccess: ({ isBought: isChanged }) => {
    if (!isChanged) return;
    reloadContracts();
    reload(USER_META);
  },
});
