import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { useEffectContract } from '@/hooks/queries/effectContract';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { readContractDetails } from '@/hooks/queries/plans';
import { useUserResumeContractMeta } from '@/hooks/queries/userMeta';
import type { ResumeContractMeta } from '@/models/records/meta';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { inTurn } from '@/utils/inTurn';
import { defineNotes, riderId } from '../notes';
import type { AssertSameRider } from './defineMutation';
import { mayStillCome, outcomeOf, Unconfirmed } from './outcomeOf';
import { persistently } from './persistently';
import { replyOf } from './replies';

/*
 * What follows the running period. A change without an answer may be carried out up to a minute later: until it shows, or
 * can't come any more, it can be sent again, and nothing else is chosen in its place.
 */

type Values = {
  /** The contract that follows; null: none. */
  renewal: number | null;
  coupon: number | null;
  /** Of the account, whichever contract runs. */
  pause: ResumeContractMeta | null;
};
type Part = keyof Values;

type Setting<Value> = {
  read: (userContractId: number) => Promise<Value | undefined>;
  write: (userContractId: number, value: Value) => Promise<{ data: unknown }>;
};

/** In one form, so that two can be compared. */
const pauseOf = ({ contractId, userCouponId, ts }: ResumeContractMeta): ResumeContractMeta => ({
  contractId,
  userCouponId: userCouponId ?? undefined,
  ts,
});

const settings: { [P in Part]: Setting<Values[P]> } = {
  renewal: {
    read: async (id) => {
      const { autoRenewCanceled, autoRenewContractId } = await readContractDetails(id);
      return autoRenewCanceled ? null : autoRenewContractId;
    },
    write: (id, contractId) =>
      contractId === null
        ? nestApi.cancelUserContractAutoRenew(id)
        : nestApi.updateUserContractAutoRenewContractId(id, contractId),
  },
  coupon: {
    read: async (id) => (await readContractDetails(id)).userCouponIdForAutoRenew ?? null,
    // Null would not take a coupon back.
    write: (id, couponId) => nestApi.updateUserContractAutoRenewUserCouponId(id, couponId ?? undefined),
  },
  pause: {
    read: async () => {
      const pause = await useUserResumeContractMeta.fetchAfreshQuietly();
      return pause.contractId ? pauseOf(pause) : null;
    },
    write: (_, pause) =>
      pause
        ? accountApi.saveUserMeta({ metaKey: USER_META_KEYS.RESUME_CONTRACT, metaValue: JSON.stringify(pause) })
        : accountApi.deleteUserMetaByKey(USER_META_KEYS.RESUME_CONTRACT),
  },
};
/** In place of a contract's id. */
const ACCOUNT = 0;

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

type Change = {
  id: string;
  value: Values[Part];
  sentAt: number;
  /** The only one, and the service showed something else before: once it shows the value, nothing more can come. */
  isPlain: boolean;
};
/** Without an answer so far. */
const openChanges = defineNotes<Change>('nextPeriod', ({ sentAt }) => !mayStillCome(sentAt));

const idOf = (part: Part, userContractId: number) => `${part}/${userContractId}`;
const findOpen = async (part: Part, userContractId: number) =>
  (await openChanges.find()).find(({ id }) => id === idOf(part, userContractId));

/** For a press: its steps must not come between those of another one. */
export const chooseInTurn = inTurn();

/** Throws `Unconfirmed` while something else may still come. Answers what was sent before with the same value. */
async function assertNothingElse<P extends Part>(part: P, userContractId: number, value: Values[P]) {
  const open = await findOpen(part, userContractId);
  if (!open || isSame(open.value, value)) return open;
  if (!open.isPlain || !isSame(await settings[part].read(userContractId), open.value)) throw new Unconfirmed();
}

async function change<P extends Part>(
  part: P,
  userContractId: number,
  value: Values[P],
  assertSameRider: AssertSameRider,
  patienceMs?: number,
) {
  const { read, write }: Setting<Values[P]> = settings[part];
  const accountId = riderId();
  const id = idOf(part, userContractId);
  const isThere = async () => isSame(await read(userContractId), value);

  const earlier = await assertNothingElse(part, userContractId, value);
  const isPlain = !earlier && !(await isThere().catch(() => true));
  assertSameRider();
  await openChanges.keep({ id, value, sentAt: Date.now(), isPlain }, accountId);
  assertSameRider();
  const noteAnswer = () =>
    earlier ? openChanges.keep({ ...earlier, isPlain: false }, accountId) : openChanges.forget(id, accountId);
  await outcomeOf<unknown>({
    send: async () => {
      try {
        await replyOf(write(userContractId, value));
      } catch (error) {
        if (refusalCode(error) !== null) await noteAnswer();
        throw error;
      }
      await noteAnswer();
    },
    look: async () => ((await isThere()) ? {} : null),
    assertSameRider,
    // The service may also refuse so what it has done before.
    mayBeDone: () => true,
    patienceMs,
  });
}

/** In place: readers see it when they next look, and nothing that shows the contract moves under the rider. */
function noteRenewalCanceled(userContractId: number) {
  const { runningUserContract } = useRidePlanStore.getState();
  if (runningUserContract?.id !== userContractId) return;
  runningUserContract.setDetails({ ...runningUserContract.detailsObject, autoRenewCanceled: true });
  overtakeLoads(useEffectContract.key());
}

/** Part of a write, as are all below. The contract that follows the running one; null: none. */
export async function setRenewal(userContractId: number, contractId: number | null, assertSameRider: AssertSameRider) {
  await change('renewal', userContractId, contractId, assertSameRider);
  if (contractId !== null) return;
  assertSameRider();
  noteRenewalCanceled(userContractId);
}

/** For a renewal that is there already: one that was cancelled without an answer may end it yet. */
export const keepRenewal = (userContractId: number, contractId: number) =>
  assertNothingElse('renewal', userContractId, contractId);

export const setRenewalCoupon = (
  userContractId: number,
  userCouponId: number | null | undefined,
  assertSameRider: AssertSameRider,
) => change('coupon', userContractId, userCouponId ?? null, assertSameRider);

/** Sent without an answer so far. */
export const isRenewalCouponOpen = async (userContractId: number) =>
  (await findOpen('coupon', userContractId)) !== undefined;

export const savePause = (pause: ResumeContractMeta, assertSameRider: AssertSameRider) =>
  change('pause', ACCOUNT, pauseOf(pause), assertSameRider);

/** The pause as the service has it; null: none. */
export const readPause = async () => (await settings.pause.read(ACCOUNT)) ?? null;

/** Whether the service shows the pause so, with its coupon. It throws where nobody can say. */
export const isPauseSaved = async (pause: ResumeContractMeta) => isSame(await readPause(), pauseOf(pause));

async function deletePause(assertSameRider: AssertSameRider) {
  await change('pause', ACCOUNT, null, assertSameRider, 0);
  // For whoever shows it, such as the receipt.
  await readPause().catch(() => {});
}

/** Nothing resumes. It throws `Unconfirmed` while the service may yet save a pause. */
export async function endPause(assertSameRider: AssertSameRider) {
  await notePauseLeft(null);
  assertSameRider();
  await persistently(async () => {
    // First: a pause that shows only now is to be ended too.
    await assertNothingElse('pause', ACCOUNT, null);
    if (await readPause()) await deletePause(assertSameRider);
  }, assertSameRider);
}

/** Whether nothing renews and nothing resumes. Null: no contract runs any more. It throws where nobody can say. */
export const isNextPeriodEnded = async (userContractId: number | null) =>
  (userContractId === null || (await settings.renewal.read(userContractId)) === null) && !(await readPause());

/** Its coupon may change, and it is still the same pause. */
const nameOf = ({ contractId, ts }: ResumeContractMeta) => JSON.stringify([contractId, ts]);

/** For the press of a purchase, which ends it: the name of the pause that stands; null: none. */
export async function findPause() {
  const pause = await readPause();
  if (!pause && (await findOpen('pause', ACCOUNT))?.value) throw new Unconfirmed();
  return pause ? nameOf(pause) : null;
}

/** Ends the pause that `findPause` has named, which may be a day ago, and no later one. */
export async function endPauseThatStood(name: string | null, assertSameRider: AssertSameRider) {
  if (!name) return;
  await persistently(async () => {
    const pause = await readPause();
    if (!pause || nameOf(pause) !== name) return;
    assertSameRider();
    await deletePause(assertSameRider);
  }, assertSameRider);
}
