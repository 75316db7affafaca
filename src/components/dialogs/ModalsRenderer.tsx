/*
 * Turns the current entry of the dialog queue into the component that draws it. `ModalsRenderer`
 * looks up the entry's category in `DIALOGS` and hands the whole host to the function found there,
 * which picks out the callbacks, user records and options that its dialog takes. The dialogs are
 * drawn with `visible` set, so they come and go with the entry itself.
 */
import { Fragment, type ReactElement } from 'react';
import { BasicWarningModal } from './BasicWarningModal';
import * as Category from './categories';
import {
  AccountSuspendModal,
  UnCheckoutRideModal,
  UnCheckoutRidePlanMinutesModal,
  UnpaidRideBillModal,
  UnpaidUserContractModal,
} from './DebtNoticeModal';
import type { HintFor, OwnAction } from './dialogEntry';
import { HintTwoOptionsModal } from './HintTwoOptionsModal';
import type { DialogHost } from './useDialogHost';
import { WarningConfirmModal } from './WarningConfirmModal';

/**
 * Called as a plain function during render, not as a component. It must not use hooks itself,
 * since another category would then change the hooks of `ModalsRenderer`.
 */
type Draw = (host: DialogHost, type: string) => ReactElement;

const DIALOGS: Record<string, Draw | undefined> = {
  // The queue holds the type as a plain string, so the cast is unchecked: whoever adds an entry of
  // this category must give it a type that has a row.
  [Category.HINT_TWO_OPTIONS_MODAL]: ({ actions, reservationTimesLeft, isCloseIconHidden }, type) => (
    <HintTwoOptionsModal
      visible
      type={type as HintFor<OwnAction>}
      reservationTimesLeft={reservationTimesLeft}
      isCloseIconHidden={isCloseIconHidden}
      {...actions}
    />
  ),
  [Category.WARNING_CONFIRM_MODAL]: ({ actions, onConfirm, isCloseIconHidden }, type) => (
    <WarningConfirmModal
      visible
      type={type}
      isCloseIconVisible={!isCloseIconHidden}
      onClose={actions.onClose}
      onConfirmButtonPress={onConfirm}
    />
  ),
  [Category.BASIC_WARNING_MODAL]: ({ actions, onConfirm }, type) => (
    <BasicWarningModal
      visible
      type={type}
      onClose={actions.onClose}
      onConfirm={onConfirm}
      onGoToHelpCenter={actions.onGoToHelpCenter}
    />
  ),
  // `actions` is spread last, so a key in it would win over the same prop written above.
  [Category.ACCOUNT_SUSPEND_MODAL]: ({ actions, onConfirm, user, when }) => (
    <AccountSuspendModal
      visible
      onConfirm={onConfirm}
      when={when}
      currentLoginEmail={user.email}
      suspendStatus={user.allAccountSuspendStatus}
      {...actions}
    />
  ),
  [Category.UNPAID_RIDE_BILL_MODAL]: ({ actions, user }) => (
    <UnpaidRideBillModal
      visible
      currentLoginEmail={user.email}
      hasUnpaidScooterRide={user.allAccountScooterRide}
      hasUnpaidVehicleRide={user.allAccountVehicleRide}
      {...actions}
    />
  ),
  [Category.UNPAID_USER_CONTRACT_MODAL]: ({ actions, user, when }) => (
    <UnpaidUserContractModal
      visible
      when={when}
      currentLoginEmail={user.email}
      hasUnpaidUserContract={user.allAccountUserContract}
      {...actions}
    />
  ),
  [Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL]: ({ actions }) => (
    <UnCheckoutRidePlanMinutesModal visible {...actions} />
  ),
  [Category.UN_CHECKOUT_RIDE_MODAL]: ({ actions }) => <UnCheckoutRideModal visible {...actions} />,
};

/** Draws one dialog of the queue. What it needs comes from `useDialogHost`. */
export function ModalsRenderer(host: DialogHost) {
  const { modal } = host;
  const draw = modal && DIALOGS[modal.category];
  // The key holds category and type, so going from one hint to another mounts a new dialog instead
  // of passing on the state of the old one. No entry, or a category without a drawing function,
  // draws nothing.
  return draw ? <Fragment key={`${modal.category} ${modal.type}`}>{draw(host, modal.type ?? '')}</Fragment> : null;
}
