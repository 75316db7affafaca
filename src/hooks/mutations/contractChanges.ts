import { accountApi } from '@/api/accountApi';
import { ErrorRecord } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { overtakeLoads, removeEntries } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { useEffectContract } from '@/hooks/queries/effectContract';
import { DAMAGES, USER_CONTRACTS } from '@/hooks/queries/plans';
import { USER_META } from '@/hooks/queries/userMeta';
import { getRidePlanContractByContractId } from '@/models/plan/offeredPlans';
import type { ContractRecord, PlanWithContracts, PurchaseOptions } from '@/models/records/contract';
import type { UserContract } from '@/models/userContract';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { DateClass, type DateInput } from '@/utils/date';
import { defineMutation, reload, useDefinedMutation } from './defineMutation';
import { orCodeError, orReplyError, replyOf, responseOf } from './replies';

/** The list of the rider's contracts, and what of them is in force. */
export const reloadContracts = () => reload(USER_CONTRACTS, useEffectContract.key());

/** What ending the contract would have cost: the entry may not answer for the next one. */
const forgetDamages = () => removeEntries(DAMAGES);

export const useCancelUserContractAutoRenew = defineMutation({
  call: (userContractId: number) => responseOf(nestApi.cancelUserContractAutoRenew(userContractId), orCodeError),
  onSuccess: () => {
    // Changed in place: readers see it when they next look, and nothing that shows the contract moves under the rider.
    const { runningUserContract } = useRidePlanStore.getState();
    runningUserContract?.setDetails({ ...runningUserContract.detailsObject, autoRenewCanceled: true });
    overtakeLoads(useEffectContract.key());
  },
});

export const useTerminationUserContract = defineMutation({
  call: (userContractId: number) => responseOf(nestApi.terminationUserContract(userContractId, {}), orCodeError),
  onSuccess: () => {
    forgetDamages();
    reloadContracts();
  },
});

export const useRefundUserContracts = defineMutation({
  call: async (userContractIds: (number | null | undefined)[]) => {
    const requests = userContractIds
      .filter((id) => id != null)
      .map((id) =>
        responseOf(nestApi.terminationUserContract(id, { terminateUserRidePlan: true, ignoreLiquidatedDamages: true })),
      );
    const all = Promise.all(requests);
    // The rider hears of a failure once none of the refunds is under way any more.
    await Promise.allSettled([all, ...requests]);
    const responses = await all;
    for (const { data } of responses) orCodeError(data);
    return responses;
  },
  onSuccess: forgetDamages,
});

export const useSubmitTerminationContractSurvey = defineMutation({
  call: ({ userContractId, survey }: { userContractId: number; survey: unknown }) =>
    responseOf(nestApi.postTerminationContractSurvey(userContractId, survey)),
});

export const useSendRefoundApplyNotify = defineMutation({
  call: (contract: { id: number; contractTitle: string }) => responseOf(accountApi.sendRefoundApplyNotify(contract)),
});

type Upgrade<Current> = { currentUserContract: Current; upcomingContract: ContractRecord; opt?: PurchaseOptions };

function orCodeRecord(reply: { error?: string } | null | undefined) {
  if (reply?.error) throw new ErrorRecord(reply.error);
}

/** Reserves the contract that follows the running one, month by month. */
export function useUpgradeMonthlyContract({ plans }: { plans: PlanWithContracts[] }) {
  return useDefinedMutation({
    call: async ({ currentUserContract, upcomingContract, opt }: Upgrade<UserContract>, assertSameRider) => {
      const id = currentUserContract.id as number; // The running contract is a bought one, which has its id.
      await replyOf(nestApi.updateUserContractAutoRenewContractId(id, upcomingContract.id), orCodeRecord);
      assertSameRider();
      await replyOf(nestApi.updateUserContractAutoRenewUserCouponId(id, opt?.userCouponId), orCodeRecord);

      const { ridePlan } = getRidePlanContractByContractId({
        ridePlanWithContracts: plans,
        contractId: upcomingContract.id,
      });
      const [, startTime] = currentUserContract.getActivatedPeriod();
      const details = { activateDatas: [{ ridePlanId: ridePlan?.id, amount: opt?.billCost }], startTime };
      // The shape of a purchase's reply, so that one success screen can show both.
      return {
        createdUserContract: {
          ...upcomingContract,
          contractId: upcomingContract.id,
          details: JSON.stringify(details),
        },
      };
    },
  });
}

/** Contracts ended for an upgrade that is not bought yet. Paying again must buy only, never end anything again. */
const endedForUpgrade = new Set<number>();

/** Replaces a contract of a plan that is no longer sold. Without a current one there is nothing left to end. */
export const useUpgradeDeprecatedContract = defineMutation({
  call: async (
    { currentUserContract, upcomingContract, opt }: Upgrade<{ id: number | null } | null | undefined>,
    assertSameRider,
  ) => {
    const currentId = currentUserContract?.id;
    if (currentId != null && !endedForUpgrade.has(currentId)) {
      const ending = await replyOf(nestApi.terminationUserContract(currentId, { ignoreLiquidatedDamages: true }));
      if (!ending?.terminatedUserContract) throw new ErrorRecord(ending?.error ?? '');
      endedForUpgrade.add(currentId);
      assertSameRider();
      forgetDamages();
    }
    return replyOf(nestApi.purchaseContract(upcomingContract.id, opt), orReplyError);
  },
  onSettled: reloadContracts,
});

type Pause = {
  /** The running user contract. Left out when a paused rider only chooses another coupon. */
  userContactId?: number | null;
  pauseContractId: number;
  userCouponId?: number | null;
  nextRenewUserContractTime: DateInput;
};

export const usePauseUserContract = defineMutation({
  call: async ({ userContactId, pauseContractId, userCouponId, nextRenewUserContractTime }: Pause, assertSameRider) => {
    // Before the first request: a date that can't be read must not cost the rider the renewal.
    const ts = new DateClass(nextRenewUserContractTime).unixMs;
    if (userContactId) await replyOf(nestApi.cancelUserContractAutoRenew(userContactId), orCodeError);
    assertSameRider();
    const metaValue = JSON.stringify({ contractId: pauseContractId, userCouponId, ts });
    return replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.RESUME_CONTRACT, metaValue }));
  },
  onSuccess: () => reload(USER_META),
});
