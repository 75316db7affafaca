import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { reloadContracts, useEffectContract } from '@/hooks/queries/effectContract';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { readContractDetails } from '@/hooks/queries/plans';
import { USER_META, useUserResumeContractMeta } from '@/hooks/queries/userMeta';
import type { ResumeContractMeta } from '@/models/records/meta';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { inTurn } from '@/utils/inTurn';
import { defineNotes, riderId } from '../notes';
import { type AssertSameRider, reload } from './defineMutation';
import { mayStillCome, outcomeOf } from './outcomeOf';
import { persistently } from './persistently';
import { replyOf } from './replies';

/*
 * What follows the running period. A request without an answer may be carried out up to a minute later, when the rider
 * has chosen anew: each choice is noted until nothing older can come any more, and what comes in spite of it is undone.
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

type Choice<P extends Part = Part> = {
  id: string;
  part: P;
  userContractId: number;
  wanted: Values[P];
  /** What has got no answer yet. */
  sent: { id: string; value: Values[P]; at: number }[];
};

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
const canCome = (sent: Choice['sent']) => sent.some(({ at }) => mayStillCome(at));
const overtakenIn = ({ wanted, sent }: Choice) => sent.filter(({ value }) => !isSame(value, wanted));
const isOvertaken = (choice: Choice) => overtakenIn(choice).length > 0;

const DAY_MS = 86_400_000;
/**
 * By then the rider may have chosen anew on another phone. Whoever has left keeps neither renewal nor pause, on whichever
 * day he opens the app again.
 */
const isOld = ({ wanted, sent }: Choice) => wanted !== null && sent.every(({ at }) => Date.now() - at > DAY_MS);

const choices = defineNotes<Choice>(
  'nextPeriod',
  (choice) => isOld(choice) || (!isOvertaken(choice) && !canCome(choice.sent)),
);

const idOf = (part: Part, userContractId: number) => `${part}/${userContractId}`;
const findChoice = async (id: string, accountId = riderId()) =>
  (await choices.find(accountId)).find((choice) => choice.id === id);

let count = 0;

/** Notes a request before it is sent. What it answers is for its end; without an answer the note stays. */
async function noteSent<P extends Part>(part: P, userContractId: number, value: Values[P]) {
  const accountId = riderId();
  const id = idOf(part, userContractId);
  const own = { id: `${Date.now()}/${++count}`, value, at: Date.now() };
  let wantedBefore: Choice['wanted'] | undefined;
  await choices.change(
    id,
    (known) => {
      wantedBefore = known?.wanted;
      return { id, part, userContractId, wanted: value, sent: [...(known?.sent ?? []), own] };
    },
    accountId,
  );
  return (isRefused: boolean) =>
    choices.change(
      id,
      (known) => {
        const sent = known?.sent.filter((one) => one.id !== own.id) ?? [];
        if (!known || sent.length === 0) return null;
        const isGivenUp = isRefused && wantedBefore !== undefined && isSame(known.wanted, value);
        return { ...known, wanted: isGivenUp ? wantedBefore : known.wanted, sent } as Choice;
      },
      accountId,
    );
}

async function send<P extends Part>(
  part: P,
  userContractId: number,
  value: Values[P],
  assertSameRider: AssertSameRider,
  patienceMs?: number,
) {
  const { read, write }: Setting<Values[P]> = settings[part];
  const end = await noteSent(part, userContractId, value);
  assertSameRider();
  // What the service shows is no answer to this request: it may have been so before, and the request still come.
  let isAnswered = false;
  try {
    await outcomeOf<unknown>({
      send: () =>
        replyOf(write(userContractId, value)).then(
          () => {
            isAnswered = true;
          },
          (error) => {
            isAnswered = refusalCode(error) !== null;
            throw error;
          },
        ),
      look: async () => (isSame(await read(userContractId), value) ? {} : null),
      assertSameRider,
      // The service may also refuse so what it has done before.
      mayBeDone: () => true,
      patienceMs,
    });
    if (isAnswered) await end(false);
  } catch (error) {
    if (refusalCode(error) !== null) await end(true);
    throw error;
  }
}

/** For a press, and for what undoes a late one: steps of an earlier choice would come between those of the newest. */
export const chooseInTurn = inTurn();

async function undoLate<P extends Part>({ id, part, userContractId }: Choice<P>, assertSameRider: AssertSameRider) {
  const { read }: Setting<Values[P]> = settings[part];
  const now = await read(userContractId);
  // The rider may have chosen anew while the service was asked.
  const choice = await findChoice(id);
  assertSameRider();
  // Something else has been chosen on another phone.
  const isLate = choice && !isSame(now, choice.wanted) && choice.sent.some(({ value }) => isSame(value, now));
  if (!isLate) return;
  // Without patience: a press may be waiting, and the next look finds what became of it.
  await send(part, userContractId, choice.wanted as Values[P], assertSameRider, 0);
  if (part === 'pause') reload(USER_META);
  else reloadContracts();
}

const ASK_AGAIN_MS = 5000;
const takeTurn = inTurn();

/** Undoes what comes after a newer choice, also when the app was closed since. */
export const undoLateChanges = (assertSameRider: AssertSameRider) =>
  takeTurn(async () => {
    const accountId = riderId();
    for (;;) {
      assertSameRider();
      const overtaken = (await choices.find(accountId)).filter(isOvertaken);
      assertSameRider();
      const isOpen = overtaken.some((choice) => canCome(overtakenIn(choice)));
      for (const choice of overtaken) {
        const isOver = !canCome(overtakenIn(choice));
        const isLooked = await chooseInTurn(() => undoLate(choice, assertSameRider)).then(
          () => true,
          (error) => refusalCode(error) !== null,
        );
        assertSameRider();
        // What could not be asked for, the next start asks for.
        if (isOver && isLooked && isSame(await findChoice(choice.id, accountId), choice)) {
          await choices.forget(choice.id, accountId);
        }
      }
      if (!isOpen) return;
      await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN_MS));
    }
  });

/** In its own time: the rider needn't wait for it, and the next start goes on with it. */
function holdToChoices(assertSameRider: AssertSameRider) {
  void undoLateChanges(assertSameRider).catch(() => {});
}

async function change<P extends Part>(
  part: P,
  userContractId: number,
  value: Values[P],
  assertSameRider: AssertSameRider,
  patienceMs?: number,
) {
  try {
    await send(part, userContractId, value, assertSameRider, patienceMs);
  } finally {
    holdToChoices(assertSameRider);
  }
}

/** A choice that needs no request, as far as anybody knows. */
async function choose<P extends Part>(
  part: P,
  userContractId: number,
  wanted: Values[P],
  assertSameRider: AssertSameRider,
) {
  await choices.change(idOf(part, userContractId), (known) => (known ? { ...known, wanted } : null));
  holdToChoices(assertSameRider);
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
export const keepRenewal = (userContractId: number, contractId: number, assertSameRider: AssertSameRider) =>
  choose('renewal', userContractId, contractId, assertSameRider);

export const setRenewalCoupon = (
  userContractId: number,
  userCouponId: number | null | undefined,
  assertSameRider: AssertSameRider,
) => change('coupon', userContractId, userCouponId ?? null, assertSameRider);

/** Whether the service may still set it, by a request that got no answer. */
export const isRenewalCouponAwaited = async (userContractId: number, userCouponId: number | null) => {
  const choice = await findChoice(idOf('coupon', userContractId));
  return canCome((choice?.sent ?? []).filter(({ value }) => value === userCouponId));
};

export const savePause = (pause: ResumeContractMeta, assertSameRider: AssertSameRider) =>
  change('pause', ACCOUNT, pauseOf(pause), assertSameRider);

/** The pause as the service has it; null: none. */
export const readPause = async () => (await settings.pause.read(ACCOUNT)) ?? null;

/** Whether the service shows the pause so, with its coupon. It throws where nobody can say. */
export const isPauseSaved = async (pause: ResumeContractMeta) => isSame(await readPause(), pauseOf(pause));

/** Sent `persistently`, it needs no patience of its own. */
const deletePause = (assertSameRider: AssertSameRider) => change('pause', ACCOUNT, null, assertSameRider, 0);

/** Nothing resumes: neither a pause that stands nor one that the service has yet to save. */
export async function endPause(assertSameRider: AssertSameRider) {
  await choose('pause', ACCOUNT, null, assertSameRider);
  assertSameRider();
  await notePauseLeft(null);
  assertSameRider();
  await persistently(async () => {
    if (await readPause()) await deletePause(assertSameRider);
  }, assertSameRider);
}

/** Whether nothing renews and nothing resumes. Null: no contract runs any more. It throws where nobody can say. */
export const isNextPeriodEnded = async (userContractId: number | null) =>
  (userContractId === null || (await settings.renewal.read(userContractId)) === null) && !(await readPause());

/** Its coupon may change, and it is still the same pause. */
const nameOf = ({ contractId, ts }: ResumeContractMeta) => JSON.stringify([contractId, ts]);

/** For the press of a purchase, which ends it: the name of the pause that stands, or may yet be saved; null: none. */
export async function findPause() {
  const pause = (await readPause()) ?? (await findChoice(idOf('pause', ACCOUNT)))?.wanted;
  return pause ? nameOf(pause as ResumeContractMeta) : null;
}

/** Ends the pause that `findPause` has named, which may be a day ago, and no later one. */
export async function endPauseThatStood(name: string | null, assertSameRider: AssertSameRider) {
  if (!name) return;
  const isNamed = (pause: unknown) => !!pause && nameOf(pause as ResumeContractMeta) === name;
  const choice = await findChoice(idOf('pause', ACCOUNT));
  assertSameRider();
  if (isNamed(choice?.wanted)) await choose('pause', ACCOUNT, null, assertSameRider);
  await persistently(async () => {
    if (!isNamed(await readPause())) return;
    assertSameRider();
    await deletePause(assertSameRider);
  }, assertSameRider);
}
