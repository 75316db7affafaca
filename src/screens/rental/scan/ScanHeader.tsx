/*
 * Loads a station's rates and the rider's coupons and stacks them in two lines. Rates decide what
 * is seen first: the waiting text, then either the plan or an offer to retry.
 */
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { Text } from '@/components/Text';
import { useStationRidePlan } from '@/hooks/queries/queryHooks';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { useRideUserCouponsInfo } from '@/hooks/useRideUserCouponsInfo';
import type { MachineType } from '@/models/records/machine';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { RidePlanInfoHeader } from './RidePlanInfoHeader';
import { RideUserCouponInfoHeader } from './RideUserCouponInfoHeader';

/**
 * The id alone is ambiguous, since stations of scooters and of e-motorbikes are numbered apart.
 * Both parts go into the query.
 */
export type ScanStation = { type: MachineType; id: number };

/** What riding costs at the station, and what coupons take off. */
export function ScanHeader({ station }: { station: ScanStation }) {
  const rates = useStationRidePlan(station.type, station.id);
  const coupons = useRideUserCouponsInfo(useUserCoupons().data);

  // Stands in for the whole header, coupons included, until the rates have come or failed. Past
  // this line the data is read without a check unless there is an error.
  if (rates.isFetching) return <Text style={styles.waiting}>費率讀取中...</Text>;
  // Failed rates cost their own line only, and the coupons are still shown beneath.
  return (
    <View style={styles.lines}>
      {rates.isError ? (
        <LoadFailed fit="row" what="費率" onRetry={rates.refetch} />
      ) : (
        <RidePlanInfoHeader ridePlan={rates.data.ridePlan} vehicleModelRidePlans={rates.data.vehicleModelRidePlans} />
      )}
      <RideUserCouponInfoHeader rideUserCouponInfo={coupons} />
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 4 },
  waiting: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
});
