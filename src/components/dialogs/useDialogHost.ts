import { queryClient } from '@/api/queryClient';
import { ScreenNames } from '@/constants/screenNames';
import type { User } from '@/models/user';
import type { PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { type ModalEntry, useModalQueueStore } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import type { When } from './debtRows';
import type { DialogEntry, HostActions, OwnAction } from './dialogEntry';
import { useRefetchRentingMachine } from './useRefetchRentingMachine';

/** All that the dialogs of the queue need. */
export type DialogHost = {
  modal: ModalEntry | null;
  /** Whose debts and suspensions are told. */
  user: User;
  when: When;
  actions: HostActions;
  /** The button of a notice that has only one. */
  onConfirm: () => void;
  reservationTimesLeft: number;
  isCloseIconHidden: boolean;
};

type Options = {
  /** Leaves the dialog open until it calls `close`. */
  [Action in OwnAction]?: (close: () => void) => void;
} & {
  /** A dialog of the screen's own, in place of the queue's. The screen takes it away in `onClose`. */
  modal?: DialogEntry | null;
  /** Follows whenever a dialog has closed. */
  onClose?: () => void;
  /** Follows when a notice was closed with its only button. */
  onConfirm?: () => void;
  /** How dialogs lead on. Usually the screen becomes their way back. */
  onNavigate?: (screen: PlainScreenName) => void;
  /** What a debt or a suspension stands against: renting, unless the screen says otherwise. */
  when?: When;
  reservationTimesLeft?: number;
  /** For screens with nothing behind the dialog. */
  isCloseIconHidden?: boolean;
};

/**
 * For every screen that shows the queue's dialogs: `<ModalsRenderer {...useDialogHost({ onReReturn })} />`. The rider
 * and the ways on are known here; the screen adds what only it can do. Its `addModal` takes those dialogs alone whose
 * answers it can carry out.
 */
export function useDialogHost<Given extends Options = Record<never, never>>(given?: Given & Options) {
  const { push } = useAppNavigation();
  const { goToQuestionReport, goToQuestionReportRentalLog } = useGoToQuestionReport();
  const { goToHelpCenter } = useGoToHelpCenter();
  const { refetchRentingMachine } = useRefetchRentingMachine();
  const user = useUserStore((state) => state.user);
  const head = useModalQueueStore((state) => state.modal);

  const options: Options = given ?? {};
  const {
    modal = head,
    onNavigate = push,
    when = 'rent',
    reservationTimesLeft = 0,
    isCloseIconHidden = false,
  } = options;

  const close = () => {
    // At once, not with the next render: whoever moves on must not find this dialog on the next screen.
    const queue = useModalQueueStore.getState();
    if (options.modal === undefined && head && queue.modal === head) queue.closeModal(head.category);
    options.onClose?.();
  };
  /** A dialog that another screen has left in the queue may ask for what this one can't do: then it just closes. */
  const own = (action: OwnAction) => () => (options[action] ?? close)(close);

  const host: DialogHost = {
    modal,
    user,
    when,
    reservationTimesLeft,
    isCloseIconHidden,
    onConfirm: () => {
      close();
      options.onConfirm?.();
    },
    actions: {
      onClose: close,
      onNavigate,
      onReportQuestion: goToQuestionReport,
      onReportQuestionRentalLog: goToQuestionReportRentalLog,
      onGoToHelpCenter: goToHelpCenter,
      onGoToRegister: () => {
        queryClient.clear();
        onNavigate(ScreenNames.REGISTER_SCREEN);
      },
      onRefetchRentingMachine: refetchRentingMachine,
      // The booking stands as long as nobody cancels it.
      reserveReservation: close,
      cancelReservation: own('cancelReservation'),
      // The hint has closed by itself.
      onRefetchReservation: () => options.onRefetchReservation?.(close),
      onReReturn: own('onReReturn'),
      onReGetBill: own('onReGetBill'),
    },
  };
  const addModal: (entry: DialogEntry<OwnAction & keyof Given>) => void = useModalQueueStore.getState().addModal;
  return { ...host, addModal };
}
