import { useEffect } from 'react';
import { HINT_MESSAGES } from '@/constants/hints';
import { useCancelReservation } from '@/hooks/mutations/machineContractMutationHooks';
import { useAnHourReservations, useUserBookingMachine } from '@/hooks/queries/userQueryHooks';
import { ReservationsLimit } from '@/models/reservationsLimit';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { useLoadingWhile } from '../loading/useLoadingModalEvent';
import { tellRider } from '../tellRider';
import { HINT_MODAL_MAP, type HintCode } from './hintMap';
import { ModalsRenderer } from './ModalsRenderer';
import { useDialogHost } from './useDialogHost';

type Props = {
  /** What a guard has answered, or `hintOf` a refusal. */
  hintType?: HintCode | null;
  /** The host sets its code back to none. */
  onClose?: () => void;
};

/** Tells the rider why a machine can't be booked or rented, and offers the way out. */
export function HintModal({ hintType, onClose: tellHost }: Props) {
  const { refetch: refetchBooking } = useUserBookingMachine();
  const { data: anHourReservations } = useAnHourReservations();
  const cancel = useCancelReservation();
  const { clearAllModal } = useModalQueueStore.getState();
  useLoadingWhile(cancel.isLoading);

  const cancelReservation = async (close: () => void) => {
    // The reply can take longer than the button's lock lasts.
    if (cancel.isLoading) return;
    const { reservation } = useUserStore.getState().user;
    // A booking that has ended while the question was open needs no cancelling.
    if ('id' in reservation) {
      try {
        await cancel.mutateAsync(reservation.id);
      } catch (error) {
        // The question stays open, and closes as soon as the service shows no booking.
        tellRider(error);
        return;
      }
    }
    close();
    void refetchBooking();
  };

  const { addModal, ...host } = useDialogHost({
    cancelReservation,
    onRefetchReservation: () => void refetchBooking(),
    reservationTimesLeft: ReservationsLimit.getLeftReservationTimes(anHourReservations),
    onClose: () => {
      clearAllModal();
      tellHost?.();
    },
  });

  // A cancelling that failed may have been carried out, and only a later reload tells.
  const hasBooking = useUserStore(({ user }) => 'id' in user.reservation);
  const closeQuestion = useLatest(host.actions.onClose);
  const isAnswered = hintType === HINT_MESSAGES.CANCEL_BOOKING_MACHINE && cancel.isError && !hasBooking;
  useEffect(() => {
    if (isAnswered) closeQuestion.current();
  }, [isAnswered]);

  useEffect(() => {
    if (!hintType) {
      clearAllModal();
      return;
    }
    addModal(HINT_MODAL_MAP[hintType]);
    // The question says how many bookings are left: it must not count an old list.
    if (hintType === HINT_MESSAGES.CANCEL_BOOKING_MACHINE) useAnHourReservations.fetch().catch(() => {});
  }, [hintType, addModal, clearAllModal]);

  return hintType ? <ModalsRenderer {...host} /> : null;
}
