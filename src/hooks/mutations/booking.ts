import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { invalidateEntries, overtakeLoads, writeEntry } from '@/api/queryClient';
import { BOOKED_MACHINE, useUserCurrentReservation } from '@/hooks/queries/booking';
import { useAnHourReservations } from '@/hooks/queries/reservations';
import type { MachineType } from '@/models/records/machine';
import type { CurrentReservation } from '@/models/records/reservation';
import { defineMutation } from './defineMutation';
import { orCodeError, replyOf } from './replies';

const CURRENT_RESERVATION = useUserCurrentReservation.key();

function showBookedMachine(reservation: CurrentReservation | null) {
  const machine = reservation?.type
    ? machineApi[reservation.type].getMachine({
        id: reservation.scootersInfoId ?? reservation.vehiclesInfoId,
        imei: reservation.imei,
        engineLicenseNumber: reservation.EngineLicenseNumber,
      })
    : undefined;
  writeEntry(BOOKED_MACHINE, machine ?? null);
  return machine;
}

function holdReservation(reservation: CurrentReservation | null) {
  overtakeLoads(CURRENT_RESERVATION);
  writeEntry(CURRENT_RESERVATION, reservation);
}

/** The booking was cancelled or became a ride: nothing may show it any longer. */
export const endBooking = () => holdReservation(null);

/** For when a request failed and may have used up the booking all the same. */
export function reloadBooking() {
  useUserCurrentReservation.fetchAfresh().then(showBookedMachine, () => {
    // The read has passed the error chain. Until the next one the booking stands as the phone knows it.
  });
}

/** A reply that holds no reservation has booked nothing, whatever its status says. */
function orNoReservation(reply: CurrentReservation | null) {
  orCodeError(reply);
  if (!reply || !('id' in reply)) throw new Error('The machine is not reserved.');
}

type Booking = { type?: MachineType; engineLicenseNumber: string };

export const useBookMachine = defineMutation({
  call: async ({ type = 'SCOOTER', engineLicenseNumber }: Booking, assertSameRider) => {
    const reservation = await replyOf(machineApi[type].bookMachine({ engineLicenseNumber }), orNoReservation);
    assertSameRider();
    holdReservation(reservation);
    return showBookedMachine(reservation);
  },
  // It counts against the bookings of this hour.
  onSuccess: () => {
    useAnHourReservations.fetchAfresh().catch(() => {
      // The read has passed the error chain; the next question about the booking reads again.
    });
  },
  onError: reloadBooking,
});

/** Whether the service still holds it. Not by its query: when this fails too, one dialog is enough. */
const isStillReserved = (reservationId: number) =>
  accountApi.reservationCurrent().then(
    ({ data }) => data?.id === reservationId,
    () => true,
  );

export const useCancelReservation = defineMutation({
  call: async (reservationId: number, assertSameRider) => {
    try {
      await replyOf(accountApi.reservationCancel({ reservationId }));
    } catch (error) {
      // Without an answer it may be cancelled all the same.
      if (refusalCode(error) !== null) throw error;
      assertSameRider();
      if (await isStillReserved(reservationId)) throw error;
    }
  },
  onSuccess: endBooking,
  onSettled: () => {
    void invalidateEntries(CURRENT_RESERVATION);
  },
});
