import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { useEffectContract } from '@/hooks/queries/effectContract';
import { readContractDetails } from '@/hooks/queries/plans';
import { changeMetaRow, dropMetaRow, useUserResumeContractMeta } from '@/hooks/queries/userMeta';
import type { ResumeContractMeta } from '@/models/records/meta';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { inTurn } from '@/utils/inTurn';
import { defineNotes, riderId } from '../notes';
import type { AssertSameRider } from './defineMutation';
import { mayStillCome, outcomeOf, Unconfirmed } from './outcomeOf';
import { persistently } from './persistently';
import { replyOf } from './replies';

/*
 * What follows the running period. A change without an answer may be carried out up to a minute later: until then it can
 * be sent again, and nothing else is chosen in its place.
 */

/** For a press: its steps must not come between those of another one. */
export const chooseInTurn = inTurn();

type Part = 'renewal' | 'coupon' | 'pause';
/** Without an answer so far. */
const openChanges = defineNotes<{ id: Part; value: unknown; sentAt: number }>(
  'nextPeriod',
  ({ sentAt }) => !mayStillCome(sentAt),
);

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

type Change<Value> = {
  value: Value;
  read: () => Promise<Value | undefined>;
  write: () => Promise<{ data: unknown }>;
  /** As the press has just read it: then nothing is sent. Left out where it has read nothing. */
  isThere?: boolean;
};

async function change<Value>(
  part: Part,
  { value, read, write, isThere }: Change<Value>,
  assertSameRider: AssertSameRider,
) {
  assertSameRider();
  const accountId = riderId();
  const look = async () => (isSame(await read(), value) ? {} : null);
  const earlier = (await openChanges.find(accountId)).find(({ id }) => id === part);
  if (earlier && !isSame(earlier.value, value)) {
    throw new Unconfirmed(undefined, async () => !mayStillCome(earlier.sentAt));
  }
  // The same one may have been carried out since.
  if (isThere ?? (earlier && (await look()))) return;
  assertSameRider();
  await openChanges.keep({ id: part, value, sentAt: Date.now() }, accountId);
  assertSameRider();
  // The answer to a repetition says nothing of the one before.
  const noteAnswer = () => (earlier ? openChanges.keep(earlier, accountId) : openChanges.forget(part, accountId));
  await outcomeOf<unknown>({
    send: () =>
      replyOf(write()).then(noteAnswer, async (error) => {
        if (refusalCode(error) !== null) await noteAnswer();
        throw error;
      }),
    look,
    assertSameRider,
    // The service may also refuse so what it has done before.
    mayBeDone: () => true,
  });
  // It wasn't there before and is now: nothing of it can come any more.
  if (!earlier && isThere === false) await openChanges.forget(part, accountId);
}

/** What the contract itself says of the next period. `contractId`: null where it ends, undefined where it goes on as it is. */
export async function readRenewal(userContractId: number) {
  const { autoRenewCanceled, autoRenewContractId, userCouponIdForAutoRenew } =
    await readContractDetails(userContractId);
  return {
    contractId: autoRenewCanceled ? null : autoRenewContractId,
    userCouponId: userCouponIdForAutoRenew ?? null,
  };
}

/** In place: readers see it when they next look, and nothing that shows the contract moves under the rider. */
function noteRenewalCanceled(userContractId: number) {
  const { runningUserContract } = useRidePlanStore.getState();
  if (runningUserContract?.id !== userContractId) return;
  runningUserContract.setDetails({ ...runningUserContract.detailsObject, autoRenewCanceled: true });
  overtakeLoads(useEffectContract.key());
}

/** Part of a write, as are all below. The contract that follows the running one; null: none. */
export async function setRenewal(
  userContractId: number,
  contractId: number | null,
  assertSameRider: AssertSameRider,
  isThere?: boolean,
) {
  const read = async () => (await readRenewal(userContractId)).contractId;
  const write = () =>
    contractId === null
      ? nestApi.cancelUserContractAutoRenew(userContractId)
      : nestApi.updateUserContractAutoRenewContractId(userContractId, contractId);
  await change('renewal', { value: contractId, read, write, isThere }, assertSameRider);
  assertSameRider();
  if (contractId === null) noteRenewalCanceled(userContractId);
}

export function setRenewalCoupon(
  userContractId: number,
  userCouponId: number | null,
  assertSameRider: AssertSameRider,
  isThere?: boolean,
) {
  const read = async () => (await readRenewal(userContractId)).userCouponId;
  // Null would not take a coupon back.
  const write = () => nestApi.updateUserContractAutoRenewUserCouponId(userContractId, userCouponId ?? undefined);
  return change('coupon', { value: userCouponId, read, write, isThere }, assertSameRider);
}

/** In one form, so that two can be compared. */
const pauseOf = ({ contractId, userCouponId, ts }: ResumeContractMeta): ResumeContractMeta => ({
  contractId,
  userCouponId: userCouponId ?? undefined,
  ts,
});

/** Of the account, whichever contract runs; null: none. */
export async function readPause() {
  const pause = await useUserResumeContractMeta.fetchAfreshQuietly();
  return pause.contractId ? pauseOf(pause) : null;
}

const PAUSE = USER_META_KEYS.RESUME_CONTRACT;

export async function setPause(pause: ResumeContractMeta | null, assertSameRider: AssertSameRider, isThere?: boolean) {
  const value = pause && pauseOf(pause);
  const metaValue = JSON.stringify(value);
  const write = () =>
    value ? accountApi.saveUserMeta({ metaKey: PAUSE, metaValue }) : accountApi.deleteUserMetaByKey(PAUSE);
  await change('pause', { value, read: readPause, write, isThere }, assertSameRider);
  assertSameRider();
  if (value) changeMetaRow(PAUSE, metaValue);
  else dropMetaRow(PAUSE);
}

/** Nothing resumes. It throws `Unconfirmed` while the service may yet save a pause. */
export const endPause = (assertSameRider: AssertSameRider) =>
  persistently(
    async () => setPause(null, assertSameRider, !(await readPause())),
    assertSameRider,
    (error) => !(error instanceof Unconfirmed),
  );
