import { useEffect } from 'react';
import { queryClient } from '@/api/queryClient';
import { HINT_MESSAGES } from '@/constants/hints';
import { ScreenNames } from '@/constants/screenNames';
import { useCancelReservation } from '@/hooks/mutations/machineContractMutationHooks';
import { useAnHourReservations, useUserBookingMachine } from '@/hooks/queries/userQueryHooks';
import { ReservationsLimit } from '@/models/reservationsLimit';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useUserStore } from '@/stores/userStore';
import * as Category from './categories';
import { HINT_MODAL_MAP } from './hintMap';
import { ModalsRenderer } from './ModalsRenderer';
import { useModalQueue } from './useModalQueue';
import { useRefetchRentingMachine } from './useRefetchRentingMachine';

type Props = {
  /** A code of `HINT_MESSAGES`, or a refusal of the service as it came. Empty: no hint. */
  hintType?: string | null;
  /** The host sets its code back to none. */
  onClose?: () => void;
};

/** The error chain shows these two with dialogs of its own. The service's codes are in capitals. */
const ALREADY_SHOWN = /timeout|^Internal server error$/;

const UNKNOWN = { category: Category.WARNING_CONFIRM_MODAL, type: 'DEFAULT' };

/** Tells the rider why a machine can't be booked or rented, and offers the way out. */
export function HintModal({ hintType, onClose: tellHost }: Props) {
  const { push } = useAppNavigation();
  const user = useUserStore((state) => state.user);
  const { goToQuestionReport, goToQuestionReportRentalLog } = useGoToQuestionReport();
  const { goToHelpCenter } = useGoToHelpCenter();
  const { refetchRentingMachine } = useRefetchRentingMachine();
  const { refetch: refetchBooking } = useUserBookingMachine();
  const { data: anHourReservations } = useAnHourReservations();
  const cancel = useCancelReservation();
  const { modal, addModal, clearAllModal } = useModalQueue();

  const onClose = () => {
    // Now, not with the host's next drawing: whoever moves on must not find this dialog on the next screen.
    clearAllModal();
    tellHost?.();
  };

  useEffect(() => {
    if (!hintType) {
      clearAllModal();
      return;
    }
    const entry = HINT_MODAL_MAP[hintType] ?? (ALREADY_SHOWN.test(hintType) ? null : UNKNOWN);
    if (entry) addModal(entry);
    // The question says how many bookings are left: it must not count an old list.
    if (hintType === HINT_MESSAGES.CANCEL_BOOKING_MACHINE) useAnHourReservations.fetch().catch(() => {});
  }, [hintType, addModal, clearAllModal]);

  const cancelReservation = async () => {
    // The reply can take longer than the button's lock lasts.
    if (cancel.isLoading) return;
    const { reservation } = useUserStore.getState().user;
    // A booking that has ended while the question was open needs no cancelling.
    if ('id' in reservation) {
      try {
        await cancel.mutateAsync(reservation.id);
      } catch {
        // The question stays open; the error chain has told of what is worth telling.
        return;
      }
    }
    onClose();
    void refetchBooking();
  };

  if (!hintType) return null;
  const { email, allAccountSuspendStatus, allAccountScooterRide, allAccountVehicleRide, allAccountUserContract } = user;
  const toRegister = () => {
    queryClient.clear();
    push(ScreenNames.REGISTER_SCREEN);
  };

  return (
    <ModalsRenderer
      isLoading={false}
      modal={modal}
      onClose={onClose}
      hintTwoOptionsModalProps={{
        reservationTimesLeft: ReservationsLimit.getLeftReservationTimes(anHourReservations),
        cancelReservation,
        onRefetchRentingMachine: refetchRentingMachine,
        onRefetchReservation: () => void refetchBooking(),
        onReportQuestion: goToQuestionReport,
        onReportQuestionRentalLog: goToQuestionReportRentalLog,
        onGoToHelpCenter: goToHelpCenter,
        onGoToRegister: toRegister,
        onNavigate: push,
      }}
      warningConfirmModalProps={{ onConfirmButtonPress: onClose }}
      accountSuspendModalProps={{
        currentLoginEmail: email,
        suspendStatus: allAccountSuspendStatus,
        onNavigate: push,
      }}
      unpaidRideBillModalProps={{
        currentLoginEmail: email,
        hasUnpaidScooterRide: allAccountScooterRide,
        hasUnpaidVehicleRide: allAccountVehicleRide,
        onNavigate: push,
        onGoToHelpCenter: goToHelpCenter,
        onReportQuestion: goToQuestionReport,
        onGoToQuestionReportRentalLog: goToQuestionReportRentalLog,
      }}
      unpaidUserContractModalProps={{
        currentLoginEmail: email,
        hasUnpaidUserContract: allAccountUserContract,
        onNavigate: push,
      }}
      unCheckoutRidePlanMinutesModalProps={{ onNavigate: push }}
      unCheckoutRideModalProps={{ onNavigate: push }}
      basicWarningModalProps={{ onGoToHelpCenter: goToHelpCenter, onConfirm: onClose }}
    />
  );
}
