import { MAX_KM_DISTANCE_RESERVABLE, RESERVATION_LIMIT_TIMES } from '@/constants/app';

/** How many machines may be booked within an hour, and from how far. */
export const ReservationsLimit = {
  getLeftReservationTimes: (anHourReservations: readonly unknown[] | null | undefined) =>
    Math.max(RESERVATION_LIMIT_TIMES - (anHourReservations?.length ?? 0), 0),
  isOverLimit: (anHourReservations: readonly unknown[] | null | undefined) =>
    ReservationsLimit.getLeftReservationTimes(anHourReservations) === 0,
  isOverDistance: (kilometres: number) => kilometres > MAX_KM_DISTANCE_RESERVABLE,
};
