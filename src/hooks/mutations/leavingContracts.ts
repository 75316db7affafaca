import { accountApi } from '@/api/accountApi';
import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { refetchEntries } from '@/api/queryClient';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';
import { forgetPlanLeftToBuy } from '../queries/planLeftToBuy';
import { USER_META } from '../queries/userMeta';
import { forgetDamages, reloadContracts } from './contractChanges';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { endContract, hasEnded, isContractKept } from './endContract';
import { createTicket } from './helpDesk';
import { deletePause, persistently } from './persistently';
import {
  findRefundLeft,
  forgetRefundLeft,
  keepRefundLeft,
  type Refund,
  type RefundLeft,
  type RefundStep,
} from './refundLeft';
import { orCodeError, replyOf } from './replies';

export const useSubmitTerminationContractSurvey = defineMutation({
  call: ({ userContractId, survey }: { userContractId: number | null; survey: unknown }) =>
    replyOf(nestApi.postTerminationContractSurvey(userContractId, survey), orCodeError),
});

type Termination = { userContractId: number /** An earlier try got no answer. */; isRepeat?: boolean };

export const useEndPause = defineMutation<void>({
  call: deletePause,
  // Awaited: what follows tells the rider that nothing resumes.
  onSettled: () => refetchEntries(USER_META),
});

/** The damages are charged with it. */
export const useTerminationUserContract = defineMutation({
  call: async ({ userContractId, isRepeat = false }: Termination, assertSameRider) => {
    const isOver = isRepeat ? await hasEnded(userContractId) : false;
    if (isOver) return;
    // An ended one would refuse to end again, which reads like a refused card.
    if (isOver === null) throw new Error('Nobody knows yet whether the contract has ended.');
    assertSameRider();
    await endContract(userContractId, {});
  },
  onSuccess: () => {
    forgetDamages();
    // A conversion that was begun and given up has ended with it.
    return forgetPlanLeftToBuy();
  },
  onSettled: reloadContracts,
});

/**
 * How far a refund has come. PAUSE_STANDS: all but the paused plan, which would resume. INCOMPLETE: the plan has ended,
 * and staff may not know that money is to be paid back. UNKNOWN: nobody can say yet whether the plan has ended.
 */
export type RefundOutcome = 'SUCCESS' | 'PAUSE_STANDS' | 'INCOMPLETE' | 'UNKNOWN';

const isRefusal = (error: unknown) => refusalCode(error) !== null;

type Ending = { kind: 'ENDED' | 'UNKNOWN' } | { kind: 'KEPT'; error: unknown };

/** `isRepeat`: an earlier try may have ended it. Then only a contract that surely stands is ended again. */
async function endForRefund(userContractId: number, isRepeat: boolean): Promise<Ending> {
  const isOver = isRepeat ? await hasEnded(userContractId) : false;
  if (isOver !== false) return { kind: isOver ? 'ENDED' : 'UNKNOWN' };
  try {
    await endContract(userContractId, { terminateUserRidePlan: true, ignoreLiquidatedDamages: true });
    return { kind: 'ENDED' };
  } catch (error) {
    const isKept = error instanceof ErrorRecord && isContractKept(error.data);
    return isKept ? { kind: 'KEPT', error } : { kind: 'UNKNOWN' };
  }
}

/** Ticket, notice and the end of the pause, each for itself. */
async function askForMoney(left: RefundLeft, accountId: number | null, assertSameRider: AssertSameRider) {
  const once = async (step: RefundStep, request: () => Promise<unknown>) => {
    if (left.steps[step] === 'DONE') return;
    if (left.steps[step] === 'SENT') throw new Error(`Nobody knows whether the ${step} has arrived.`);
    left.steps[step] = 'SENT';
    await keepRefundLeft(left, accountId);
    try {
      await persistently(request, assertSameRider, isRefusal);
      left.steps[step] = 'DONE';
    } catch (error) {
      if (isRefusal(error)) delete left.steps[step];
      throw error;
    } finally {
      await keepRefundLeft(left, accountId);
    }
  };
  const [ticket, notice, pause] = await Promise.allSettled([
    once('ticket', () => createTicket({ ...left.ticket, appVersion: '', engineLicenseNumber: '' })),
    once('notice', () => replyOf(accountApi.sendRefoundApplyNotify(left.notice), orCodeError)),
    left.hasPause ? persistently(deletePause, assertSameRider) : null,
  ]);
  return {
    isTold: [ticket, notice].every(({ status }) => status === 'fulfilled'),
    isPauseOver: pause.status === 'fulfilled',
  };
}

async function refundContracts(refund: Refund | null, assertSameRider: AssertSameRider): Promise<RefundOutcome | null> {
  const { accountId } = useUserStore.getState().user.auth;
  const kept = await findRefundLeft(accountId);
  assertSameRider();
  // One for another contract is over: the rider has bought a plan since.
  const earlier = kept && (!refund || kept.notice.id === refund.notice.id) ? kept : null;
  const left = earlier ?? (refund && { ...refund, steps: {} });
  if (!left) return null;
  await keepRefundLeft(left, accountId);
  assertSameRider();

  if (!refund) {
    // Nobody has pressed anything: a plan that stands is left alone, unless its refund has begun.
    const found = await Promise.all(left.userContractIds.map(hasEnded));
    assertSameRider();
    if (found.every((isOver) => isOver === false)) {
      await forgetRefundLeft(accountId);
      return null;
    }
    if (!found.includes(true)) return 'UNKNOWN';
  }
  const endings = await Promise.all(left.userContractIds.map((id) => endForRefund(id, earlier !== null)));
  assertSameRider();

  if (!endings.some(({ kind }) => kind === 'ENDED')) {
    const [refused] = endings.filter((ending) => ending.kind === 'KEPT');
    if (!refused || endings.some(({ kind }) => kind === 'UNKNOWN')) return 'UNKNOWN';
    await forgetRefundLeft(accountId);
    throw refused.error;
  }
  const { isTold, isPauseOver } = await askForMoney(left, accountId, assertSameRider);
  assertSameRider();
  if (!isTold || endings.some(({ kind }) => kind !== 'ENDED')) return 'INCOMPLETE';
  await forgetRefundLeft(accountId);
  return isPauseOver ? 'SUCCESS' : 'PAUSE_STANDS';
}

let underWay: Promise<unknown> = Promise.resolve();

/**
 * Ends the contracts for their money back. As soon as one has ended there is no way back: then all the rest is tried,
 * each for itself. It fails only where all contracts stand. Without a refund it finishes the one that an earlier try has
 * left, and answers null where there is none.
 */
export const useRefundUserContracts = defineMutation({
  call: (refund: Refund | null, assertSameRider) => {
    // One after the other: the rider may open the member page while a request is still on its way.
    const run = underWay.then(() => refundContracts(refund, assertSameRider));
    underWay = run.catch(() => {});
    return run;
  },
  onSuccess: (outcome) => {
    if (outcome === null || outcome === 'UNKNOWN') return;
    forgetDamages();
    useRidePlanStore.getState().reset();
    return forgetPlanLeftToBuy();
  },
  onSettled: () => {
    reloadContracts();
    reload(USER_META);
  },
});
