import { refusalCode } from '@/api/errorRecord';
import { HINT_TWO_OPTIONS_MODAL } from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { HINT_MODAL_MAP, hintOf, readForHint } from '@/components/dialogs/hintMap';

const hint = <Type extends string>(type: Type) => ({ category: HINT_TWO_OPTIONS_MODAL, type }) as const;

/** Refused rents that are told in words of their own; at a booking they have others, or none. */
const DIALOGS = {
  HAS_UNPAID_USER_CONTRACT: hint('HAS_UNPAID_USER_CONTRACT'),
  SCOOTER_NOT_FOUND: hint('SCOOTER_NOT_FOUND'),
} as const satisfies Record<string, DialogEntry>;

/** The dialog for a rent or a command that failed, once it can be rendered; null where none fits. */
export async function rentRefusalDialog(error: unknown): Promise<DialogEntry<'onRefetchReservation'> | null> {
  const code = refusalCode(error) ?? '';
  if (Object.hasOwn(DIALOGS, code)) return DIALOGS[code as keyof typeof DIALOGS];
  const known = hintOf(error);
  // The app's own question, and no refusal.
  if (!known || known === 'CANCEL_BOOKING_MACHINE') return null;
  await readForHint(known);
  return HINT_MODAL_MAP[known];
}
