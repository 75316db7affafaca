import { refusalCode } from '@/api/errorRecord';
import type { HintFor } from '@/components/dialogs/dialogEntry';
import { ScreenNames } from '@/constants/screenNames';
import type { MachineType } from '@/models/records/machine';
import type { RideBill } from '@/models/records/rideBill';

/** What the service says when it doesn't take a machine back. */
const HINTS: Readonly<Record<string, HintFor<'onReReturn' | 'onReGetBill'> | undefined>> = {
  SCOOTER_NOT_FOUND: 'SCOOTER_NOT_FOUND_OF_RETURN',
  ACCOUNT_NOT_FOUND: 'ACCOUNT_NOT_FOUND_OF_RETURN',
  NO_RENTAL_LOG: 'NO_RENTAL_LOG_OF_RETURN',
  'Can not return, because of no position': 'NO_POSITION_ERROR',
  'Can not return, because of distance between too far': 'TOO_FAR_ERROR',
  '還車時間過長，請重新還車': 'TAKING_TOO_LONG_TO_GET_BILL_AND_RETURN',
};

/** The hint for a failed return. Each offers to try again. */
export function returnHintOf(failure: unknown) {
  return HINTS[refusalCode(failure) ?? ''] ?? 'GENERIC_RETURNING_MACHINE_ERROR';
}

type Return = {
  type: MachineType;
  bill?: Pick<RideBill, 'isSpecialReturnWithoutAnyPayment' | 'userContractId'> | null;
  /** Undefined: nobody knows yet. */
  hasRunningContract: boolean | undefined;
};

/** Where a returned ride is paid. E-motorbikes are part of no plan. */
export function checkoutAfterReturn({ type, bill, hasRunningContract = Boolean(bill?.userContractId) }: Return) {
  if (type !== 'SCOOTER') return ScreenNames.RAVO_CHECKOUT_SCREEN;
  if (bill?.isSpecialReturnWithoutAnyPayment) return ScreenNames.SPECIAL_CHECKOUT_SCREEN;
  return hasRunningContract ? ScreenNames.RIDE_PLAN_CHECKOUT_SCREEN : ScreenNames.RAVO_CHECKOUT_SCREEN;
}
