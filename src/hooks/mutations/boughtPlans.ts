import { newestFirst } from '@/models/period';
import type { PurchaseContractReply } from '@/models/records/contract';
import { UserContract } from '@/models/userContract';
import { inTurn } from '@/utils/inTurn';
import { useEffectContract } from '../queries/effectContract';
import { useUserContracts } from '../queries/plans';
import { type AssertSameRider, defineMutation } from './defineMutation';
import { endPauseThatStood } from './nextPeriod';
import { paymentTries } from './paymentTries';

/** The name by which the payment of a plan or a pass is remembered. */
export const subjectOfPlan = (contractId: number) => `contract/${contractId}`;
/** No other plan is sold while one of them may have been bought. */
export const PLANS = 'plans';

/** The newest contract of this kind in the rider's hands. */
export async function findBoughtPlan(subject: string) {
  const owned = await useUserContracts.fetchAfresh();
  const [createdUserContract] = newestFirst(owned.filter(({ contractId }) => subjectOfPlan(contractId) === subject));
  if (!createdUserContract) return null;
  const receipt: PurchaseContractReply = { success: true, createdUserContract };
  return { id: createdUserContract.id, receipt };
}

const RENEWAL = 'renewal/';
/** The name by which a change of the next period is remembered. */
export const subjectOfRenewal = (contractId: number) => `${RENEWAL}${contractId}`;

/** Whether the plan renews, with this contract. */
async function isRenewing(subject: string) {
  const [running] = (await useEffectContract.fetchAfresh(true)).runningUserContract;
  const { autoRenewCanceled, autoRenewContractId = 0 } = new UserContract(running).detailsObject;
  return !autoRenewCanceled && subject === subjectOfRenewal(autoRenewContractId);
}

const takeTurn = inTurn();

async function finishBoughtPlans(assertSameRider: AssertSameRider) {
  const left = (await paymentTries.find()).filter(({ ends }) => ends);
  assertSameRider();
  for (const { subject, group, bookedBefore, ends = null } of left) {
    const bought = group === PLANS ? await findBoughtPlan(subject) : null;
    const isDone = bought ? bought.id !== bookedBefore : subject.startsWith(RENEWAL) && (await isRenewing(subject));
    assertSameRider();
    if (isDone) await endPauseThatStood(ends, assertSameRider);
  }
}

/**
 * Does what is left of purchases and renewals whose answer never came, also when the app was closed since: a plan that
 * paused would resume, and be charged, beside the new one.
 */
export const useFinishBoughtPlans = defineMutation<void>({
  call: (_, assertSameRider) => takeTurn(() => finishBoughtPlans(assertSameRider)),
});
