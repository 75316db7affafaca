import type { Machine } from '@/models/machine';
import type { CurrentReservation } from '@/models/records/reservation';

/** Whether the rider has booked a machine. "Unknown" and "failed" mustn't be taken for no booking. */
export type BookingKind = 'BOOKED' | 'NONE' | 'UNKNOWN' | 'FAILED';

type Reading = {
  machine: Machine | null;
  /** What the service holds for the rider: nothing, an empty record, or a booking. Undefined: not read yet. */
  reservation: CurrentReservation | null | undefined;
  isReading: boolean;
  hasFailed: boolean;
  /** The booking names its machine, which is known only with the whole fleet. */
  areMachinesComing: boolean;
};

export function bookingKind({ machine, reservation, isReading, hasFailed, areMachinesComing }: Reading): BookingKind {
  if (machine) return 'BOOKED';
  if (reservation === undefined) return hasFailed && !isReading ? 'FAILED' : 'UNKNOWN';
  if (!reservation?.type) return 'NONE';
  return isReading || areMachinesComing ? 'UNKNOWN' : 'FAILED';
}
