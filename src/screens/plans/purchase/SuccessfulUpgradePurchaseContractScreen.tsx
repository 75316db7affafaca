import type { ScreenProps } from '@/navigation/screenParams';
import { parseJsonText } from '@/utils/jsonText';
import { PlanResult } from './PlanResult';
import { nextPeriodReceipt, type ReceiptRecord } from './planReceipt';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN: {
      /** JSON text of a bought contract, or of the next period in the same form. */
      userContract: string;
    };
  }
}

/** The next period has another plan, or another coupon. */
export function SuccessfulUpgradePurchaseContractScreen({
  route: { name, params },
}: ScreenProps<'SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN'>) {
  const record = parseJsonText<ReceiptRecord>(params.userContract, {});
  return (
    <PlanResult name={name} title="變更成功" receipt={(plans) => ({ groups: nextPeriodReceipt(record, plans) })} />
  );
}
