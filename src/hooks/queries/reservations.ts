import { accountApi } from '@/api/accountApi';
import { defineQuery } from './defineQuery';

/** The rider's bookings of the last hour: the next one is counted against them. */
export const useAnHourReservations = defineQuery({
  key: ['anHour', 'reservations'],
  read: async () => (await accountApi.getAnHourReservations()).data,
  load: 'onRefetch',
});

/** Everybody's. */
export const useReservationOverallCurrent = defineQuery({
  key: ['reservation', 'overall', 'current'],
  read: async () => (await accountApi.reservationOverallCurrent()).data ?? [],
  load: 'onRefetch',
});
