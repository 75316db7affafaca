import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useLockMachine, useUnlockMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { useRelocate } from '@/hooks/useRelocate';
import type { Machine } from '@/models/machine';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { machineIdsOf } from '../machineIds';
import { ConfirmReturnScooterModal } from './ConfirmReturnScooterModal';
import { ReservationState } from './ReservationState';
import { RidingState } from './RidingState';
import { getRentingStateType, getStartedRentedAt } from './rentingState';
import { SideButtonsOfRenting } from './SideButtonsOfRenting';

/** Ticks as long as there is a machine to count for; 0 until the first tick. */
function useTicker(subject: string | null) {
  const [now, setNow] = useState(0);
  useEffect(() => {
    if (!subject) return;
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [subject]);
  return now;
}

type Props = {
  /** The machine that the rider is riding. */
  rentingMachine?: Machine | null;
  /** The machine that the rider has booked. */
  bookingMachine?: Machine | null;
  /** The rider wants to give the booking up: ask whether it is meant. */
  onCancelBookingMachine?: () => void;
  /** The booking has run out: tell so. The card itself asks the service until it is gone. */
  onBookedTimeout?: () => void;
  /** What the service knows of the ride could not be read: reads it again. */
  onReloadRide?: () => void;
};

/** The card at the foot of the map: the booking or the ride, and what the rider can do now. */
export function RentEmLmStatePopup({
  rentingMachine = null,
  bookingMachine = null,
  onCancelBookingMachine = () => {},
  onBookedTimeout = () => {},
  onReloadRide,
}: Props) {
  const user = useUserStore((state) => state.user);
  const { replace } = useAppNavigation();
  const { goToHelpCenter } = useGoToHelpCenter();
  const relocate = useRelocate();
  const lock = useLockMachine();
  const unlock = useUnlockMachine();

  const machine = rentingMachine ?? bookingMachine;
  const state = getRentingStateType(user);
  const now = useTicker(machine && `${machine.type} ${machine.id}`);
  // The question belongs to its ride: it must not meet the rider on the next one.
  const rideId = user.latestRentalLog?.id ?? null;
  const [returnedRideId, setReturnedRideId] = useState<number | null>(null);

  const isRideComing = rentingMachine !== null && state === null && !onReloadRide;
  useLoadingWhile(lock.isLoading || unlock.isLoading || isRideComing);

  if (!machine) return null;
  if (state === null) {
    // Without its log nobody could end the ride.
    return rentingMachine && onReloadRide ? (
      <View style={styles.failed}>
        <LoadFailed fit="row" what="騎乘狀態" onRetry={onReloadRide} />
      </View>
    ) : null;
  }

  const send = (command: typeof lock) => () => {
    if (user.id !== null) command.mutate({ ...machineIdsOf(machine), accountId: user.id }, { onError: tellRider });
  };
  return (
    <>
      {user.isLatestRentalRenting && (
        <SideButtonsOfRenting onRelocate={() => void relocate()} onGoToHelpCenter={() => goToHelpCenter()} />
      )}
      {state === 'RESERVATION' ? (
        <ReservationState
          key={user.reservation.id}
          now={now}
          vehicle={machine}
          startedRentedAt={getStartedRentedAt(user)}
          onShowCancelReservationModal={onCancelBookingMachine}
          onQrCodeDecode={() => replace(ScreenNames.SCAN_QR_CODE)}
          onBookedTimeout={onBookedTimeout}
        />
      ) : (
        <RidingState
          key={`${state} ${rideId}`}
          state={state}
          now={now}
          vehicle={machine}
          startedRentedAt={getStartedRentedAt(user)}
          onReturn={() => setReturnedRideId(rideId)}
          onTurnOn={send(unlock)}
          onTurnOff={send(lock)}
        />
      )}
      <ConfirmReturnScooterModal
        isVisible={rideId !== null && returnedRideId === rideId}
        onConfirm={() => replace(ScreenNames.GETTING_BILL_SCREEN)}
        onClose={() => setReturnedRideId(null)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  failed: {
    paddingHorizontal: SIDE_MARGIN,
    paddingTop: 16,
    paddingBottom: Math.max(20, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
