import { accountApi } from '@/api/accountApi';
import { machineApi } from '@/api/machineApi';
import { forgetEntry, invalidateEntries, overtakeLoads, writeEntry } from '@/api/queryClient';
import { BOOKED_MACHINE, useUserCurrentReservation } from '@/hooks/queries/booking';
import { recordOrNone } from '@/hooks/queries/recordOf';
import { useAnHourReservations } from '@/hooks/queries/reservations';
import type { MachineType } from '@/models/records/machine';
import type { CurrentReservation } from '@/models/records/reservation';
import { holdSession } from '@/stores/heldSession';
import { defineMutation } from './defineMutation';
import { lookLater, outcomeOf, Unconfirmed } from './outcomeOf';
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

/**
 * For when a request failed and may have used up the booking all the same. `isOpen`: or may have made one. Then nothing
 * that was read before it is an answer, and the map asks until there is one.
 */
export function reloadBooking({ isOpen = false } = {}) {
  const { isSameRider } = holdSession();
  overtakeLoads(CURRENT_RESERVATION);
  useUserCurrentReservation.fetch().then(showBookedMachine, () => {
    // The rider is told of the request itself. Otherwise the booking stands as the phone knows it.
    if (isOpen && isSameRider()) forgetEntry(CURRENT_RESERVATION);
  });
}

/** A reply that holds no reservation has booked nothing, whatever its status says. */
function orNoReservation(reply: CurrentReservation | null) {
  orCodeError(reply);
  if (!reply || !('id' in reply)) throw new Error('The machine is not reserved.');
}

type Booking = { type?: MachineType; engineLicenseNumber: string };

/** Not by its query: when this fails too, one dialog is enough. */
const findReservation = () => recordOrNone(accountApi.reservationCurrent());

export const useBookMachine = defineMutation({
  call: async ({ type = 'SCOOTER', engineLicenseNumber }: Booking, assertSameRider) => {
    const reservation = await outcomeOf({
      send: () => replyOf(machineApi[type].bookMachine({ engineLicenseNumber }), orNoReservation),
      look: findReservation,
      assertSameRider,
    });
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
  onError: (error) => {
    const isOpen = error instanceof Unconfirmed;
    reloadBooking({ isOpen });
    // It may come after the rider has heard that nobody knows: the five minutes run.
    if (isOpen) lookLater(reloadBooking);
  },
});

export const useCancelReservation = defineMutation({
  call: (reservationId: number, assertSameRider) =>
    outcomeOf<unknown>({
      send: () => replyOf(accountApi.reservationCancel({ reservationId })),
      look: async () => ((await findReservation())?.id === reservationId ? null : {}),
      assertSameRider,
    }),
  onSuccess: endBooking,
  onSettled: () => {
    void invalidateEntries(CURRENT_RESERVATION);
  },
});
