import { accountApi } from '@/api/accountApi';
import { defineQuery } from './defineQuery';
import { rowsOf, rowsOrNone } from './rowsOf';

/** The rider's bookings of the last hour: the next one is counted against them. */
export const useAnHourReservations = defineQuery({
  key: ['anHour', 'reservations'],
  read: () => rowsOf(accountApi.getAnHourReservations()),
  load: 'onRefetch',
});

/** Everybody's. */
export const useReservationOverallCurrent = defineQuery({
  key: ['reservation', 'overall', 'current'],
  read: () => rowsOrNone(accountApi.reservationOverallCurrent()),
  load: 'onRefetch',
});
