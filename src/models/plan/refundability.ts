import { DAY_CAN_REFUNDABLE } from '@/constants/app';
import { DateClass, type DateInput } from '@/utils/date';
import { instantOf } from '../period';
import type { RentalLog } from '../rentalLog';
import type { UserContract } from '../userContract';

const midnightOf = (date?: DateInput) => new DateClass(new DateClass(date).YMD);

/** Calendar days, whatever the hour: the day of the purchase is day 0. */
export function checkUserContractIsBuyWithinDays(createdAt: DateInput, days: number) {
  if (Number.isNaN(instantOf(createdAt))) return false;
  return midnightOf().diff(midnightOf(createdAt).value, 'day') < days;
}

/** Paid or not, a ride that is billed to the contract counts. The one under way has no bill yet, and may become one. */
export function checkUserHasNoRentalLogsBetweenContract(userContractId: number | null, rentalLogs: RentalLog[]) {
  return rentalLogs.every(({ billObject, isRunning }) =>
    billObject ? billObject.userContractId !== userContractId : !isRunning,
  );
}

/** Whether the rider may have the money for the contract back, given all of the rider's rides. `isRiding`: by the machines. */
export function isRefundable(
  { id, createdAt, isByConvert }: UserContract,
  rentalLogs: RentalLog[],
  { isRiding }: { isRiding: boolean },
) {
  return (
    !isRiding &&
    checkUserContractIsBuyWithinDays(createdAt, DAY_CAN_REFUNDABLE) &&
    checkUserHasNoRentalLogsBetweenContract(id, rentalLogs) &&
    !isByConvert
  );
}

export type RefundableState = 'REFUNDABLE' | 'ALREADY_RIDDEN' | 'EXPIRED';

export function getRefundableState(refundable: boolean, boughtAt: Date): RefundableState {
  if (refundable) return 'REFUNDABLE';
  return checkUserContractIsBuyWithinDays(boughtAt, DAY_CAN_REFUNDABLE) ? 'ALREADY_RIDDEN' : 'EXPIRED';
}
