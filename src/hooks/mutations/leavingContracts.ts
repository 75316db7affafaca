import { accountApi } from '@/api/accountApi';
import { ErrorRecord, RiderLeft } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { refetchEntries } from '@/api/queryClient';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { inTurn } from '@/utils/inTurn';
import { riderId } from '../notes';
import { reloadContracts } from '../queries/effectContract';
import { forgetPlanLeftToBuy, usePlanLeftToBuy } from '../queries/planLeftToBuy';
import { forgetDamages } from '../queries/plans';
import { USER_META } from '../queries/userMeta';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { endContract, followEnding, followEndings, isContractKept } from './endContract';
import { createTicket } from './helpDesk';
import { chooseInTurn, endPause, setRenewal } from './nextPeriod';
import { persistently } from './persistently';
import { type Refund, refundsLeft } from './refundLeft';
import { orCodeError, replyOf } from './replies';

export const useSubmitTerminationContractSurvey = defineMutation({
  call: ({ userContractId, survey }: { userContractId: number | null; survey: unknown }) =>
    replyOf(nestApi.postTerminationContractSurvey(userContractId, survey), orCodeError),
});

/** The rider leaves at the end of the period: nothing renews, and a pause ends too. Null: no contract runs any more. */
export const useCancelUserContractAutoRenew = defineMutation({
  call: (userContractId: number | null, assertSameRider) =>
    chooseInTurn(async () => {
      assertSameRider();
      if (userContractId !== null) {
        await setRenewal(userContractId, null, assertSameRider);
        assertSameRider();
      }
      await endPause(assertSameRider);
    }),
});

type Termination = {
  userContractId: number;
  /** A page that waits for the end of an earlier press: nothing is sent. */
  isFollowed?: boolean;
};

/** The damages are charged with it. */
export const useTerminationUserContract = defineMutation({
  call: ({ userContractId, isFollowed = false }: Termination, assertSameRider) =>
    isFollowed ? followEnding(userContractId, assertSameRider) : endContract(userContractId, {}, assertSameRider),
  onSuccess: () => {
    forgetDamages();
    reloadContracts();
    // A conversion that was begun and given up has ended with it.
    return forgetPlanLeftToBuy();
  },
});

/** For the next starts: a plan that has ended without an answer is shown as ended. */
export const useFollowEndings = defineMutation({
  isQuiet: true,
  call: followEndings,
  onSuccess: async ({ hasEnded }) => {
    if (!hasEnded) return;
    forgetDamages();
    reloadContracts();
    // What the old plan has ended for may be left to buy.
    await refetchEntries(usePlanLeftToBuy.key());
  },
});

/**
 * How far a refund has come. PAUSE_STANDS: all but the paused plan, which would resume. INCOMPLETE: the plan has ended,
 * and staff may not know that money is to be paid back. UNKNOWN: nobody can say yet whether the plan has ended.
 */
export type RefundOutcome = 'SUCCESS' | 'PAUSE_STANDS' | 'INCOMPLETE' | 'UNKNOWN';

type Ending = { kind: 'ENDED' | 'UNKNOWN' } | { kind: 'KEPT'; error: unknown };

const endingOf = (ended: Promise<void>): Promise<Ending> =>
  ended.then(
    () => ({ kind: 'ENDED' }),
    (error: unknown) => {
      if (error instanceof RiderLeft) throw error;
      return error instanceof ErrorRecord && isContractKept(error.data) ? { kind: 'KEPT', error } : { kind: 'UNKNOWN' };
    },
  );

/** Staff and service are told, each for itself. Who is told twice knows the request by its number. */
async function askForMoney(refund: Refund, assertSameRider: AssertSameRider) {
  const accountId = riderId();
  const { ticket, notice } = refund;
  const left = { ...refund };
  const once = async (part: 'ticket' | 'notice', request: () => Promise<unknown>) => {
    await persistently(request, assertSameRider);
    left[part] = null;
    await refundsLeft.keep({ ...left }, accountId);
  };
  await Promise.allSettled([
    ticket && once('ticket', () => createTicket({ ...ticket, appVersion: '', engineLicenseNumber: '' })),
    notice && once('notice', () => replyOf(accountApi.sendRefoundApplyNotify(notice), orCodeError)),
  ]);
  return !left.ticket && !left.notice;
}

/**
 * As soon as one contract has ended there is no way back: then all the rest is tried, each for itself. `isPressed`: the
 * rider asks for it now. Otherwise a plan that stands is left alone, unless its refund has begun.
 */
async function goOnWith(refund: Refund, isPressed: boolean, assertSameRider: AssertSameRider): Promise<RefundOutcome> {
  const options = { terminateUserRidePlan: true, ignoreLiquidatedDamages: true };
  const end = (id: number) => endingOf(endContract(id, options, assertSameRider));
  const follow = (id: number) => endingOf(followEnding(id, assertSameRider));
  const { id, userContractIds: ids } = refund;

  let endings = await Promise.all(ids.map(isPressed ? end : follow));
  const hasEnded = endings.some(({ kind }) => kind === 'ENDED');
  const [kept] = endings.filter((ending) => ending.kind === 'KEPT');
  if (!hasEnded) {
    if (!kept || endings.some(({ kind }) => kind === 'UNKNOWN')) return 'UNKNOWN';
    await refundsLeft.forget(id);
    throw kept.error;
  }
  if (kept && !isPressed) {
    const endKept = (found: Ending, at: number) => (found.kind === 'KEPT' ? end(ids[at] as number) : found);
    endings = await Promise.all(endings.map(endKept));
  }
  const [isTold, isPauseOver] = await Promise.all([
    askForMoney(refund, assertSameRider),
    endPause(assertSameRider).then(
      () => true,
      () => false,
    ),
  ]);
  assertSameRider();
  if (endings.some(({ kind }) => kind === 'UNKNOWN')) return 'UNKNOWN';
  if (isTold) await refundsLeft.forget(id);
  if (!isTold || endings.some(({ kind }) => kind === 'KEPT')) return 'INCOMPLETE';
  return isPauseOver ? 'SUCCESS' : 'PAUSE_STANDS';
}

/** One after the other: the rider may open the member page while a request is still on its way. */
const takeTurn = inTurn();

function onRefund(outcome: RefundOutcome | null) {
  if (outcome === null || outcome === 'UNKNOWN') return undefined;
  forgetDamages();
  useRidePlanStore.getState().reset();
  reloadContracts();
  reload(USER_META);
  return forgetPlanLeftToBuy();
}

/** Ends the contracts for their money back. It fails only where all of them surely stand. */
export const useRefundUserContracts = defineMutation({
  call: (refund: Refund, assertSameRider) =>
    takeTurn(async () => {
      assertSameRider();
      const earlier = (await refundsLeft.find()).find(({ id }) => id === refund.id);
      if (!earlier) await refundsLeft.keep(refund);
      assertSameRider();
      return goOnWith(earlier ?? refund, true, assertSameRider);
    }),
  onSuccess: onRefund,
});

/** Goes on with what earlier requests have left. Null: nothing is left. It fails where the plan surely stands. */
export const useFinishRefund = defineMutation<RefundOutcome | null>({
  isQuiet: true,
  call: (_, assertSameRider) =>
    takeTurn(async () => {
      assertSameRider();
      const outcomes: RefundOutcome[] = [];
      for (const left of await refundsLeft.find()) outcomes.push(await goOnWith(left, false, assertSameRider));
      return outcomes.find((outcome) => outcome !== 'SUCCESS') ?? outcomes[0] ?? null;
    }),
  onSuccess: onRefund,
});
