/*
 * Gathers position, ride and booking and turns them into the props of the dashboard. The knowledge
 * about the ride steers it: UNKNOWN keeps the screen loading, FAILED hands it a reload, and KNOWN
 * lets the location be recorded. Only a rider known to hold nothing gets the position alert and
 * isn't held back from unfinished plan changes.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { useSettledRidersOnly } from '@/hooks/settledRider';
import { useUserStore } from '@/stores/userStore';
import { isPositionMissing, showOwedPositionAlert } from '@/utils/location';
import { UnfinishedPlanChanges } from '../plans/UnfinishedPlanChanges';
import { NewScooterModelInstructionBottomSheet } from '../rental/newModel/NewScooterModelInstructionBottomSheet';
import { useRiderState } from '../rental/state/useRiderState';
import { AcquireCouponModalDecorator } from '../rewards/coupons/AcquireCouponModal';
import { DashboardScreen } from './DashboardScreen';
import { RecordUserLocation } from './RecordUserLocation';

/** Asks for a fix. "Waiting" until the first one is there or has failed, unless somebody has waited in vain before. */
function usePositionAtOpening() {
  const { data, isFetched, refetch } = useGeoLocation();
  // Read once at mount and kept, so a change during this stay doesn't alter the waiting.
  const [isMissing] = useState(isPositionMissing);
  useEffect(() => {
    void refetch();
  }, [refetch]);
  // On a first opening both are false and the screen waits. A failed fix ends the waiting too, so
  // `position` may still be undefined afterwards.
  return { position: data, isWaiting: !isFetched && !isMissing };
}

/** The home of a member: what he holds decides what the map offers. */
export function DashboardScreenContainer() {
  useSettledRidersOnly();
  const { position, isWaiting } = usePositionAtOpening();
  const { rentingMachine, bookingMachine, knowledge, reload } = useRiderState();
  const isIdle = knowledge === 'KNOWN' && !rentingMachine && !bookingMachine;
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!isIdle || !isFocused) return;
    // The running call can't be cancelled, so it gets a function to ask whether the alert is still
    // wanted. Each run has its own flag: coming back into focus doesn't revive an earlier call.
    let isWanted = true;
    void showOwedPositionAlert(() => isWanted);
    return () => {
      isWanted = false;
    };
  }, [isIdle, isFocused]);

  return (
    <AcquireCouponModalDecorator>
      <RecordUserLocation
        isEnabledRecord={!isWaiting && knowledge === 'KNOWN'}
        isBookingMachine={Boolean(bookingMachine)}
        isRentingMachine={Boolean(rentingMachine)}
        location={position}
      />
      <DashboardScreen
        isLoading={isWaiting || knowledge === 'UNKNOWN'}
        isRideKnown={knowledge === 'KNOWN'}
        rentingMachine={rentingMachine}
        bookingMachine={bookingMachine}
        onReloadRide={knowledge === 'FAILED' ? reload : undefined}
      />
      {accountId !== null && <UnfinishedPlanChanges accountId={accountId} isHeldBack={!isIdle} />}
      {rentingMachine && <NewScooterModelInstructionBottomSheet rentingMachine={rentingMachine} />}
    </AcquireCouponModalDecorator>
  );
}
