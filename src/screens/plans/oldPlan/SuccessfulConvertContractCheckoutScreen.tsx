/*
 * Shows the receipt of the plan bought in place of an old monthly rent. The contract comes from
 * the route parameters and may be an empty record; PlanResult supplies the plans when it calls the
 * receipt function.
 */
import type { ScreenProps } from '@/navigation/screenParams';
import { PlanResult } from '../purchase/PlanResult';
import { purchaseReceipt, type ReceiptRecord } from '../purchase/planReceipt';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN: { purchaseContract: ReceiptRecord };
  }
}

/** An old monthly rent has become one of today's plans. */
export function SuccessfulConvertContractCheckoutScreen({
  route: { name, params },
}: ScreenProps<'SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN'>) {
  return (
    <PlanResult name={name} title="購買成功" receipt={(plans) => purchaseReceipt(params.purchaseContract, plans)} />
  );
}
