/*
 * Sorts a purchase into one of three refund states: being refundable wins outright, and otherwise
 * the time since buying decides between the other two.
 */
import { DAY_CAN_REFUNDABLE } from '@/constants/app';
import { checkUserContractIsBuyWithinDays } from '@/screens/plans/refundability';

export type RefundableState = 'REFUNDABLE' | 'ALREADY_RIDDEN' | 'EXPIRED';

export function getRefundableState(isRefundable: boolean, boughtAt: Date): RefundableState {
  if (isRefundable) return 'REFUNDABLE';
  return checkUserContractIsBuyWithinDays(boughtAt, DAY_CAN_REFUNDABLE) ? 'ALREADY_RIDDEN' : 'EXPIRED';
}
