/*
 * Finds one ride in the rider's history by the number and type in the route, and shows its
 * stations, machine, bill and return photo. SubjectGate stands between the lookup and Details, so
 * the hooks in Details can count on a ride. The photo sheet and the footer with the way to pay
 * hang on one flag: while the photo is open, the footer is empty.
 */
import { useMemo, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LoadFailed } from '@/components/LoadFailed';
import { SettingsPage, useSettingsHeader } from '@/components/SettingsPage';
import { SubjectGate } from '@/components/SubjectGate';
import { useRentalPhoto } from '@/hooks/queries/queryHooks';
import type { MachineType } from '@/models/records/machine';
import type { RentalLog } from '@/models/rentalLog';
import { isChargedByPlan } from '@/models/rentalLogPayStatus';
import { RentalLogs } from '@/models/rentalLogs';
import type { ScreenProps } from '@/navigation/screenParams';
import { DetailsSheet } from '@/screens/rewards/DetailsSheet';
import { useMachinesStore } from '@/stores/machinesStore';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { useRideHistory } from '../records/useRideHistory';
import { MachineInfo } from './MachineInfo';
import { OverviewCard, vehicleModelOf } from './OverviewCard';
import { RentalLogDetailsCheckoutButton } from './RentalLogDetailsCheckoutButton';
import { RentalLogDetailsFields } from './RentalLogDetailsFields';
import { StationInfo } from './StationInfo';
import { useRentalPayStatus } from './useRentalPayStatus';

/**
 * Merged into the shared interface, which lets ScreenProps below find the params of this screen.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** A link may leave out the type: then the first ride of that number is shown. */
    RENTAL_LOG_DETAILS_SCREEN: { rentalLogId: number; machineType?: MachineType };
  }
}

/** As the return camera takes them. */
const PHOTO = { width: 3, height: 4 };

/**
 * Scooters are matched by their info id, vehicles by their modem id. Where the store has no such
 * machine, the device type on the bill steps in, and after that a default for the kind.
 */
const useVehicleModel = (ride: RentalLog) =>
  useMachinesStore(({ scooters, vehicles }) =>
    ride.isScooter
      ? scooters.find(({ id }) => id === ride.scootersInfoId)?.VehicleModel
      : vehicles.find(({ modemId }) => modemId === ride.modemId)?.VehicleModel,
  ) ?? vehicleModelOf(ride);

function RentalPhoto({ uri }: { uri: string }) {
  const { width } = useWindowDimensions();
  // A retry clears the flag, which mounts a new Image and so has the picture loaded again.
  const [isBroken, setIsBroken] = useState(false);
  if (isBroken) return <LoadFailed what="照片" onRetry={() => setIsBroken(false)} />;
  return (
    <Image
      source={{ uri }}
      accessibilityLabel="還車照片"
      style={[styles.photo, computeImageScaleHeight(PHOTO, width - 40)]}
      onError={() => setIsBroken(true)}
    />
  );
}

function Details({ ride }: { ride: RentalLog }) {
  const [showRentalPhoto, setShowRentalPhoto] = useState(false);
  const { getRentalLogPayStatus, isPlanKnown, onRetryPlan } = useRentalPayStatus();
  const { isPaid } = getRentalLogPayStatus(ride);
  // Asked for by type and number together, since a scooter ride and a vehicle ride can share a
  // number.
  const photo = useRentalPhoto(ride.machineType, ride.id);
  const vehicleModel = useVehicleModel(ride);

  const footer = () => {
    // There is nothing to pay, the ride can't be paid yet, or the photo sheet is open.
    if (isPaid || ride.isRunning || showRentalPhoto) return undefined;
    // The plan may charge it: whoever paid now would pay twice.
    if (isChargedByPlan(ride) && !isPlanKnown) {
      // With no retry to offer, the footer stays empty. It must not fall through to the checkout
      // below.
      return onRetryPlan && <LoadFailed fit="row" what="方案" onRetry={onRetryPlan} />;
    }
    return <RentalLogDetailsCheckoutButton rentalLog={ride} isPaid={isPaid} />;
  };

  // The card is disabled and has no arrow, because a press on it would lead to this very screen.
  // The sheet gets content only when the rider asked for the photo and its address is there.
  return (
    <View style={styles.screen}>
      <SettingsPage footer={footer()}>
        <View style={styles.groups}>
          <OverviewCard
            rentalLog={ride}
            vehicleModel={vehicleModel}
            isPaid={isPaid}
            disabled
            showRightArrowIcon={false}
          />
          <View style={styles.block}>
            <StationInfo rentalLog={ride} />
            <MachineInfo
              rentalLog={ride}
              isExistRentalPhoto={!!photo.data}
              onShowRentalPicture={() => setShowRentalPhoto(true)}
              onRetryPhoto={photo.isError && !photo.isFetching ? () => void photo.refetch() : undefined}
            />
          </View>
          <RentalLogDetailsFields isPaid={isPaid} rentalLog={ride} />
        </View>
      </SettingsPage>
      <DetailsSheet heights={[0.7]} onClose={() => setShowRentalPhoto(false)}>
        {showRentalPhoto && photo.data && <RentalPhoto uri={photo.data} />}
      </DetailsSheet>
    </View>
  );
}

/** One ride: where it led, what it cost, how the machine was left. */
export function RentalLogDetails({ route: { params } }: ScreenProps<'RENTAL_LOG_DETAILS_SCREEN'>) {
  useSettingsHeader({ title: '騎乘記錄' });
  const { rentalLogs, onRetry } = useRideHistory();
  // Undefined means that the rides aren't known yet, null that they are known and this one isn't
  // among them. The gate needs both: one waits or offers a retry, the other shows the absence.
  const ride = useMemo(() => {
    const type = params?.machineType;
    // A link can carry any text as the type. Whatever isn't one of the two kinds is dropped, and
    // the number alone decides.
    const machineType = type === 'SCOOTER' || type === 'VEHICLE' ? type : undefined;
    // A number from a link arrives as text, so '12' becomes 12 before the lookup.
    return (
      rentalLogs && (new RentalLogs(rentalLogs).getRentalLogById(Number(params?.rentalLogId), machineType) ?? null)
    );
  }, [rentalLogs, params]);
  return (
    <SubjectGate subject={ride} onRetry={onRetry} absence="尚無資訊">
      {(known) => <Details ride={known} />}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  groups: { gap: 10 },
  block: { gap: 20, paddingHorizontal: SIDE_MARGIN, paddingVertical: 16, backgroundColor: Colors.WHITE },
  photo: { borderRadius: 8 },
});
