import { refusalCode } from '@/api/errorRecord';
import type { BasicWarningKind, WarningKind } from '@/constants/warnings';
import { useUserIsSuspended, useUserUnpaidBill } from '@/hooks/queries/userQueryHooks';
import * as Category from './categories';
import type { DialogEntry, HintFor } from './dialogEntry';

/** What only the host of these dialogs can do: it knows the booking. */
type Own = 'cancelReservation' | 'onRefetchReservation';

const hint = <Type extends HintFor<Own>>(type: Type) => ({ category: Category.HINT_TWO_OPTIONS_MODAL, type }) as const;
const warning = (type: WarningKind): DialogEntry => ({ category: Category.WARNING_CONFIRM_MODAL, type });
const notice = (type: BasicWarningKind): DialogEntry => ({ category: Category.BASIC_WARNING_MODAL, type });

/** Which dialog shows a hint code, or a refusal of the service. */
export const HINT_MODAL_MAP = {
  HAS_NO_LOGIN: hint('REGISTER'),
  HAS_NO_MOBILE_VERIFIED: warning('MOBILE'),
  HAS_NO_EMAIL_VERIFIED: warning('EMAIL'),
  HAS_NO_PAYMENT_METHOD_VERIFIED: hint('BIND_CREDIT_CARD'),
  HAS_UNPAID_USER_CONTRACT: { category: Category.UNPAID_USER_CONTRACT_MODAL },
  HAS_UNPAID_RIDE_BILL_CONTRACT: { category: Category.UNPAID_RIDE_BILL_MODAL },
  HAS_CHECKOUT_RIDE_PLAN_MINUTES: { category: Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL },
  ALREADY_RENT: hint('ALREADY_RENT'),
  HAS_NO_FINISH_CHECKOUT_RIDE: { category: Category.UN_CHECKOUT_RIDE_MODAL },
  HAS_SUSPEND: { category: Category.ACCOUNT_SUSPEND_MODAL },
  HAS_NO_EM_QUALIFICATION: warning('EM_QUALIFICATION'),
  ALREADY_BOOKED_OVER_LIMIT: notice('OVER_BOOKED_LIMIT'),
  OVER_VALID_DISTANCE_OF_BOOK: notice('OVER_BOOKED_DISTANCE'),
  BOOK_ALREADY_TIMEOUT: notice('BOOKED_TIMEOUT'),
  CANCEL_BOOKING_MACHINE: hint('CANCEL_RESERVATION'),
  SCOOTER_CONNECTION_DROPPED: notice('SCOOTER_CONNECTION_DROPPED'),
  SCOOTER_OUT_OF_SERVICE: notice('SCOOTER_OUT_OF_SERVICE'),
  BATTERY_POWER_TOO_LOW: notice('BATTERY_POWER_TOO_LOW'),
  RENTED_BY_OTHERS: notice('RENTED_BY_OTHERS'),
  BOOKED_BY_OTHERS: notice('BOOKED_BY_OTHERS'),
  BOOKED: hint('BOOKED'),
  RENTED_BY_ME: hint('RENTED_BY_ME'),
  HAS_UNPAID_RIDE: hint('HAS_UNPAID_RIDE'),
  HAS_UNCHECKOUT_MACHINE: hint('HAS_UNCHECKOUT_MACHINE'),
  ACCOUNT_NOT_FOUND: hint('ACCOUNT_NOT_FOUND'),
  ACCOUNT_NO_EMAIL: hint('ACCOUNT_NO_EMAIL'),
} as const satisfies Record<string, DialogEntry<Own>>;

export type HintCode = keyof typeof HINT_MODAL_MAP;

const READS: { [Code in HintCode]?: { fetchQuietly: () => Promise<unknown> } } = {
  HAS_UNPAID_USER_CONTRACT: useUserUnpaidBill,
  HAS_UNPAID_RIDE_BILL_CONTRACT: useUserUnpaidBill,
  HAS_SUSPEND: useUserIsSuspended,
};

/**
 * Reads what the hint of a refusal names, such as whose debt it is. The service refuses by what it knows now, and the
 * phone may have asked long ago. Never fails: the hint has words for a debt of nobody, too.
 */
export async function readForHint(code: HintCode) {
  const read = READS[code];
  await read?.fetchQuietly().catch(() => {});
}

/** The hint that tells of a refusal. Null: `tellRider` has words for it. */
export function hintOf(error: unknown): HintCode | null {
  const code = refusalCode(error);
  return code !== null && Object.hasOwn(HINT_MODAL_MAP, code) ? (code as HintCode) : null;
}
