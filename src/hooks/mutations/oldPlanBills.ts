import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { useUserProfile } from '@/hooks/queries/account';
import { useUserContracts } from '@/hooks/queries/plans';
import { useRentalLogs } from '@/hooks/queries/rentalLogs';
import { isOwing, type OldPlanBills, oldPlanBillsOf } from '@/models/plan/oldPlanBills';
import type { PayUnpaidContractReply } from '@/models/records/contract';
import { RentalLogsFactory } from '@/models/rentalLog';
import { UserContractsFactory } from '@/models/userContract';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { paidRideIds, payUnpaidBillsOnce } from './payments';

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

/** Where no answer comes the bills themselves tell whether they were paid all the same. */
async function chargeOldPlanBills(assertSameRider: AssertSameRider) {
  try {
    return (await payUnpaidBillsOnce()).data;
  } catch (error) {
    assertSameRider();
    if (refusalCode(error) !== null || (await readOldPlanBills().then(isOwing, () => true))) throw error;
    return undefined;
  }
}

/** Part of a write. It fails as long as a single bill is left open. */
export async function payOldPlanBills(assertSameRider: AssertSameRider) {
  const reply = await chargeOldPlanBills(assertSameRider);
  assertSameRider();
  // Coins may have been spent.
  reload(useUserProfile.key());
  const isRefused = reply?.payUnpaidActivateDataResult?.some(({ paymentSuccess }) => paymentSuccess === false);
  // The reply may not name them all.
  const isLeftOpen = isRefused || isOwing(await readOldPlanBills(reply));
  assertSameRider();
  if (isLeftOpen) throw new ErrorRecord({ error: 'PAYMENT_FAILED' });
  return { success: true };
}

/** Pays all open bills of the rider's old plans. */
export const usePayOldPlanBills = defineMutation<{ success: boolean }>({
  call: (_, assertSameRider) => payOldPlanBills(assertSameRider),
});
