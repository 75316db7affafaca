import { useEffect, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { refetchMachinesAndStations } from '@/hooks/fleet/fleetReload';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { RefundLeftStatus } from '../plans/leaving/RefundLeftStatus';
import { NewScooterModelInstructionBottomSheet } from '../rental/newModel/NewScooterModelInstructionBottomSheet';
import { AcquireCouponModalDecorator } from '../rewards/coupons/AcquireCouponModal';
import { DashboardScreen } from './DashboardScreen';
import { RecordUserLocation } from './RecordUserLocation';
import { useRiderState } from './useRiderState';

/** As long as a fix may take. A system that waits for its own dialog answers later, or never. */
const PATIENCE_MS = 15_000;

/** Asks for a fix. "Waiting" until the first one is there, has failed or takes too long. */
function usePositionAtOpening() {
  const { data, isFetched, refetch } = useGeoLocation();
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    void refetch();
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [refetch]);
  return { position: data, isWaiting: !isFetched && !isLate };
}

/** The home of a member: what he holds decides what the map offers. */
export function DashboardScreenContainer() {
  const { position, isWaiting } = usePositionAtOpening();
  const { rentingMachine, bookingMachine, knowledge, reload } = useRiderState();
  const accountId = useUserStore(({ user }) => user.auth.accountId);

  // The sockets load the fleet when they open. On a bad line that can be long after the map.
  useEffect(() => {
    const { isAlreadyTakenMachines } = useMachinesStore.getState();
    if (!isAlreadyTakenMachines || !readEntry(useInitialStations.key())) void refetchMachinesAndStations();
  }, []);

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
      {accountId !== null && <RefundLeftStatus accountId={accountId} />}
      {rentingMachine && <NewScooterModelInstructionBottomSheet rentingMachine={rentingMachine} />}
    </AcquireCouponModalDecorator>
  );
}
