import type { ComponentType } from 'react';
import type { ModalEntry } from '@/stores/modalQueueStore';
import { BasicWarningModal, type BasicWarningModalProps } from './BasicWarningModal';
import * as Category from './categories';
import {
  AccountSuspendModal,
  type AccountSuspendModalProps,
  UnCheckoutRideModal,
  UnCheckoutRidePlanMinutesModal,
  UnpaidRideBillModal,
  type UnpaidRideBillModalProps,
  UnpaidUserContractModal,
  type UnpaidUserContractModalProps,
} from './DebtNoticeModal';
import { HintTwoOptionsModal, type HintTwoOptionsModalProps } from './HintTwoOptionsModal';
import { WarningConfirmModal, type WarningConfirmModalProps } from './WarningConfirmModal';

type Navigate = { onNavigate?: (screen: never) => void; onClose?: () => void };

export type ModalsRendererProps = {
  isLoading?: boolean;
  modal?: ModalEntry | null;
  onClose?: () => void;
  onConfirm?: () => void;
  hintTwoOptionsModalProps?: Partial<HintTwoOptionsModalProps>;
  warningConfirmModalProps?: Partial<WarningConfirmModalProps>;
  accountSuspendModalProps?: Partial<AccountSuspendModalProps>;
  unpaidRideBillModalProps?: Partial<UnpaidRideBillModalProps>;
  unpaidUserContractModalProps?: Partial<UnpaidUserContractModalProps>;
  unCheckoutRidePlanMinutesModalProps?: Navigate;
  unCheckoutRideModalProps?: Navigate;
  basicWarningModalProps?: Partial<BasicWarningModalProps>;
};

type Row = {
  // biome-ignore lint/suspicious/noExplicitAny: each dialog has inputs of its own, which its host gives
  Dialog: ComponentType<any>;
  props: keyof ModalsRendererProps;
  /** Actions that the host may leave out, and what stands in for them. */
  defaults: (actions: { onClose: () => void; onConfirm: () => void }) => object;
};

const closing: Row['defaults'] = ({ onClose }) => ({ onClose });

const ROWS: Record<string, Row | undefined> = {
  [Category.HINT_TWO_OPTIONS_MODAL]: {
    Dialog: HintTwoOptionsModal,
    props: 'hintTwoOptionsModalProps',
    defaults: ({ onClose }) => ({ onClose, reserveReservation: onClose }),
  },
  [Category.WARNING_CONFIRM_MODAL]: {
    Dialog: WarningConfirmModal,
    props: 'warningConfirmModalProps',
    defaults: ({ onClose, onConfirm }) => ({ onClose, onConfirmButtonPress: onConfirm }),
  },
  [Category.BASIC_WARNING_MODAL]: {
    Dialog: BasicWarningModal,
    props: 'basicWarningModalProps',
    defaults: ({ onClose, onConfirm }) => ({ onClose, onConfirm }),
  },
  [Category.ACCOUNT_SUSPEND_MODAL]: {
    Dialog: AccountSuspendModal,
    props: 'accountSuspendModalProps',
    defaults: closing,
  },
  [Category.UNPAID_RIDE_BILL_MODAL]: {
    Dialog: UnpaidRideBillModal,
    props: 'unpaidRideBillModalProps',
    defaults: closing,
  },
  [Category.UNPAID_USER_CONTRACT_MODAL]: {
    Dialog: UnpaidUserContractModal,
    props: 'unpaidUserContractModalProps',
    defaults: closing,
  },
  [Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL]: {
    Dialog: UnCheckoutRidePlanMinutesModal,
    props: 'unCheckoutRidePlanMinutesModalProps',
    defaults: closing,
  },
  [Category.UN_CHECKOUT_RIDE_MODAL]: {
    Dialog: UnCheckoutRideModal,
    props: 'unCheckoutRideModalProps',
    defaults: closing,
  },
};

/** Draws the dialog of one entry with what its host gives for that kind. `useModalQueue` brings the queue's head. */
export function ModalsRenderer({
  isLoading = true,
  modal = null,
  onClose = () => {},
  onConfirm = () => {},
  ...hosts
}: ModalsRendererProps) {
  const row = modal && ROWS[modal.category];
  if (isLoading || !row) return null;
  const { Dialog, props, defaults } = row;
  const given = Object.entries((hosts as Record<string, object | undefined>)[props] ?? {});
  // A host that passes on a missing action has left it out.
  const ofHost = Object.fromEntries(given.filter(([, value]) => value !== undefined));
  return (
    <Dialog
      key={`${modal.category} ${modal.type}`}
      {...defaults({ onClose, onConfirm })}
      {...(modal.type !== undefined && { type: modal.type })}
      visible
      {...ofHost}
    />
  );
}
