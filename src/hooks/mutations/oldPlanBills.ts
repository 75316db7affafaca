import { accountApi } from '@/api/accountApi';
import { ErrorRecord } from '@/api/errorRecord';
import { useUserProfile } from '@/hooks/queries/account';
import { USER_CONTRACTS, useUserContracts } from '@/hooks/queries/plans';
import { changeRides, useRentalLogs } from '@/hooks/queries/rentalLogs';
import { isOwing, type OldPlanBills, oldPlanBillsOf } from '@/models/plan/oldPlanBills';
import type { PayUnpaidContractReply } from '@/models/records/contract';
import { RentalLog, RentalLogsFactory } from '@/models/rentalLog';
import { UserContractsFactory } from '@/models/userContract';
import { useUserStore } from '@/stores/userStore';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { outcomeOfOnce } from './outcomeOf';
import { responseOf } from './replies';

/** The rides that were charged. */
const paidRideIds = (reply: PayUnpaidContractReply | null | undefined) =>
  new Set(
    (reply?.payUnpaidRentalLogResult ?? []).flatMap(
      (result) => result?.payUnpaidContractRentalBill?.rentalLogCheckoutSuccess ?? [],
    ),
  );

/** As the service has them now. `reply`: what it has just charged counts as paid, however late it is booked. */
export async function readOldPlanBills(reply?: PayUnpaidContractReply): Promise<OldPlanBills> {
  const [contracts, rides] = await Promise.all([useUserContracts.fetchAfresh(), useRentalLogs.fetchAfresh()]);
  const chargedRides = paidRideIds(reply);
  const charged = new Set((reply?.payUnpaidActivateDataResult ?? []).map(({ orderId }) => orderId));
  const bills = oldPlanBillsOf(
    UserContractsFactory.createUserContracts(contracts),
    RentalLogsFactory.createRentalLogs(
      (rides ?? []).map((ride) => (chargedRides.has(ride.id) ? { ...ride, isPaid: true } : ride)),
    ),
  );
  return { ...bills, unpaidRidePlans: bills.unpaidRidePlans.filter(({ orderId = '' }) => !charged.has(orderId)) };
}

/** Of a reply. Without a word of what was charged it is no answer. */
function orNoAnswer(reply: PayUnpaidContractReply | null | undefined) {
  if (!reply || reply.error || Object.keys(reply).length === 0) throw new ErrorRecord(reply?.error ?? reply);
}

type Response = { data: PayUnpaidContractReply };
let underWay: { accountId: number; response: Promise<Response> } | null = null;

/**
 * Has the service charge all open bills of the rider's plans. Several screens do so as they open: a call while one is
 * under way joins it, and while an unanswered one may still be carried out nothing is sent, or the rider would pay twice.
 */
function payUnpaidBills(assertSameRider: AssertSameRider, patienceMs?: number): Promise<Response> {
  const { id, auth } = useUserStore.getState().user;
  const accountId = id ?? auth.accountId;
  if (!accountId) return Promise.reject(new Error('Nobody is signed in.'));
  if (underWay?.accountId === accountId) return underWay.response;
  const response = outcomeOfOnce<Response>('planBills', {
    assertSameRider,
    patienceMs,
    send: () => responseOf(accountApi.payUnpaidUserContractByUserId(accountId), orNoAnswer),
    look: async () => (isOwing(await readOldPlanBills()) ? null : { data: {} }),
  }).finally(() => {
    if (underWay?.response === response) underWay = null;
  });
  underWay = { accountId, response };
  return response;
}

export const usePayUnpaidUserContract = defineMutation<Response>({
  key: ['payUnpaidUserContract', 'userId'],
  // Nobody waits for it.
  call: (_, assertSameRider) => payUnpaidBills(assertSameRider, 0),
  onSuccess: ({ data }) => {
    const paidIds = paidRideIds(data);
    changeRides((rides) =>
      rides.map((ride) => {
        const { id, hasCost, isBetweenContract } = new RentalLog(ride);
        return paidIds.has(id) || (!hasCost && isBetweenContract) ? { ...ride, isPaid: true } : ride;
      }),
    );
    // Coins may have been spent.
    reload(USER_CONTRACTS, useUserProfile.key());
  },
});

/** Part of a write. It fails as long as a single bill is left open. */
export async function payOldPlanBills(assertSameRider: AssertSameRider, patienceMs?: number) {
  const { data: reply } = await payUnpaidBills(assertSameRider, patienceMs);
  assertSameRider();
  // Coins may have been spent.
  reload(useUserProfile.key());
  const isRefused = reply.payUnpaidActivateDataResult?.some(({ paymentSuccess }) => paymentSuccess === false);
  // The reply may not name them all.
  const isLeftOpen = isRefused || isOwing(await readOldPlanBills(reply));
  assertSameRider();
  if (isLeftOpen) throw new ErrorRecord({ error: 'PAYMENT_FAILED' });
  return { success: true };
}

/** Pays all open bills of the rider's old plans. The checkout itself looks for an answer that doesn't come. */
export const usePayOldPlanBills = defineMutation<{ success: boolean }>({
  call: (_, assertSameRider) => payOldPlanBills(assertSameRider, 0),
});
