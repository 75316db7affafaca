import type { BasicWarningKind, WarningKind } from '@/constants/warnings';
import type * as Category from './categories';
import type { ActionOf, HintActions, ShownHint } from './hintRows';

/** Answers that only one screen can carry out. It gives them to `useDialogHost`. */
export type OwnAction = 'cancelReservation' | 'onRefetchReservation' | 'onReReturn' | 'onReGetBill';

/** What every screen's dialogs can do. */
type SharedAction =
  | 'onClose'
  | 'onNavigate'
  | 'onReportQuestion'
  | 'onReportQuestionRentalLog'
  | 'onGoToHelpCenter'
  | 'onGoToRegister'
  | 'onRefetchRentingMachine'
  | 'reserveReservation';

export type HostActions = Pick<HintActions, SharedAction | OwnAction>;

/** Hints whose answers a screen with these actions can carry out. */
export type HintFor<Own extends OwnAction> = {
  [Type in ShownHint]: ActionOf<Type> extends SharedAction | Own ? Type : never;
}[ShownHint];

/** What a screen with these actions may put into the queue. */
export type DialogEntry<Own extends OwnAction = never> =
  | { category: typeof Category.HINT_TWO_OPTIONS_MODAL; type: HintFor<Own> }
  | { category: typeof Category.WARNING_CONFIRM_MODAL; type: WarningKind }
  | { category: typeof Category.BASIC_WARNING_MODAL; type: BasicWarningKind }
  | {
      category:
        | typeof Category.ACCOUNT_SUSPEND_MODAL
        | typeof Category.UNPAID_RIDE_BILL_MODAL
        | typeof Category.UNPAID_USER_CONTRACT_MODAL
        | typeof Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL
        | typeof Category.UN_CHECKOUT_RIDE_MODAL;
      type?: undefined;
    };
