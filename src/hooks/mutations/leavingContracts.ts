import { accountApi } from '@/api/accountApi';
import { ErrorRecord } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { refetchEntries } from '@/api/queryClient';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { inTurn } from '@/utils/inTurn';
import { riderId } from '../notes';
import { reloadContracts } from '../queries/effectContract';
import { notePauseLeft } from '../queries/pauseLeft';
import { forgetPlanLeftToBuy, usePlanLeftToBuy } from '../queries/planLeftToBuy';
import { forgetDamages } from '../queries/plans';
import { USER_META } from '../queries/userMeta';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { endContract, followEnding, followEndings, isContractKept } from './endContract';
import { createTicket } from './helpDesk';
import { chooseInTurn, endPause, setRenewal } from './nextPeriod';
import { Unconfirmed } from './outcomeOf';
import { persistently } from './persistently';
import { type Refund, refundsLeft } from './refundLeft';
import { orCodeError, replyOf } from './replies';

export const useSubmitTerminationContractSurvey = defineMutation({
  call: ({ userContractId, survey }: { userContractId: number | null; survey: unknown }) =>
    replyOf(nestApi.postTerminationContractSurvey(userContractId, survey), orCodeError),
});

/** The rider leaves at the end of the period: nothing renews, and a pause ends too. Null: no contract runs any more. */
export const useCancelUserContractAutoRenew = defineMutation({
  onMutate: () => notePauseLeft(null),
  call: (userContractId: number | null, assertSameRider) =>
    chooseInTurn(async () => {
      await Promise.all([
        userContractId !== null && setRenewal(userContractId, null, assertSameRider),
        endPause(assertSameRider),
      ]);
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

const REFUNDED = { terminateUserRidePlan: true, ignoreLiquidatedDamages: true };

/**
 * `ending`: that of the running contract. Once it has ended there is no way back: all the rest is tried, each for itself.
 * It fails where the contract surely stands.
 */
async function goOnWith(
  refund: Refund,
  ending: Promise<void>,
  assertSameRider: AssertSameRider,
): Promise<RefundOutcome> {
  const { id, userContractIds } = refund;
  try {
    await ending;
  } catch (error) {
    if (error instanceof Unconfirmed) return 'UNKNOWN';
    if (error instanceof ErrorRecord && isContractKept(error.data)) await refundsLeft.forget(id);
    throw error;
  }
  const [endings, [pauseEnd], isTold] = await Promise.all([
    Promise.allSettled(userContractIds.slice(1).map((next) => endContract(next, REFUNDED, assertSameRider))),
    Promise.allSettled([endPause(assertSameRider)]),
    askForMoney(refund, assertSameRider),
  ]);
  assertSameRider();
  const failures = endings.flatMap((end) => (end.status === 'rejected' ? [end.reason] : []));
  if (failures.some((reason) => reason instanceof Unconfirmed)) return 'UNKNOWN';
  if (isTold) await refundsLeft.forget(id);
  // What has ended isn't ended again.
  else if (failures.length === 0)
    await refundsLeft.change(id, (left) => (left ? { ...left, userContractIds: userContractIds.slice(0, 1) } : null));
  if (!isTold || failures.length > 0) return 'INCOMPLETE';
  return pauseEnd.status === 'fulfilled' ? 'SUCCESS' : 'PAUSE_STANDS';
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

/** Ends the contracts for their money back. It fails only where the plan surely stands. */
export const useRefundUserContracts = defineMutation({
  call: (refund: Refund, assertSameRider) =>
    takeTurn(async () => {
      assertSameRider();
      const earlier = (await refundsLeft.find()).find(({ id }) => id === refund.id);
      if (!earlier) await refundsLeft.keep(refund);
      return goOnWith(earlier ?? refund, endContract(Number(refund.id), REFUNDED, assertSameRider), assertSameRider);
    }),
  onSuccess: onRefund,
});

/**
 * Goes on with what an earlier request has left. A plan that stands is left alone: to end it takes another press. Null:
 * nothing is left.
 */
export const useFinishRefund = defineMutation<RefundOutcome | null>({
  isQuiet: true,
  call: (_, assertSameRider) =>
    takeTurn(async () => {
      const [left] = await refundsLeft.find();
      return left ? goOnWith(left, followEnding(Number(left.id), assertSameRider), assertSameRider) : null;
    }),
  onSuccess: onRefund,
});
