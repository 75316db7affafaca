/*
 * Hands the bought contract to `purchaseReceipt` along with the plans that `PlanResult` loads, and
 * on mounting forgets any plan left to buy, since this purchase has settled it.
 */
import type { ScreenProps } from '@/navigation/screenParams';
import { PlanResult, useForgetPlanLeftToBuy } from './PlanResult';
import { purchaseReceipt, type ReceiptRecord } from './planReceipt';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_PURCHASE_CONTRACT_SCREEN: { userContract: ReceiptRecord };
  }
}

/** A plan or a day pass is bought. */
export function SuccessfulPurchaseContractScreen({
  route: { name, params },
}: ScreenProps<'SUCCESSFUL_PURCHASE_CONTRACT_SCREEN'>) {
  useForgetPlanLeftToBuy();
  return <PlanResult name={name} title="購買成功" receipt={(plans) => purchaseReceipt(params.userContract, plans)} />;
}
