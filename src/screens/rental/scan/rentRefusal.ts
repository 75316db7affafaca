import { refusalCode } from '@/api/errorRecord';
import { BASIC_WARNING_MODAL, HINT_TWO_OPTIONS_MODAL } from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { HINT_MODAL_MAP, hintOf } from '@/components/dialogs/hintMap';

const notice = <Type extends string>(type: Type) => ({ category: BASIC_WARNING_MODAL, type }) as const;
const hint = <Type extends string>(type: Type) => ({ category: HINT_TWO_OPTIONS_MODAL, type }) as const;

/** Refused rents that are told in words of their own; guards have other words for some of the codes. */
const DIALOGS = {
  SCOOTER_OUT_OF_SERVICE: notice('SCOOTER_OUT_OF_SERVICE'),
  SCOOTER_CONNECTION_DROPPED: notice('SCOOTER_CONNECTION_DROPPED'),
  RENTED_BY_OTHERS: notice('RENTED_BY_OTHERS'),
  BOOKED_BY_OTHERS: notice('BOOKED_BY_OTHERS'),
  HAS_UNPAID_RIDE: hint('HAS_UNPAID_RIDE'),
  HAS_UNPAID_USER_CONTRACT: hint('HAS_UNPAID_USER_CONTRACT'),
  HAS_UNCHECKOUT_MACHINE: hint('HAS_UNCHECKOUT_MACHINE'),
  SCOOTER_NOT_FOUND: hint('SCOOTER_NOT_FOUND'),
  ACCOUNT_NOT_FOUND: hint('ACCOUNT_NOT_FOUND'),
  ACCOUNT_NO_EMAIL: hint('ACCOUNT_NO_EMAIL'),
  RENTED_BY_ME: hint('RENTED_BY_ME'),
  ALREADY_RENT: hint('ALREADY_RENT'),
} as const satisfies Record<string, DialogEntry>;

/** The dialog for a rent or a command that failed; null where none fits. */
export function rentRefusalDialog(error: unknown): DialogEntry<'onRefetchReservation'> | null {
  const code = refusalCode(error) ?? '';
  if (Object.hasOwn(DIALOGS, code)) return DIALOGS[code as keyof typeof DIALOGS];
  const known = hintOf(error);
  // The app's own question, and no refusal.
  return known && known !== 'CANCEL_BOOKING_MACHINE' ? HINT_MODAL_MAP[known] : null;
}
