/*
 * Counts down the five minutes a booking is held and offers to cancel it or to scan and unlock.
 * The parent supplies the clock; the remaining time, the warning colour and the timeout all follow
 * from it. Once time is up, the parent is told and the service is asked on about the booking.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useAskingOn } from '@/hooks/useAskingOn';
import type { Machine } from '@/models/machine';
import { instantOf } from '@/models/period';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import type { DateInput } from '@/utils/date';
import { useLatest } from '@/utils/useLatest';
import { useNotification } from '../reminders/useNotification';
import { handleCounter } from './rentingState';
import { StatePopupContainer } from './StatePopupContainer';

const HELD_MS = 300_000;
const LAST_MINUTE_MS = 60_000;

type Props = {
  /** Milliseconds; 0 before the first tick. */
  now: number;
  vehicle: Machine;
  /** When the machine was booked. */
  startedRentedAt: DateInput;
  onShowCancelReservationModal: () => void;
  onQrCodeDecode: () => void;
  onBookedTimeout: () => void;
};

/** The card of a booking: how long the machine is still held. One instance for each booking. */
export function ReservationState({
  now,
  vehicle,
  startedRentedAt,
  onShowCancelReservationModal,
  onQrCodeDecode,
  onBookedTimeout,
}: Props) {
  const bookedAt = instantOf(startedRentedAt);
  // Booked at 1,000,000 and now 1,060,000 leaves 240,000, four minutes. An unreadable booking time
  // gives NaN, which fails both comparisons below: no timeout and no warning colour.
  const remaining = bookedAt + HELD_MS - now;
  const isOver = now > 0 && remaining < 0;

  const { setup, cancel } = useNotification('FORGET_RESERVATION');
  // The instant is a number, so a new but equal date doesn't set the reminder up again. Unmounting
  // cancels it.
  useEffect(() => {
    setup(Number.isNaN(bookedAt) ? null : bookedAt);
    return cancel;
  }, [setup, cancel, bookedAt]);

  // Read through a ref, so a new callback on a later render doesn't tell the timeout twice.
  const tellTimeout = useLatest(onBookedTimeout);
  useEffect(() => {
    if (isOver) tellTimeout.current();
  }, [isOver]);
  // The service's clock may be behind: the card stays until the service names no booking any more.
  useAskingOn(isOver, useUserCurrentReservation.fetch);

  // Both buttons pass through here: the reminder is cancelled before the parent acts.
  const ending = (action: () => void) => () => {
    cancel();
    action();
  };
  // Before the first tick the counter gets 0 for both ends, not a distance from 1970.
  return (
    <StatePopupContainer
      stateType="RESERVATION"
      vehicle={vehicle}
      time={handleCounter(now && bookedAt + HELD_MS, now)}
      timeStyle={remaining < LAST_MINUTE_MS && styles.lastMinute}
      left={{ type: 'CANCEL', text: '取消預約', onPress: ending(onShowCancelReservationModal) }}
      right={{ type: 'UNLOCK', text: '掃碼解鎖', onPress: ending(onQrCodeDecode) }}
    />
  );
}

const styles = StyleSheet.create({
  lastMinute: { ...Typography.superTitle, color: Colors.ORANGE, fontWeight: '700' },
});
