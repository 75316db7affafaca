import { memo } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import type { RideEntry } from '@/models/rentalLogPayStatus';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { OverviewCard, vehicleModelOf } from './OverviewCard';

/** One ride of the history. Rows that stand already aren't rendered again when more are shown. */
export const RentalLogItem = memo(function RentalLogItem({ rentalLog: entry }: { rentalLog: RideEntry }) {
  const { originRentalLog: ride, payStatus } = entry;
  const { navigate } = useAppNavigation();
  return (
    <OverviewCard
      rentalLog={ride}
      vehicleModel={vehicleModelOf(ride)}
      isPaid={payStatus.isPaid}
      onPress={() =>
        navigate(ScreenNames.RENTAL_LOG_DETAILS_SCREEN, { rentalLogId: ride.id, machineType: ride.machineType })
      }
    />
  );
});
