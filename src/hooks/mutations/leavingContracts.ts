import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { DateClass } from '@/utils/date';
import { USER_META } from '../queries/userMeta';
import { forgetDamages, reloadContracts } from './contractChanges';
import { defineMutation, reload } from './defineMutation';
import { endContract, hasEnded } from './endContract';
import { createTicket } from './helpDesk';
import { deletePause, persistently } from './persistently';
import { orCodeError, replyOf } from './replies';

export const useSubmitTerminationContractSurvey = defineMutation({
  call: ({ userContractId, survey }: { userContractId: number | null; survey: unknown }) =>
    replyOf(nestApi.postTerminationContractSurvey(userContractId, survey), orCodeError),
});

type Termination = { userContractId: number /** An earlier try got no answer. */; isRepeat?: boolean };

/** The damages are charged with it. */
export const useTerminationUserContract = defineMutation({
  call: async ({ userContractId, isRepeat = false }: Termination, assertSameRider) => {
    if (isRepeat && (await hasEnded(userContractId))) return;
    assertSameRider();
    await endContract(userContractId, {});
  },
  onSuccess: forgetDamages,
  onSettled: reloadContracts,
});

export type Refund = {
  /** The running contract and the next one. */
  userContractIds: number[];
  hasPause: boolean;
  /** For the staff, who pay the money back. */
  ticket: { subject: string; describe: (endedAt: DateClass) => string };
  notice: { id: number; contractTitle: string };
};

/**
 * Ends the contracts for their money back. As soon as one has ended there is no way back: then all the rest is tried,
 * each for itself, and `isComplete` tells whether staff still have to be called. It fails only where all contracts stand.
 */
export const useRefundUserContracts = defineMutation({
  call: async ({ userContractIds, hasPause, ticket, notice }: Refund, assertSameRider) => {
    const options = { terminateUserRidePlan: true, ignoreLiquidatedDamages: true };
    const endings = await Promise.allSettled(userContractIds.map((id) => endContract(id, options)));
    assertSameRider();
    const [failure] = endings.filter((ending) => ending.status === 'rejected');
    if (failure && endings.every(({ status }) => status === 'rejected')) throw failure.reason;

    const description = ticket.describe(new DateClass());
    const rest = [
      () => createTicket({ subject: ticket.subject, description, appVersion: '', engineLicenseNumber: '' }),
      () => replyOf(accountApi.sendRefoundApplyNotify(notice), orCodeError),
      ...(hasPause ? [deletePause] : []),
    ];
    const done = await Promise.allSettled(rest.map((step) => persistently<unknown>(step, assertSameRider)));
    assertSameRider();
    return { isComplete: [...endings, ...done].every(({ status }) => status === 'fulfilled') };
  },
  onSuccess: () => {
    forgetDamages();
    useRidePlanStore.getState().reset();
  },
  onSettled: () => {
    reloadContracts();
    reload(USER_META);
  },
});
