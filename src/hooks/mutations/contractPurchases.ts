/*
 * Sends contract purchases, top-ups and price estimates through `nestApi` and lets a reply through
 * only once a check has found no refusal in it. The LINE Pay calls then hand the trade from the
 * reply to `openLinePayTrade` and merge its answer into their result. The other purchase calls
 * `forgetPlan` however it ends, and both top-ups load the plan again.
 */
import { ErrorRecord } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { forgetPlan, useEffectContract } from '@/hooks/queries/effectContract';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import type { PurchaseOptions } from '@/models/records/contract';
import { defineMutation, reload } from './defineMutation';
import { openLinePayTrade } from './linePay';
import { orReplyError, replyOf } from './replies';

const PLAN = useEffectContract.key();

type Purchase = { contractId: number; opt?: PurchaseOptions };
type TopUp = { userContractId: number; topUpMinutesId: number; opt?: PurchaseOptions };

/** Without a word from the service nobody knows of a payment, so it must not show as made. */
function orMissingReplyError(reply: object | null | undefined) {
  orReplyError(reply);
  // The error carries the reply itself, so '' and {} both reach the caller as its `data`.
  if (!reply || Object.keys(reply).length === 0) throw new ErrorRecord(reply);
}

export const usePurchaseContract = defineMutation({
  call: ({ contractId, opt }: Purchase) => replyOf(nestApi.purchaseContract(contractId, opt), orReplyError),
  onSuccess: forgetPlanLeftToBuy,
  onSettled: forgetPlan,
});

export const usePurchaseContractByLinePay = defineMutation({
  call: async ({ contractId, opt }: Purchase) => {
    const reply = await replyOf(nestApi.purchaseContractByLinePay(contractId, opt), orMissingReplyError);
    return { ...reply, ...(await openLinePayTrade(reply)) };
  },
});

export const useEstimatePurchaseContract = defineMutation({
  call: async ({ contractId, opt }: Purchase) =>
    (await replyOf(nestApi.getEstimatePurchaseContract(contractId, opt), orReplyError)).result,
});

export const usePurchaseContractTopUpMinutes = defineMutation({
  call: ({ userContractId, topUpMinutesId, opt }: TopUp) =>
    replyOf(nestApi.purchaseContractTopUpMinutes(userContractId, topUpMinutesId, opt), orReplyError),
  // On settling rather than on success, because a top-up that failed without an answer may still
  // have been booked.
  onSettled: () => reload(PLAN),
});

export const usePurchaseContractTopUpMinutesByLinePay = defineMutation({
  call: async ({ userContractId, topUpMinutesId, opt }: TopUp) => {
    // Here the trade is an object nested under `paymentUrl`. It is taken out so that the result
    // can't show that object where an address belongs.
    const { paymentUrl: trade, ...reply } = await replyOf(
      nestApi.purchaseContractTopUpMinutesByLinePay(userContractId, topUpMinutesId, opt),
      orMissingReplyError,
    );
    return { ...reply, ...trade, ...(await openLinePayTrade(trade)) };
  },
  onSettled: () => reload(PLAN),
});

export const useEstimatePurchaseContractTopUpMinutes = defineMutation({
  call: async ({ userContractId, topUpMinutesId, opt }: TopUp) => {
    const reply = await replyOf(
      nestApi.getEstimatePurchaseContractTopUpMinutes(userContractId, topUpMinutesId, opt),
      orReplyError,
    );
    // Compared with undefined, so an estimate of 0 still counts as a price.
    if (reply?.estimatedResult?.price === undefined) throw new ErrorRecord(reply);
    return { topUpMinutes: reply.estimatedResult };
  },
});
